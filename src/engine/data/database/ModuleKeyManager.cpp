#include "engine/data/database/ModuleKeyManager.h"

#include "platform/io/Net.h"

ModuleKeyManager &ModuleKeyManager::sharedInstance()
{
    static ModuleKeyManager manager;
    return manager;
}

void ModuleKeyManager::changeModuleKey(const QString &key, const QString &targetKey)
{
    if (key.isEmpty())
        return;
    QHash<QString, QString> &aliases = m_aliases[plat::Net::app()];
    if (targetKey.isEmpty())
        aliases.remove(key);
    else
        aliases.insert(key, targetKey);
}

QString ModuleKeyManager::getModuleKey(const QString &key) const
{
    return m_aliases.value(plat::Net::app()).value(key, key);
}

bool ModuleKeyManager::isExistModuleKey(const QString &key) const
{
    return m_aliases.value(plat::Net::app()).contains(key);
}

// "database." or "database.owner.": the alias names another database.
QString ModuleKeyManager::getActiveOwner(const QString &ownerPrefix) const
{
    const qsizetype end = ownerPrefix.indexOf('.');
    return end <= 0 ? ownerPrefix : getModuleKey(ownerPrefix.left(end)) + ownerPrefix.mid(end);
}

void ModuleKeyManager::clearModulKey()
{
    m_aliases.remove(plat::Net::app());
}
