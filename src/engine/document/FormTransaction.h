#pragma once

class DataSourceInfo;
class DocQueryMgr;
class VudirERer;

// The transaction that a form opens by itself on servers that speak JSON: all that it writes up to a commit is saved,
// or nothing.
class FormTransaction
{
public:
    explicit FormTransaction(VudirERer &document) : m_document(document) {}

    void openTransXMgr();                             // on other servers only a script gives the form a transaction
    void QueryTransControl(const DocQueryMgr &query); // opens a transaction for a query that writes
    bool onAutoTransCommit();                         // false: nothing of the transaction is saved
    void onAutoTransRollback();

private:
    DataSourceInfo *server() const;
    bool transactionEx();

    VudirERer &m_document;
};
