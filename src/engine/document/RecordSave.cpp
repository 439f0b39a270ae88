#include "engine/document/RecordSave.h"

#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/LocalTransaction.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormRecords.h"
#include "engine/document/FormTransaction.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/CAtom.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace {

constexpr int failed = -1;

RecordSave *g_waiting = nullptr; // a server has still to commit it

} // namespace

int RecordSave::run()
{
    const QScopedValueRollback reading(g_userWaits, true);
    const bool isDelete = m_nOperation == RecordOperation::Delete;
    DBMaster &master = *m_document.getDBMaster();
    if (!isDelete && !findUncertain())
        return failed;
    FormTransaction transaction(m_document);
    transaction.openTransXMgr();
    if (m_document.getTransXMgr()) // a script ends its own transaction by itself
        m_transaction = master.sharedTransXMgr();

    LocalTransaction files;
    int result = isDelete || m_document.records().newRecord().findNumbers() ? savePages() : failed;
    if (result == failed) {
        files.rollBack();
    } else if (!files.commit()) {
        tellNotice("Change not saved");
        result = failed;
    }
    m_bIsSaved = result != failed;
    if (!m_bIsSaved)
        transaction.onAutoTransRollback();

    // The modes change before the script hears of the save: it may go on to the next record.
    for (TableMaster *table : master.all<TableMaster>()) {
        if (table->record().takeWritten() && (m_bIsSaved || !isUndone(table->getDBIndex()))) {
            const SqlKind mode = table->record().mode();
            table->setSent();
            if (m_bIsSaved)
                table->record().setMode(mode); // settles what an earlier save has left open
            table->record().setSaved(isDelete ? SqlKind::Delete : mode, isDelete ? SqlKind::Insert : SqlKind::Update);
        }
    }
    m_bWaits = m_bIsSaved && m_transaction && m_transaction->getTransactionStatus() == TransactionX::Started;
    if (m_bWaits)
        g_waiting = this;
    else
        finish();
    if (isDelete && !m_bIsSaved)
        readRowsAgain();
    return result;
}

// After a save without an answer, the database alone knows whether it has the record. False: it has not said so.
bool RecordSave::findUncertain()
{
    const DBMaster &master = *m_document.getDBMaster();
    const FollowingRecords followers(&m_document);
    bool hasNew = false, hasOther = false; // under the first key: the new record, or that of somebody else
    for (const auto &page : m_document.getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            CAtom *key = record.getAt(0), *list = key->getScrollAtom();
            TableMaster *table = master.getTable(key->getTableIndex());
            const SqlKind mode = key->getInsertMode();
            const bool mayHaveRows = table && (table->record().isUncertain() || hasNew);
            if (list && mayHaveRows && mode != RecordState::Unread) {
                const int hasRows = hasOther ? 0 : list->loadRecord(RecordOperation::Find);
                if (hasRows == failed)
                    return false;
                key->setInsertMode(hasRows == 1 ? SqlKind::Update : mode);
            }
            if (list || !table || !table->isUncertain())
                continue;
            const int found = m_document.records().find(*key);
            if (found == failed)
                return false;
            const bool isNew = mode == SqlKind::Insert;
            const bool isThere = found && (!isNew || master.hasFoundSent(*key)); // else somebody has taken its number
            if (!isThere)
                table->setMissing();
            if (!followers.isFurtherKey(*key)) {
                hasNew = isNew && isThere;
                hasOther = found && !isThere;
                if (!isNew && !isThere)
                    followers.beginInsert(); // a deletion has taken the rows, too
            }
            key->setInsertMode(isThere ? SqlKind::Update : SqlKind::Insert);
        }
    }
    return true;
}

// Where a failed deletion stays half done, the database alone knows which rows it has left.
void RecordSave::readRowsAgain()
{
    const QScopedValueRollback reading(g_userWaits, false); // he knows already that something is wrong
    for (const auto &page : m_document.getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            CAtom *list = record.getAt(0)->getScrollAtom();
            if (!list || isUndone(list->getDBIndex()) || FollowingRecords(&m_document).isReferredTo(record))
                continue;
            const auto mode = SqlKind(list->loadRecord(RecordOperation::Load));
            if (mode == RecordState::Unread)
                list->clearContent(true, false);
            list->setInsertMode(mode);
        }
    }
}

int RecordSave::savePages()
{
    int result = 1;
    QList<int> savedTables;
    // Pages without key come last: their long texts and pictures go to a record that must be there.
    std::vector<LightDMTView *> pages = FollowingRecords(&m_document).pages();
    std::stable_partition(pages.begin(), pages.end(), [](LightDMTView *page) { return page->hasKey(); });
    for (LightDMTView *page : pages) {
        const int answer = page->saveOrDelete(m_nOperation, savedTables);
        if (answer == failed)
            return failed;
        if (page == m_document.getViewList().back().get() && page->hasKey())
            result = answer;
        for (const CAtom *key : *page->getLoadFieldAtomList()) {
            if (key->canSave() && !key->getScrollAtom())
                savedTables.append(key->getTableIndex());
        }
    }
    return result;
}

bool RecordSave::commitWaiting()
{
    if (!g_waiting)
        return true;
    if (g_waiting->m_transaction->getTransactionStatus() == TransactionX::Started)
        return g_waiting->commit();
    return !g_waiting->m_transaction->isRefused(); // the handler has ended it, and may have begun the next one
}

void RecordSave::endWaiting()
{
    if (g_waiting)
        g_waiting->commit();
}

bool RecordSave::commit()
{
    if (g_waiting == this)
        g_waiting = nullptr;
    const bool isRolledBack = m_transaction && m_transaction->isRolledBack();
    const bool isKept = !isRolledBack && FormTransaction(m_document).onAutoTransCommit();
    if (!m_bWaits)
        return m_bIsSaved;
    m_bIsSaved = isKept;
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (!isKept && isUndone(table->getDBIndex()))
            table->record().undoCommit();
    }
    finish();
    m_bWaits = false;
    return isKept;
}

bool RecordSave::isUndone(int dbIndex) const
{
    const AppSetting *setting = m_document.appSetting();
    const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(dbIndex) : nullptr;
    return source && (source->isLocalDb() ? !m_bWaits : bool(m_transaction));
}

void RecordSave::finish()
{
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (m_bIsSaved && !table->record().isUncertain())
            table->setSaved();
    }
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            const bool isLost = isUndone(atom->getDBIndex());
            atom->saveFinished(m_bIsSaved ? SaveOutcome::Saved
                               : isLost   ? SaveOutcome::RolledBack
                                          : SaveOutcome::Failed);
        });
    }
}
