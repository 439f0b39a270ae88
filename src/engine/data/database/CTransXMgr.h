#pragma once

#include "engine/data/database/TransactionX.h"

// The transaction that a form holds open while its records are saved, or for further queries of a script.
class CTransXMgr
{
public:
    TransactionX &getTransctionX() { return m_transactionX; }
    int getTransactionStatus() const { return m_transactionX.transactionStatus(); }
    bool isOpen() const
    {
        return getTransactionStatus() == TransactionX::Begin || getTransactionStatus() == TransactionX::Started;
    }
    QString getTransactionStatusString() const { return m_transactionX.getTransactionStatusString(); }
    QString getTransactionModulKey() const { return m_transactionX.moduleKey(); }

    void noneTrans() { m_transactionX.none(); }
    void beginTrans()
    {
        m_transactionX.begin();
        m_bIsRolledBack = m_bIsRefused = false;
    }
    void setRefused() // the server may still hold the transaction open
    {
        m_transactionX.start();
        m_bIsRefused = true;
    }
    bool isRefused() const { return m_bIsRefused; }
    bool commitTrans() { return m_transactionX.commit(); }
    bool rollBackTrans()
    {
        const bool isOpen = m_transactionX.rollback();
        m_bIsRolledBack = m_bIsRolledBack || isOpen;
        return isOpen;
    }
    bool isRolledBack() const { return m_bIsRolledBack; }
    void endTrans() { m_transactionX.end(); }

private:
    TransactionX m_transactionX;
    bool m_bIsRolledBack = false;
    bool m_bIsRefused = false;
};
