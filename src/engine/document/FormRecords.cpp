#include "engine/document/FormRecords.h"

#include "engine/data/DBMaster.h"
#include "engine/data/InsertModes.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormEvents.h"
#include "engine/document/FormTransaction.h"
#include "engine/document/RecordSave.h"
#include "engine/document/SpeedLog.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/FormController.h"
#include "engine/roles/OpenInput.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowSaves.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/dialogs/VxAlertView.h"
#include "platform/io/Bundle.h"

#include <algorithm>

namespace {

using Page = LightDMTView;

constexpr int failed = -1;

bool isInput(const CAtom *atom)
{
    return isExactly(atom, AtomKind::Input) || isExactly(atom, AtomKind::Date);
}

bool hasKey(Page &page)
{
    return !page.searchLoadField().isEmpty();
}

// A grid has rows to write even when its columns name no table, so that it belongs to no record.
bool hasSavingGrid(const std::unique_ptr<Page> &page)
{
    return std::ranges::any_of(page->getAtomsWithEmbedded().atoms(),
                               [](const CAtom *atom) { return isA(atom, AtomKind::DBGridEx) && atom->canSave(); });
}

// The fields of a record may lie on any page. What they show of one record must not get into the next.
void emptyFields(Page &page, int option)
{
    AtomList fields;
    for (CAtom *atom : page.getAtomsWithEmbedded()) {
        if (atom->isDBIO())
            fields.addTail(atom);
    }
    page.emptyAtomList(&fields, option);
}

// Of further records, which are new as well: what the user has typed there stays beside the one that he finds.
MultiList otherNewFields(const VudirERer &form, const CAtom &key)
{
    MultiList fields;
    for (const auto &page : form.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (atom->isDBIO() && !atom->getScrollAtom() && atom->getTableIndex() != key.getTableIndex() &&
                atom->getInsertMode() == int(SqlKind::Insert))
                fields.addTail(atom);
        }
    }
    return fields;
}

bool isMove(int operation)
{
    return operation == RecordOperation::Previous || operation == RecordOperation::Next;
}

} // namespace

FormRecords::FormRecords(VudirERer &document) : m_document(document), m_newRecord(document) {}

int FormRecords::DBIO(bool isLoad, int operation, CAtom *messageAtom, CAtom *ownerAtom)
{
    if (!isLoad)
        finishInput();
    if (!m_document.getDBMaster())
        return 1;
    const FollowingRecords followers(&m_document);
    if (operation == RecordOperation::Follow)
        return followers.follow(*messageAtom);
    const SpeedLog log("- [RUZ] 모델 설정 (DB처리객체)"); // "set up the form (database)"
    setStored();
    if (!isLoad)
        return save(operation, ownerAtom);
    const bool isByKey = messageAtom && messageAtom->isLoadField() && operation == RecordOperation::Load;
    if (!isByKey || !followers.isFurtherKey(*messageAtom))
        return load(operation, ownerAtom, isByKey ? messageAtom : nullptr);
    const int result = followers.follow(*messageAtom); // what has been changed in the first record stays
    endLoad(operation, result);
    return result;
}

// What is being typed, drawn or recorded belongs to the record, whoever asks for the save.
void FormRecords::finishInput()
{
    if (CAtom *edited = m_document.selectedAtom(); edited && edited->asKeyboardField())
        edited->resignAtom(nullptr);
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([](CAtom *atom) {
            if (auto *input = dynamic_cast<OpenInput *>(atom))
                input->finishInput();
        });
    }
}

// By their keys. The rows of lists have their own way to the database. With a field only its record.
std::vector<MultiList> FormRecords::recordsOf(const CAtom *ownerAtom) const
{
    const bool isField = dynamic_cast<const Touch *>(ownerAtom);
    std::vector<MultiList> records = m_document.searchLoadFieldArray();
    std::erase_if(records, [&](const MultiList &keys) {
        return FollowingRecords::isScrollList(keys) || (isField && !keys.contains(ownerAtom));
    });
    return records;
}

// Loading

int FormRecords::load(int operation, CAtom *ownerAtom, CAtom *typedKey)
{
    const InsertModes modes(*m_document.getDBMaster());
    const bool isNew = typedKey && typedKey->getInsertMode() == int(SqlKind::Insert);
    const MultiList others = isNew ? otherNewFields(m_document, *typedKey) : MultiList();
    int option = operation;
    if (!m_newRecord.prepareDBIOArray(recordsOf(ownerAtom), typedKey, option)) {
        endLoad(option, 1);
        return 1;
    }
    if (isNew)
        typedKey->occurEvent(RequestCause::Lookup);
    if (isNew && typedKey->loadRecord(RecordOperation::Find, m_document.appSetting()) != 1) {
        modes.restore();
        return keepNewRecord(*typedKey);
    }
    others.forEach([](CAtom *atom) { atom->setNotClearField(true); });
    int result = beginDBIO(option);
    others.forEach([](CAtom *atom) { atom->setNotClearField(false); });
    const bool isNotFound = isMove(operation) && result == 0;
    const bool isEnd = isNotFound && m_document.getDBMaster()->isAnswered(); // else the user knows what has failed
    if (isNotFound)
        modes.restore();
    // What was typed before the key of a stored record is not for those that follow it.
    const bool isOther = typedKey ? typedKey->getInsertMode() != int(SqlKind::Insert) : isMove(operation);
    const int answer = isNotFound ? failed : FollowingRecords(&m_document).load(typedKey, isOther);
    if (option == RecordOperation::Load && answer != failed)
        result = answer;
    if (endLoad(option, result) >= 1 && isEnd)
        showNotFound();
    return result;
}

// No stored record has the key that the user has entered, or the database does not say: what he has typed before stays.
int FormRecords::keepNewRecord(CAtom &key)
{
    key.onRunOperate(1, FormulaRun::LoadedAlone);
    if (!key.hasLeft())
        FollowingRecords(&m_document).follow(key);
    endLoad(RecordOperation::Load, 0);
    return 0;
}

// The answer of the last page counts. Without pages nothing is left to do.
int FormRecords::beginDBIO(int operation)
{
    Page *first = m_document.getFirstView();
    for (const auto &page : m_document.getViewList()) {
        if (!isMove(operation) && !hasKey(*page)) // the others empty themselves
            emptyFields(*page, Page::SpareReferenced);
    }
    int result = 1;
    const std::vector<Page *> pages = FollowingRecords(&m_document).pages();
    for (Page *page : pages) {
        const bool follows = page != pages.front() && hasKey(*pages.front());
        const int answer = page->loadRecord(follows ? RecordOperation::Load : operation, m_document.appSetting());
        const bool isMissing = isMove(operation) && answer == 0;
        if (isMissing && !follows)
            return 0;
        if (!isMissing && page == m_document.getViewList().back().get())
            result = answer;
        page->getAtomsWithEmbedded().forEach([](CAtom *atom) {
            if (isInput(atom))
                atom->onRunOperate(1, FormulaRun::WithoutFields);
        });
    }
    if (first && !hasKey(*first))
        first->endLoading(); // through its tab views also on the other pages without key
    return result;
}

int FormRecords::endLoad(int operation, int result)
{
    m_document.calculateAll();
    return m_document.events().callSearchEndMessage(operation, result, -1);
}

// The button that was tapped knows what to say.
void FormRecords::showNotFound()
{
    const MultiList *buttons = m_document.getCategoryList()->getListWithClass(classOf<Action>());
    for (const CAtom *atom : buttons ? buttons->atoms() : QList<CAtom *>()) {
        const auto *button = dynamic_cast<const Action *>(atom);
        if (!button || !button->isAction())
            continue;
        const auto *attrib = button->getAttrib<ActionAttrib>();
        FormController *controller = m_document.getUIViewController();
        if (attrib && !attrib->message().isEmpty())
            VxAlertView::showSimpleAlertViewWithTitle("", attrib->message(), plat::Bundle::text("OK"),
                                                      controller ? controller->screen() : nullptr);
        return;
    }
}

// Saving

int FormRecords::save(int operation, CAtom *ownerAtom)
{
    const bool hasOnlyGrids = m_document.searchLoadFieldArray().empty() && operation != RecordOperation::Delete &&
                              std::ranges::any_of(m_document.getViewList(), hasSavingGrid);
    if (!hasOnlyGrids && recordsOf(ownerAtom).empty())
        return 1;
    if (operation != RecordOperation::Delete)
        FollowingRecords(&m_document).loadUnread();
    const int result = RecordSave(m_document, operation).run();
    if (result == failed) { // what follows the button in the no-code processing asks for it
        m_document.PMVariable().setAt(PMVariableName::SaveResult, QStringLiteral("0"));
        return failed;
    }
    for (const TableMaster *table : m_document.getDBMaster()->all<TableMaster>())
        m_savedSinceBegin.insert(table->getDBIndex());
    endSave(operation, result);
    return result;
}

void FormRecords::endSave(int operation, int result)
{
    m_bTellsFormerModes = true;
    m_document.events().doProcessSaveEndEvent(result);
    m_bHasScriptMode = false;
    // Steps of that event may have used the name for answers of their own.
    m_document.PMVariable().setAt(PMVariableName::SaveResult, QStringLiteral("1"));
    if (FormTransaction transaction(m_document); transaction.isJSONServer())
        transaction.onAutoTransCommit(); // what the handler has written
    if (operation == RecordOperation::SaveAndKeep)
        return setStored();
    if (operation == RecordOperation::SaveAndNumber)
        emptyNumbers();
    else
        emptyPages();
    const int numbered = startNewRecord();
    if (operation == RecordOperation::SaveAndNumber)
        FollowingRecords(&m_document).keepStored();
    for (int i = numbered; i > 0; --i)
        m_document.events().callSearchEndMessage(operation, result, -1);
}

// During the event after a save, the tables tell its handler whether the record was new, changed or deleted. That ends with
// the event, and as soon as the handler itself loads or saves: the record would be added again, or the next one deleted.
void FormRecords::setStored()
{
    const bool hasScriptMode = std::exchange(m_bHasScriptMode, false);
    if (std::exchange(m_bTellsFormerModes, false) && !hasScriptMode)
        FollowingRecords(&m_document).setStored();
}

void FormRecords::takeMode()
{
    if (m_bTellsFormerModes && !std::exchange(m_bHasScriptMode, true))
        FollowingRecords(&m_document).setStored();
}

int FormRecords::startNewRecord()
{
    m_bTellsFormerModes = false;
    return m_newRecord.start();
}

// Scripts that delete a record go on with an empty form.
void FormRecords::loadPresentDay()
{
    const std::vector<MultiList> records = recordsOf(nullptr);
    const auto isDate = [](const CAtom *key) { return isExactly(key, AtomKind::Date); };
    const bool isOpen = m_document.modelStatus() == VudirERer::Open; // an event of the deletion may have closed it
    if (isOpen && !records.empty() && std::ranges::all_of(records.front(), isDate))
        DBIO(true, RecordOperation::Load, nullptr, nullptr);
}

// All other values stay for the record with the next number.
void FormRecords::emptyNumbers()
{
    AtomList numbers;
    for (const MultiList &keys : m_document.searchLoadFieldArray()) {
        for (CAtom *atom : keys) {
            const auto *attrib = atom->getAttrib<InputScndAttrib>();
            if (attrib && attrib->isAutoInc() && !atom->getScrollAtom())
                numbers.addTail(atom);
        }
    }
    m_document.getSelectedView()->emptyAtomList(&numbers, Page::ClearLoadFields);
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([](CAtom *atom) {
            if (auto *owner = dynamic_cast<RecordFileOwner *>(atom))
                owner->beginNextRecord();
        });
    }
}

void FormRecords::emptyPages()
{
    Page *first = m_document.getSelectedView();
    first->emptyAtomList(nullptr, Page::ClearLoadFields);
    for (const auto &page : m_document.getViewList()) {
        if (page.get() != first)
            emptyFields(*page, Page::ClearLoadFields);
    }
}

void FormRecords::scriptHasBegun(bool isOnDevice)
{
    const AppSetting *setting = m_document.appSetting();
    const auto isThere = [&](int dbIndex) {
        const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(dbIndex) : nullptr;
        return source && source->isLocalDb() == isOnDevice;
    };
    m_savedSinceBegin.removeIf(isThere);
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (auto *rows = dynamic_cast<RowSaves *>(atom); rows && isThere(atom->getDBIndex()))
                rows->keepSaves();
        }
    }
}

void FormRecords::scriptHasRolledBack(const DataSourceInfo *server)
{
    const AppSetting *setting = m_document.appSetting();
    DBMaster *master = m_document.getDBMaster();
    if (!setting || !master)
        return;
    const auto isUndone = [&](int dbIndex) {
        const DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(dbIndex);
        return source && (server ? source->getModuleKey() == server->getModuleKey() : source->isLocalDb());
    };
    for (TableMaster *table : master->all<TableMaster>()) {
        if (m_savedSinceBegin.contains(table->getDBIndex()) && isUndone(table->getDBIndex()))
            table->forgetRecord();
    }
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (auto *rows = dynamic_cast<RowSaves *>(atom); rows && isUndone(atom->getDBIndex()))
                rows->undoSaves();
        }
    }
}
