/*
 * Reports each call through notBuilt and keeps no keys: a change is dropped and a lookup gives a
 * null text. sharedInstance still has to return a reference, hence the static object.
 */
#include "engine/data/ModuleKeyManager.h"

#include "platform/NotBuilt.h"

ModuleKeyManager &ModuleKeyManager::sharedInstance()
{
    notBuilt("ModuleKeyManager::sharedInstance");
    static ModuleKeyManager nothing;
    return nothing;
}

void ModuleKeyManager::changeModuleKey(const QString &, const QString &)
{
    notBuilt("ModuleKeyManager::changeModuleKey");
}

QString ModuleKeyManager::getModuleKey(const QString &) const
{
    notBuilt("ModuleKeyManager::getModuleKey");
    return {};
}

QString ModuleKeyManager::getActiveOwner(const QString &) const
{
    notBuilt("ModuleKeyManager::getActiveOwner");
    return {};
}
