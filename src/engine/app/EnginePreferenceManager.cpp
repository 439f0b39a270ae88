#include "engine/app/EnginePreferenceManager.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"

QVariantMap EnginePreferenceManager::getDBSettingInfo()
{
    return plat::Defaults::value("DBSettingInfo").toMap();
}

EnginePreferenceManager::Market EnginePreferenceManager::getMarketSettingInfo()
{
    const QString path = FileLib::getDocumentsDirectory() + "/preferences.db";
    SqliteLib db;
    if (FileLib::exists(path) && db.open(path)) {
        const auto row = db.openRow("SELECT marketurl, customerlicense FROM engine");
        if (row && row->size() == 2)
            return {row->at(0), row->at(1)};
    }
    return getDefaultMarketSettingInfo();
}

EnginePreferenceManager::Market EnginePreferenceManager::getDefaultMarketSettingInfo()
{
    return {plat::Bundle::property("engine.market_address").toString(), ""};
}
