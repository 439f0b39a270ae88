#include "engine/data/database/DataSourceInfo.h"

#include "engine/data/database/ModuleKeyManager.h"

DataSourceInfo::DataSourceInfo(const QString &depCode, const QString &depName, const QString &dbName,
                               const QString &moduleKey, const QString &owner, int dbKind, int dbIndex)
    : m_strDepCode(depCode),
      m_strDepName(depName),
      m_strModuleKey(moduleKey),
      m_nDbIndex(dbIndex),
      m_nDbKind(dbKind),
      m_strDbName(dbName)
{
    switch (dbKind) {
    case MsSql:
        m_strOwner = dbName + '.' + owner + '.';
        break;
    case 1:
    case MySql:
        m_strOwner = dbName + '.';
        break;
    case 4:
        m_strOwner = owner + '.';
        break;
    case Sqlite:
        m_strOwner = "";
        break;
    default:
        break;
    }
}

// Where the module key has an alias, all statements go to that database.
QString DataSourceInfo::owner() const
{
    const ModuleKeyManager &aliases = ModuleKeyManager::sharedInstance();
    return aliases.isExistModuleKey(m_strModuleKey) ? aliases.getActiveOwner(m_strOwner) : m_strOwner;
}

QString DataSourceInfo::getModuleKey() const
{
    return ModuleKeyManager::sharedInstance().getModuleKey(m_strModuleKey);
}
