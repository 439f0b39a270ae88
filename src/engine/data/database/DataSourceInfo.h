#pragma once

#include "engine/data/database/TransactionX.h"

#include <QString>

// One database of an installed app: where it is, what it speaks, and its transaction.
class DataSourceInfo
{
public:
    enum DbKind { MsSql = 0, MySql = 5, Sqlite = 7 }; // 1 and 4 are server databases without a dialect

    DataSourceInfo(const QString &depCode, const QString &depName, const QString &dbName, const QString &moduleKey,
                   const QString &owner, int dbKind, int dbIndex);

    QString depCode() const { return m_strDepCode; }
    void setDepCode(const QString &code) { m_strDepCode = code; }
    QString depName() const { return m_strDepName; }
    void setDepName(const QString &name) { m_strDepName = name; }
    QString dbName() const { return m_strDbName; }
    void setDbName(const QString &name) { m_strDbName = name; }
    QString owner() const; // with its full stop, as it stands in front of table names
    void setOwner(const QString &owner) { m_strOwner = owner; }
    QString getModuleKey() const; // what the app server is told: the alias, when there is one
    QString getModuleKeyRaw() const { return m_strModuleKey; }
    void setModuleKey(const QString &key) { m_strModuleKey = key; }
    int getDbKind() const { return m_nDbKind; }
    int getDbIndex() const { return m_nDbIndex; }
    QString getDbFullPath() const { return m_strDbFullPath; } // of the file on this device
    void setDbFullPath(const QString &path) { m_strDbFullPath = path; }
    bool isLocalDb() const { return m_nDbKind == Sqlite; }

    TransactionX &getTransactionX() { return m_transactionX; }
    void noneTrans() { m_transactionX.none(); }
    void beginTrans() { m_transactionX.begin(); }
    void startTrans() { m_transactionX.start(); }
    bool commitTrans() { return m_transactionX.commit(); }
    bool rollBackTrans() { return m_transactionX.rollback(); }
    void endTrans() { m_transactionX.end(); }
    int getTransactionStatus() const { return m_transactionX.transactionStatus(); }
    QString getTransactionStatusString() const { return m_transactionX.getTransactionStatusString(); }

private:
    QString m_strDepCode;
    QString m_strDepName;
    QString m_strModuleKey;
    int m_nDbIndex = 0;
    int m_nDbKind = 0;
    QString m_strDbName;
    QString m_strOwner;
    QString m_strDbFullPath;
    TransactionX m_transactionX;
};
