#include "engine/document/RecordSave.h"

#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/LocalTransaction.h"
#include "engine/data/database/XmlTransaction.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormRecords.h"
#include "engine/document/FormTransaction.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"

#include <algorithm>

namespace {

constexpr int failed = -1;

// Whether it sends something of its own once the record is written: the rows of a grid, or files to the file server.
bool followsRecord(const CAtom *atom)
{
    return isOneOf(atom, {AtomKind::DBGridEx, AtomKind::EBookMultiMediaAtomCore, AtomKind::Picture}) && atom->canSave();
}

} // namespace

RecordSave::RecordSave(VudirERer &document, int operation)
    : m_document(document), m_nOperation(operation), m_modes(*document.getDBMaster())
{}

int RecordSave::run()
{
    const bool isDelete = m_nOperation == RecordOperation::Delete;
    LocalTransaction files;
    int result = failed;
    if (isDelete || m_document.records().newRecord().findMissingNumber())
        result = FormTransaction(m_document).isJSONServer() ? savePagesOnJson() : savePagesOnXml();
    if (!files.commit()) {
        result = failed;
        forgetSave(files);
    }
    const bool isSaved = result != failed;
    // After a deletion that failed, or the next save would delete the record. After a save they tell the script whether
    // the record was new.
    if (isSaved != isDelete)
        m_modes.restore();
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (isSaved)
            table->setKnownKey();
    }
    tellSaveFinished(isSaved);
    return result;
}

int RecordSave::savePagesOnJson()
{
    FormTransaction transaction(m_document);
    transaction.openTransXMgr();
    const bool isOwn = m_document.getTransXMgr(); // else whoever began it ends it
    const int result = beginDBIO();
    if (result == failed)
        transaction.onAutoTransRollback();
    else if (transaction.onAutoTransCommit())
        return result;
    for (const auto &source : m_document.appSetting()->getDataSourceInfoList()) {
        if (isOwn && source && !source->isLocalDb())
            m_rolledBack.append(source.get());
    }
    return failed;
}

// One statement is all or nothing by itself.
int RecordSave::savePagesOnXml()
{
    AppSetting *setting = m_document.appSetting();
    std::vector<MultiList> records;
    MultiList followers;
    for (const auto &page : m_document.getViewList()) {
        std::ranges::copy(page->searchLoadFieldArray(), std::back_inserter(records));
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (m_nOperation != RecordOperation::Delete && followsRecord(atom))
                followers.addTail(atom);
        }
    }
    if (!records.empty() && !followers.isEmpty())
        records.push_back(followers);
    const bool hasSeveral = records.size() > 1 || std::ranges::any_of(records, &FollowingRecords::isScrollList) ||
                            m_document.getDBMaster()->hasLongFields();
    if (!setting || !m_document.canTrans() || !hasSeveral)
        return beginDBIO();

    XmlTransaction transaction(setting, RequestInfo(m_document.modelUID(), m_document.getFormTitle()));
    for (const MultiList &record : records) {
        for (const CAtom *key : record) {
            DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(key->getDBIndex());
            if (source && key->canSave() && !transaction.begin(*source))
                return failed;
        }
    }
    const int result = beginDBIO();
    if (result != failed && transaction.commit())
        return result;
    for (const auto &source : setting->getDataSourceInfoList()) {
        if (source && transaction.holds(*source))
            m_rolledBack.append(source.get());
    }
    return failed;
}

int RecordSave::beginDBIO()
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

// The files are as they were before, so the next save has all to do again.
void RecordSave::forgetSave(const LocalTransaction &files)
{
    AppSetting *setting = m_document.appSetting();
    DBMaster &master = *m_document.getDBMaster();
    const auto isLost = [&](const DataSourceInfo *source) { return source && files.hasLost(source->getDbFullPath()); };
    for (const auto &source : setting->getDataSourceInfoList()) {
        if (isLost(source.get()))
            m_rolledBack.append(source.get());
    }
    for (int table = 0; table < master.getSize(); ++table) {
        if (!isLost(setting->getDataSourceInfoWithDBIndex(master.getDBIndex(table << 16))))
            continue;
        m_modes.restore(table);
        if (TableMaster *fields = master.getTable(table))
            fields->forgetStored();
    }
    tellNotice("Change not saved");
}

void RecordSave::tellSaveFinished(bool isSaved)
{
    AppSetting *setting = m_document.appSetting();
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            if (isSaved)
                atom->saveFinished(SaveOutcome::Saved);
            else if (setting && m_rolledBack.contains(setting->getDataSourceInfoWithDBIndex(atom->getDBIndex())))
                atom->saveFinished(SaveOutcome::RolledBack);
            else
                atom->saveFinished(SaveOutcome::Failed);
        });
    }
}
