#pragma once

#include "engine/data/database/TransactionX.h"

// The transaction that a form holds open while its records are saved.
class CTransXMgr
{
public:
    TransactionX &getTransctionX() { return m_transactionX; }
    int getTransactionStatus() const { return m_transactionX.transactionStatus(); }
    QString getTransactionStatusString() const { return m_transactionX.getTransactionStatusString(); }
    QString getTransactionModulKey() const { return m_transactionX.moduleKey(); }

    void noneTrans() { m_transactionX.none(); }
    void beginTrans() { m_transactionX.begin(); }
    void startTrans() { m_transactionX.start(); }
    bool commitTrans() { return m_transactionX.commit(); }
    bool rollBackTrans() { return m_transactionX.rollback(); }
    void endTrans() { m_transactionX.end(); }

private:
    TransactionX m_transactionX;
};
