#pragma once

#include <QString>

// The state of a transaction on an app server, and the text that a request carries for it.
class TransactionX
{
public:
    enum Status { None = 0, Begin = 1, Started = 2, Commit = 3, Rollback = 4, Ended = 5 };

    void none() { m_nTransactionStatus = None; }
    void begin() { m_nTransactionStatus = Begin; }
    void start() { m_nTransactionStatus = Started; }
    void end() { m_nTransactionStatus = Ended; }
    bool commit();   // false, and no change, unless statements ran in the transaction
    bool rollback(); // false, and no change, unless statements ran in the transaction

    int transactionStatus() const { return m_nTransactionStatus; }
    void setTransactionStatus(int status) { m_nTransactionStatus = status; }
    QString getTransactionStatusString() const;
    QString moduleKey() const { return m_strModuleKey; }
    void setModuleKey(const QString &key) { m_strModuleKey = key; }

private:
    int m_nTransactionStatus = None;
    QString m_strModuleKey; // of the data source on which the first write ran
};
