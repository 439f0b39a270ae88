#include "engine/data/database/ModuleKeyManager.h"

ModuleKeyManager &ModuleKeyManager::sharedInstance()
{
    static ModuleKeyManager manager;
    return manager;
}

void ModuleKeyManager::changeModuleKey(const QString &key, const QString &targetKey)
{
    if (key.isEmpty())
        return;
    if (targetKey.isEmpty())
        m_aliases.remove(key);
    else
        m_aliases.insert(key, targetKey);
}

QString ModuleKeyManager::getModuleKey(const QString &key) const
{
    return m_aliases.value(key, key);
}

// "database." or "database.owner.": the alias names another database.
QString ModuleKeyManager::getActiveOwner(const QString &ownerPrefix) const
{
    const qsizetype end = ownerPrefix.indexOf('.');
    return end <= 0 ? ownerPrefix : getModuleKey(ownerPrefix.left(end)) + ownerPrefix.mid(end);
}
