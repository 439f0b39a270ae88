/*
 * Runs the transaction that a form holds on a JSON server, from the first writing query to commit
 * or rollback. The manager is fetched from the document at each step, since a script may have
 * exchanged it. Closing follows one order: the manager changes its state, transactionEx sends that
 * state to the server, and DBMaster then closes the manager.
 */
#include "engine/document/FormTransaction.h"

#include "engine/data/DBMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/VudirERer.h"

// A script may have ended the transaction of the form, or given it that of another form.
void FormTransaction::openTransXMgr()
{
    DBMaster &master = *m_document.getDBMaster();
    const AppSetting *setting = m_document.appSetting();
    const bool isOpen = master.getTransXMgr() && master.getTransXMgr()->isOpen();
    if (setting && setting->isJSONServer() && m_document.canTrans() && !isOpen)
        m_document.setTransXMgr(master.openTransXMgr());
}

void FormTransaction::QueryTransControl(const DocQueryMgr &query)
{
    // Select and FreeText leave the transaction as it is; any other mode counts as a write.
    if (query.nSqlMode() != DocQueryMgr::Select && query.nSqlMode() != DocQueryMgr::FreeText)
        openTransXMgr();
}

bool FormTransaction::onAutoTransCommit()
{
    CTransXMgr *manager = m_document.getTransXMgr();
    // With no transaction to commit the form counts as saved, so the caller can go on.
    if (!m_document.canTrans() || !manager)
        return true;
    // The server is asked only if commitTrans returns true; otherwise the commit counts as saved
    // without a request.
    const bool isSaved = !manager->commitTrans() || transactionEx();
    if (!isSaved) {
        // The refusal is marked while the manager is still open, because the rollback below closes
        // it. That is why this branch returns without a close of its own.
        manager->setRefused();
        onAutoTransRollback();
        return false;
    }
    m_document.getDBMaster()->closeTranXMgr();
    return true;
}

void FormTransaction::onAutoTransRollback()
{
    CTransXMgr *manager = m_document.getTransXMgr();
    if (!m_document.canTrans() || !manager)
        return;
    // The outcome of this request is ignored: the transaction is closed here whether or not the
    // server answers.
    if (manager->rollBackTrans())
        transactionEx();
    m_document.getDBMaster()->closeTranXMgr();
}

// The server on which the first write of the transaction ran.
DataSourceInfo *FormTransaction::server() const
{
    const AppSetting *setting = m_document.appSetting();
    const CTransXMgr *manager = m_document.getTransXMgr();
    if (!setting || !manager)
        return nullptr;
    // The key may match either form of a source's module key, and the first match in the list
    // wins.
    const QString key = manager->getTransactionModulKey();
    for (const auto &source : setting->getDataSourceInfoList()) {
        if (source && (source->getModuleKey() == key || source->getModuleKeyRaw() == key))
            return source.get();
    }
    return nullptr;
}

// Tells the server the state of the transaction. False: it did not agree.
bool FormTransaction::transactionEx()
{
    // A source is found only when both setting and manager exist, so the call below uses them
    // untested. No source gives false, which turns a commit into a rollback.
    DataSourceInfo *source = server();
    return source && DbHandler(m_document.appSetting())
                         .executeTransactionService(m_document.getTransXMgr()->getTransactionStatusString(), *source,
                                                    RequestInfo(m_document.modelUID(), m_document.getFormTitle()));
}
