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

} // namespace

int RecordSave::run()
{
    const QScopedValueRollback reading(g_userWaits, true);
    const bool isDelete = m_nOperation == RecordOperation::Delete;
    DBMaster &master = *m_document.getDBMaster();
    for (TableMaster *table : master.all<TableMaster>())
        table->record().beginSave();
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
        if (!m_bIsSaved && isDelete) // else the next save would delete, too
            table->record().undoSave();
        if (table->record().takeWritten() && (m_bIsSaved || !isUndone(table->getDBIndex()))) {
            table->record().setSaved(isDelete ? SqlKind::Insert : SqlKind::Update);
            table->setSent();
        }
    }
    m_bWaits = m_bIsSaved && m_transaction && m_transaction->getTransactionStatus() == TransactionX::Started;
    if (!m_bWaits)
        finish();
    return result;
}

int RecordSave::savePages()
{
    const DBMaster &master = *m_document.getDBMaster();
    const int failures = master.failedLongFields();
    int result = 1;
    QList<int> savedTables;
    // Pages without key come last: their long texts and pictures go to a record that must be there.
    std::vector<LightDMTView *> pages = FollowingRecords(&m_document).pages();
    std::stable_partition(pages.begin(), pages.end(), [](LightDMTView *page) { return page->hasKey(); });
    for (LightDMTView *page : pages) {
        const int answer = page->saveOrDelete(m_nOperation, m_document.appSetting(), savedTables);
        if (answer == failed || master.failedLongFields() != failures)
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

bool RecordSave::commit()
{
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
        if (m_bIsSaved)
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
