#include "engine/document/FormRecords.h"

#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormEvents.h"
#include "engine/document/RecordSave.h"
#include "engine/document/SpeedLog.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/OperateList.h"
#include "engine/roles/OpenInput.h"
#include "engine/roles/RecordFile.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/text/StringLib.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <utility>

namespace {

using Page = LightDMTView;

constexpr int failed = -1;

bool isInput(const CAtom *atom)
{
    return isExactly(atom, AtomKind::Input) || isExactly(atom, AtomKind::Date);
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

// The fields of other new records: what the user has typed there stays when he finds a stored record by `key`.
MultiList otherNewFields(const VudirERer &form, const CAtom &key)
{
    MultiList fields;
    for (const auto &page : form.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (atom->isDBIO() && !atom->getScrollAtom() && atom->getTableIndex() != key.getTableIndex() &&
                atom->getInsertMode() == SqlKind::Insert)
                fields.addTail(atom);
        }
    }
    return fields;
}

// As the record has it, without the blanks that fill up a CHAR column. An editor, asked itself, would send its new
// pictures to the server.
QString valueOf(const Touch &field)
{
    return StringLib::trimRight(field.Touch::getContentString(false));
}

} // namespace

FormRecords::FormRecords(VudirERer &document) : m_document(document), m_newRecord(document) {}

int FormRecords::DBIO(bool isLoad, int operation, CAtom *messageAtom, CAtom *ownerAtom)
{
    if (!isLoad && !finishInput()) {
        m_document.PMVariable().setAt(PMVariableName::SaveResult, "0");
        return failed;
    }
    if (!m_document.getDBMaster())
        return 1;
    const FollowingRecords followers(&m_document);
    if (operation == RecordOperation::Follow) {
        const bool isOfFirst = messageAtom->isLoadField() && !followers.isFurtherKey(*messageAtom);
        if (!isOfFirst || m_bIsLoading)
            return follow(*messageAtom);
        operation = RecordOperation::Load; // a formula has worked out the key
    }
    const SpeedLog log("- [RUZ] 모델 설정 (DB처리객체)"); // "set up the form (database)"
    if (!isLoad)
        return save(operation, ownerAtom);
    CAtom *key =
        messageAtom && messageAtom->isLoadField() && operation == RecordOperation::Load ? messageAtom : nullptr;
    if (!key || !followers.isFurtherKey(*key))
        return load(operation, ownerAtom, key);
    const bool isChange = !ownerAtom && key->getInsertMode() == SqlKind::Update;
    if (isChange && !key->getContentString(false).isEmpty() && find(*key) == failed)
        return keepRecord(*key, true);
    const int result = follow(*key); // what has been changed in the first record stays
    endLoad(operation, result);
    return result;
}

// What is being typed, drawn or recorded belongs to the record, whoever asks for the save.
bool FormRecords::finishInput()
{
    if (CAtom *edited = m_document.selectedAtom(); edited && edited->asKeyboardField() && !leave(*edited))
        return false;
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([](CAtom *atom) {
            if (auto *input = dynamic_cast<OpenInput *>(atom))
                input->finishInput();
        });
    }
    return true;
}

void FormRecords::forgetFailure()
{
    if (!plat::shownAlert()) // as long as the notice shows, all that happens belongs to the tap that got no answer
        m_bLacksAnswer = false;
}

bool FormRecords::leave(CAtom &edited, CAtom *next)
{
    forgetFailure();
    edited.resignAtom(next);
    return !m_bLacksAnswer;
}

// The key widgets of each record. The rows of lists are left out: they have their own way to the database. With a field
// as the owner, only the record of that field.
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

// `key` has just changed; nullptr: the form opens, moves or loads its record once more. Only a script names an owner.
int FormRecords::load(int operation, CAtom *ownerAtom, CAtom *key)
{
    m_bHasBegun = true;
    const QScopedValueRollback loading(m_bIsLoading, true);
    const bool isTyped = key && !ownerAtom;
    const bool isNew = key && key->getInsertMode() == SqlKind::Insert;
    const bool isCopy = m_bIsCopyRefused && isTyped && !isNew;
    int option = operation;
    if (!m_newRecord.prepareDBIOArray(recordsOf(ownerAtom), isTyped ? key : nullptr, option)) {
        endLoad(option, 1);
        return 1;
    }
    CAtom *named = option == RecordOperation::Load ? namedKey() : nullptr;
    if (named) {
        const int found = find(*named);
        if (found == failed)
            return keepRecord(*named, isTyped);
        if (found == 0 && isCopy) // under a number that nobody has
            FollowingRecords(&m_document).beginInsert();
        if (found == 0 && (isNew || isCopy))
            return keepNewRecord(*key);
    }
    MultiList kept = isNew ? otherNewFields(m_document, *key) : MultiList();
    for (const QString &name : key ? OperateList::namesReadBy(*key) : QStringList()) {
        if (CAtom *source = m_document.getAtomFromName(name))
            kept.addTail(source);
    }
    kept.forEach([](CAtom *atom) { atom->setNotClearField(true); });
    int result = beginDBIO(option);
    kept.forEach([](CAtom *atom) { atom->setNotClearField(false); });
    const bool isMove = RecordOperation::isMove(operation);
    // The further records of a stored one show what the database has, not what was typed before its key.
    if (!isMove || result > 0) {
        m_bIsCopyRefused = false;
        const bool isOther = key ? key->getInsertMode() != SqlKind::Insert : isMove;
        const int answer = FollowingRecords(&m_document).load(key, isOther);
        if (option == RecordOperation::Load && answer != failed)
            result = answer;
    }
    if (key && key->getInsertMode() == SqlKind::Insert)
        m_newRecord.takeHandedOver();
    if (endLoad(option, result) >= 1 && isMove && result == 0)
        showNotFound();
    return result;
}

int FormRecords::find(CAtom &key)
{
    key.occurEvent(RequestCause::Lookup);
    return key.loadRecord(RecordOperation::Find);
}

// The key widget by which the first record is found; nullptr: none has a value yet.
CAtom *FormRecords::namedKey() const
{
    for (const MultiList &keys : recordsOf(nullptr)) {
        if (keys.getAt(0)->getScrollAtom())
            continue;
        const auto isNamed = [](const CAtom *key) {
            return !key->getContentString(false).isEmpty() && key->getSqlIndex() >= 0;
        };
        const auto named = std::ranges::find_if(keys, isNamed);
        return named == keys.end() ? nullptr : *named;
    }
    return nullptr;
}

// The database has not said whether it has the record. A key that the user has typed over that of a stored record gets
// its former value again: else the next save would write the values of one record into another.
int FormRecords::keepRecord(CAtom &key, bool isTyped)
{
    TableMaster *table = m_document.getDBMaster()->getTable(key.getTableIndex());
    if (!isTyped || !table)
        key.setInsertMode(RecordState::Unread);
    else if (key.getInsertMode() == SqlKind::Update)
        table->restoreKey();
    for (const MultiList &keys : recordsOf(nullptr))
        keys.forEach([](CAtom *each) { each->refresh(); });
    key.refresh(); // on any page
    m_bLacksAnswer = true;
    endLoad(RecordOperation::Load, failed);
    return failed;
}

// No stored record has the key that the user has entered: what he has typed before stays.
int FormRecords::keepNewRecord(CAtom &key)
{
    key.onRunOperate(FormulaRun::LoadedAlone);
    if (!key.hasLeft())
        FollowingRecords(&m_document).follow(key);
    endLoad(RecordOperation::Load, 0);
    return 0;
}

// Answers as the last page does; 1: the form has no pages.
int FormRecords::beginDBIO(int operation)
{
    Page *first = m_document.getFirstView();
    const bool isMove = RecordOperation::isMove(operation);
    for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>()) {
        if (!isMove)
            table->record().setMode(SqlKind::Insert);
    }
    for (const auto &page : m_document.getViewList()) {
        if (!isMove && !page->hasKey()) // a page with a key empties itself
            emptyFields(*page, Page::SpareReferenced);
    }
    int result = 1;
    const std::vector<Page *> pages = FollowingRecords(&m_document).pages();
    for (Page *page : pages) {
        const bool follows = page != pages.front() && pages.front()->hasKey();
        const int answer = page->loadRecord(follows ? RecordOperation::Load : operation);
        const bool isMissing = isMove && answer <= 0;
        if (isMissing && !follows)
            return answer;
        if (!isMissing && page == m_document.getViewList().back().get())
            result = answer;
        page->getAtomsWithEmbedded().forEach([](CAtom *atom) {
            if (isInput(atom))
                atom->onRunOperate(FormulaRun::WithoutFields);
        });
    }
    if (first && !first->hasKey())
        first->endLoading(); // its tab views pass that on to the other pages without key
    return result;
}

int FormRecords::follow(const CAtom &field)
{
    const int result = FollowingRecords(&m_document).follow(field);
    m_bLacksAnswer = m_bLacksAnswer || result == failed;
    return result;
}

int FormRecords::endLoad(int operation, int result)
{
    m_document.calculateAll();
    const QScopedValueRollback over(m_bIsLoading, false);
    return m_document.events().callSearchEndMessage(operation, result, -1);
}

// The message stands in the button that was tapped.
void FormRecords::showNotFound()
{
    const MultiList *buttons = m_document.getCategoryList()->getListWithClass(classOf<Action>());
    for (const CAtom *atom : buttons ? buttons->atoms() : QList<CAtom *>()) {
        const auto *button = dynamic_cast<const Action *>(atom);
        if (!button || !button->isAction())
            continue;
        const auto *attrib = button->getAttrib<ActionAttrib>();
        if (attrib && !attrib->message().isEmpty())
            VxAlertView::showSimpleAlertViewWithTitle("", attrib->message(), plat::Bundle::text("OK"));
        return;
    }
}

// A step that writes into fields

FormRecords::Values FormRecords::values() const
{
    Values values;
    if (!m_bHasBegun) // the form is opening, and has still to load its record
        return values;
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            auto *field = dynamic_cast<Touch *>(atom);
            if (field && field->isDBIO() && !field->getScrollAtom())
                values.emplace_back(field, valueOf(*field));
        }
    }
    return values;
}

// Without the load a save would write the values of one record under the key of another. What the step has brought
// beside the key is set after it.
bool FormRecords::loadChanged(const Values &before)
{
    Values brought;
    QMap<int, Touch *> keys; // by table: one load serves all parts of a key
    for (const auto &[field, text] : before) {
        const QString now = field->hasLeft() ? text : valueOf(*field);
        if (now != text && field->isLoadField())
            keys[field->getTableIndex()] = field;
        else if (now != text && OperateList::namesReadBy(*field).isEmpty()) // results are worked out anew
            brought.emplace_back(field, now);
    }
    for (Touch *key : std::as_const(keys)) {
        if (!key->hasLeft() && key->onLoadAllField() == -1 && !valueOf(*key).isEmpty())
            return false; // an emptied key asks nobody
    }
    for (const auto &[field, text] : keys.isEmpty() ? Values() : brought) {
        if (field->hasLeft())
            continue;
        field->setContentString(text, true);
        field->onRunOperate();
    }
    return true;
}

// Saving

int FormRecords::save(int operation, CAtom *ownerAtom)
{
    const bool hasOnlyGrids = m_document.searchLoadFieldArray().empty() && operation != RecordOperation::Delete &&
                              std::ranges::any_of(m_document.getViewList(), hasSavingGrid);
    if (!hasOnlyGrids && recordsOf(ownerAtom).empty())
        return 1;
    RecordSave::endWaiting(); // the handler of its event saves, too
    m_bIsCopyRefused = false;
    RecordSave save(m_document, operation);
    int result = save.run();
    if (result != failed) {
        m_document.events().doProcessSaveEndEvent(result);
        if (!save.commit())
            result = failed;
        for (TableMaster *table : m_document.getDBMaster()->all<TableMaster>())
            table->record().endEvent();
    }
    // The no-code steps behind a save button read the result. Those of the event may have used the same name.
    m_document.PMVariable().setAt(PMVariableName::SaveResult, result == failed ? "0" : "1");
    if (result == failed || operation == RecordOperation::SaveAndKeep)
        return result;
    if (operation == RecordOperation::SaveAndNumber)
        emptyNumbers();
    else
        emptyPages();
    for (int i = m_newRecord.start(); i > 0; --i)
        m_document.events().callSearchEndMessage(operation, result, -1);
    return result;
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
    FollowingRecords(&m_document).beginInsert(); // lists fetch what they lack, as long as the record has its number
    m_document.getFirstView()->emptyAtomList(&numbers, Page::ClearLoadFields);
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([](CAtom *atom) {
            if (auto *owner = dynamic_cast<RecordFileOwner *>(atom))
                owner->beginNextRecord();
        });
    }
}

void FormRecords::emptyPages()
{
    Page *first = m_document.getFirstView();
    first->emptyAtomList(nullptr, Page::ClearLoadFields);
    for (const auto &page : m_document.getViewList()) {
        if (page.get() != first)
            emptyFields(*page, Page::ClearLoadFields);
    }
}
