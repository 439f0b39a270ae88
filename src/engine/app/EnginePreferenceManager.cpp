#include "engine/app/EnginePreferenceManager.h"

#include "platform/NotBuilt.h"

QVariantMap EnginePreferenceManager::getDBSettingInfo()
{
    notBuilt("EnginePreferenceManager::getDBSettingInfo");
    return {};
}

EnginePreferenceManager::Market EnginePreferenceManager::getMarketSettingInfo()
{
    notBuilt("EnginePreferenceManager::getMarketSettingInfo");
    return {};
}

EnginePreferenceManager::Market EnginePreferenceManager::getDefaultMarketSettingInfo()
{
    notBuilt("EnginePreferenceManager::getDefaultMarketSettingInfo");
    return {};
}
