#pragma once

#include "engine/data/database/ScriptTransaction.h"
#include "engine/data/database/TransactionX.h"
#include "engine/script/DocumentLink.h"

#include <vector>

class DataSourceInfo;
class FormRecords;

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
    void beginTrans() { m_transactionX.begin(); }
    void startTrans() { m_transactionX.start(); }
    bool commitTrans() { return m_transactionX.commit(); }
    bool rollBackTrans() { return m_transactionX.rollback(); }
    void endTrans()
    {
        m_files.commit();
        m_transactionX.end();
    }
    ScriptTransaction &files() { return m_files; } // for data sources on this device

    // Forms to which a script has given the transaction of another one. They still have to save what was rolled back.
    void addGuest(CScriptDoc *form) { m_guests.emplace_back(form); }
    void tellBegun() const; // what they have saved before stays
    void tellRolledBack(const DataSourceInfo &server) const;

private:
    std::vector<FormRecords *> recordsOfGuests() const;

    std::vector<DocumentLink> m_guests;
    ScriptTransaction m_files;
    TransactionX m_transactionX;
};
