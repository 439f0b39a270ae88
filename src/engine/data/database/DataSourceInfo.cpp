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

QString DataSourceInfo::getModuleKey() const
{
    return ModuleKeyManager::sharedInstance().getModuleKey(m_strModuleKey);
}
