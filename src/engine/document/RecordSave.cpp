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

namespace {

constexpr int failed = -1;

} // namespace

RecordSave::RecordSave(VudirERer &document, int operation) : m_document(document), m_nOperation(operation)
{
    for (TableMaster *table : document.getDBMaster()->all<TableMaster>())
        table->record().beginSave();
}

int RecordSave::run()
{
    const QScopedValueRollback reading(g_userWaits, true);
    const bool isDelete = m_nOperation == RecordOperation::Delete;
    DBMaster &master = *m_document.getDBMaster();
    FormTransaction transaction(m_document);
    if (transaction.isJSONServer())
        transaction.openTransXMgr();
    if (m_document.getTransXMgr()) // else whoever began it ends it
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
        if (!m_bIsSaved && isDelete) // or the next save would delete the record
            table->record().undoSave();
        if (table->record().takeWritten() && (m_bIsSaved || !isUndone(table->getDBIndex()))) {
            table->record().setSaved(isDelete ? SqlKind::Insert : SqlKind::Update);
            table->setSent();
        }
    }
    m_bWaits = m_bIsSaved && m_transaction && m_transaction->getTransactionStatus() == TransactionX::Started;
    if (!m_bWaits)
        finish(m_bIsSaved);
    return result;
}

int RecordSave::savePages()
{
    const DBMaster &master = *m_document.getDBMaster();
    const int failures = master.failedLongFields();
    int result = 1;
    QList<int> savedTables;
    for (LightDMTView *page : FollowingRecords(&m_document).pages()) {
        const bool hasKey = !page->searchLoadField().isEmpty();
        const int answer = hasKey ? page->saveOrDelete(m_nOperation, m_document.appSetting(), savedTables) : 1;
        if (answer == failed || master.failedLongFields() != failures)
            return failed;
        if (page == m_document.getViewList().back().get())
            result = answer;
        for (const CAtom *key : *page->getLoadFieldAtomList()) {
            if (key->canSave() && !key->getScrollAtom())
                savedTables.append(key->getTableIndex());
        }
    }
    // Pages without key come last: their long texts and pictures go to a record that must be there.
    for (const auto &page : m_document.getViewList()) {
        if (page->searchLoadField().isEmpty() && page->saveOrDelete(m_nOperation, m_document.appSetting()) == failed)
            return failed;
    }
    return master.failedLongFields() == failures ? result : failed;
}

bool RecordSave::commit()
{
    FormTransaction transaction(m_document);
    const bool isKept = !(m_transaction && m_transaction->isRolledBack()) &&
                        (!transaction.isJSONServer() || transaction.onAutoTransCommit());
    if (!std::exchange(m_bWaits, false))
        return m_bIsSaved;
    m_bIsSaved = isKept;
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (!isKept)
            table->record().undoSave();
    }
    finish(isKept);
    return isKept;
}

bool RecordSave::isUndone(int dbIndex) const
{
    const AppSetting *setting = m_document.appSetting();
    const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(dbIndex) : nullptr;
    return source && (source->isLocalDb() || m_transaction);
}

void RecordSave::finish(bool isSaved)
{
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (isSaved)
            table->setSaved();
    }
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            const bool isLost = isUndone(atom->getDBIndex());
            atom->saveFinished(isSaved ? SaveOutcome::Saved : isLost ? SaveOutcome::RolledBack : SaveOutcome::Failed);
        });
    }
}
