#include "engine/document/FormRecords.h"

#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/database/LocalTransaction.h"
#include "engine/data/database/XmlTransaction.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlText.h"
#include "engine/data/structured/StructDataService.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/FormEvents.h"
#include "engine/document/SpeedLog.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/DateField.h"
#include "engine/roles/FormController.h"
#include "engine/roles/RecordFile.h"
#include "engine/roles/RowSaves.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"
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

// Files stand in their widgets.
bool isTextField(const CAtom *atom)
{
    return atom->isDBIO() && !atom->isLoadField() && !dynamic_cast<const RecordFileOwner *>(atom);
}

// What the user enters for formulas and scripts alone.
bool isPlainInput(const CAtom *atom)
{
    return isOneOf(atom, {AtomKind::Check, AtomKind::Combo, AtomKind::Date, AtomKind::Input, AtomKind::InputSpinner,
                          AtomKind::Radio}) &&
           !atom->isDBIO() && !atom->getScrollAtom() && atom->getOperate().isEmpty() &&
           !atom->getAttrib()->isReadOnly();
}

// A grid has rows to write even when its columns name no table, so that it belongs to no record.
bool hasSavingGrid(const std::unique_ptr<Page> &page)
{
    return std::ranges::any_of(page->getAtomsWithEmbedded().atoms(),
                               [](const CAtom *atom) { return isA(atom, AtomKind::DBGridEx) && atom->canSave(); });
}

// Whether it sends something of its own once the record is written: the rows of a grid, or a picture to the file server.
bool followsRecord(const CAtom *atom)
{
    return isOneOf(atom, {AtomKind::DBGridEx, AtomKind::Picture}) && atom->canSave();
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

// The rows of a list follow the record that they belong to, also where that stands on a later page.
std::vector<Page *> inOrder(const VudirERer &document)
{
    std::vector<Page *> pages;
    for (const auto &page : document.getViewList())
        pages.push_back(page.get());
    const auto record = std::ranges::find_if(pages, &Page::hasRecord);
    if (record != pages.end() && std::any_of(pages.begin(), record, [](Page *page) { return hasKey(*page); }))
        std::rotate(pages.begin(), record, record + 1);
    return pages;
}

// The rows of a list have their own way to the database, unless the widget only finds a number for them.
bool isScrollList(const MultiList &loadFields)
{
    return std::ranges::any_of(loadFields, [](const CAtom *atom) {
        const CAtom *scroll = atom->getScrollAtom();
        const auto *attrib = atom->getAttrib<InputScndAttrib>();
        const bool isNumber = attrib && attrib->isAutoLoad();
        return scroll && !(isNumber && scroll->getAttrib() && scroll->getAttrib()->getTableName(false).isEmpty());
    });
}

bool numbersItself(const CAtom *atom)
{
    const auto *attrib = atom->getAttrib<InputScndAttrib>();
    return attrib && attrib->isAutoLoad() && attrib->isAutoInc();
}

FieldMaster *fieldOf(const CAtom &atom)
{
    const DBMaster *master = atom.getDBMaster();
    const TableMaster *table = master ? master->getTable(atom.getTableIndex()) : nullptr;
    return table ? table->getField(DBMaster::getFieldIndex(atom.getFieldIndex())) : nullptr;
}

bool lacksNumber(const CAtom *atom)
{
    return numbersItself(atom) && atom->getContentString(false).isEmpty();
}

// The number behind this one, as long as the field wants it. A field of characters gets it with its prefix, which it
// would else find in a number that begins alike.
QString nextNumber(CAtom &atom, const InputScndAttrib &attrib, const QString &number)
{
    auto *date = dynamic_cast<DateField *>(&atom);
    const bool isDay = date && number.size() == 8;
    qint64 next = number.section(u'.', 0, 0).toLongLong() + 1;
    if (isDay)
        next = date->nIsDateAtom() != 0 ? 0 : date->getDateIncrease(number).toLongLong();
    QString text = number;
    if (atom.getDBMaster() && attrib.getType() == InputScndAttrib::Int)
        text = QString::number(next);
    else if (atom.getDBMaster() && attrib.getType() == InputScndAttrib::Char)
        text = atom.getDBMaster()->getPrefix(atom.getFieldIndex()) +
               QString::number(next).rightJustified(atom.getDBMaster()->getFieldLen(atom.getFieldIndex()), u'0');
    return isDay && text.size() == 8 ? date->getValueToDateFormat(text) : text;
}

// The column begins with the text, whatever signs of a pattern it holds.
QString beginsWith(const QString &column, const QString &text, const DataSourceInfo &source)
{
    QString pattern = text;
    for (const QChar sign : QStringView(u"!%_["))
        pattern.replace(sign, QString("!") + sign);
    const char *escape = pattern == text ? "" : " ESCAPE '!'";
    return column + " LIKE '" + sqlText(pattern, &source) + "%'" + escape;
}

} // namespace

FormRecords::FormRecords(VudirERer &document) : m_document(document) {}

bool FormRecords::isJSONServer() const
{
    return m_document.appSetting() && m_document.appSetting()->isJSONServer();
}

RequestInfo FormRecords::requestInfo(const QString &atomVar) const
{
    return RequestInfo(m_document.modelUID(), m_document.getFormTitle(), atomVar);
}

void FormRecords::setInsertModes(int mode)
{
    DBMaster &master = *m_document.getDBMaster();
    for (int table = 0; table < master.getSize(); ++table)
        master.setInsertMode(mode, table);
}

QList<int> FormRecords::insertModes() const
{
    const DBMaster &master = *m_document.getDBMaster();
    QList<int> modes;
    for (int table = 0; table < master.getSize(); ++table)
        modes.append(master.getInsertMode(table));
    return modes;
}

// What the new record refers to, such as the customer of an order, remains what it is.
void FormRecords::beginInsert()
{
    const QList<int> modes = insertModes();
    const FollowingRecords followers(&m_document);
    setInsertModes(int(SqlKind::Insert));
    for (const auto &page : m_document.getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            const int table = record.getAt(0)->getTableIndex();
            if (followers.isReferredTo(record) && !followers.isBlank(record))
                m_document.getDBMaster()->setInsertMode(modes.value(table), table);
        }
    }
}

// What the form shows. A further record that is blank was not saved.
void FormRecords::setStored()
{
    const FollowingRecords followers(&m_document);
    setInsertModes(int(SqlKind::Update));
    for (const auto &page : m_document.getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            if (followers.isBlank(record))
                record.getAt(0)->setInsertMode(int(SqlKind::Insert));
        }
    }
}

void FormRecords::setInsertModes(const QList<int> &modes)
{
    for (int table = 0; table < modes.size(); ++table)
        m_document.getDBMaster()->setInsertMode(modes[table], table);
}

int FormRecords::DBIO(bool isLoad, int operation, CAtom *messageAtom, CAtom *ownerAtom)
{
    const CScriptDoc::Stay stay(&m_document);
    // Whoever asks for the save, what is being typed belongs to the record.
    if (CAtom *edited = isLoad ? nullptr : m_document.selectedAtom(); edited && edited->asKeyboardField())
        edited->resignAtom(nullptr);
    if (!m_document.getDBMaster())
        return 1;
    if (operation == RecordOperation::Follow)
        return FollowingRecords(&m_document).follow(*messageAtom);
    const SpeedLog log("- [RUZ] 모델 설정 (DB처리객체)"); // "set up the form (database)"
    if (!isLoad)
        return save(operation, ownerAtom);
    const bool isByKey = messageAtom && messageAtom->isLoadField() && operation == RecordOperation::Load;
    if (isByKey && FollowingRecords(&m_document).isFurtherKey(*messageAtom))
        return loadFurther(*messageAtom);
    return load(operation, ownerAtom, isByKey ? messageAtom : nullptr);
}

// Loading

// Of a record that is not stored yet.
QList<CAtom *> FormRecords::newFields() const
{
    QList<CAtom *> fields;
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (isTextField(atom) && !atom->getScrollAtom() && atom->getInsertMode() == int(SqlKind::Insert))
                fields.append(atom);
        }
    }
    return fields;
}

FormRecords::NewValues FormRecords::newValues(const CAtom *key) const
{
    NewValues values;
    if (key->getInsertMode() != int(SqlKind::Insert))
        return values;
    values.key = key;
    for (const CAtom *atom : newFields())
        values.fields.insert(atom->getFieldIndex(),
                             m_document.getDBMaster()->getFieldValue(atom->getFieldIndex(), true));
    for (CAtom *list : *m_document.getOrderAtom()) {
        const RowScroll *rows = list->asRowScroll();
        for (int row = 0; rows && row < rows->builtContent(); ++row) {
            if (rows->getSaveFlag(row) != u'I') // new, with input
                continue;
            for (const CAtom *atom : rows->getScrollBindedAtom()) {
                const QString name = atom->getProperVar();
                if (isTextField(atom))
                    values.cells.append({list, row, name, rows->getData(row, name, false)});
            }
        }
    }
    return values;
}

// The user may enter the key last. When it names no record, what he has typed before belongs to the new one.
void FormRecords::keepNewValues(const NewValues &values)
{
    if (!values.key)
        return;
    DBMaster &master = *m_document.getDBMaster();
    for (CAtom *atom : newFields()) {
        const int field = atom->getFieldIndex();
        const QString text = values.fields.value(field);
        // What has a default shows that again, and formulas have worked with the key.
        const bool isOpen = atom->getOperate().isEmpty() || master.getFieldValue(field, false).isEmpty();
        if (isOpen && !text.isEmpty())
            master.setFieldValue(text, field);
        atom->refresh();
    }
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (atom->isBindPopup() && !atom->isScrollBinded())
                atom->loadEnding(); // shows again what belongs to such a value
        }
    }
    const bool isNew = values.key->getInsertMode() == int(SqlKind::Insert);
    for (const NewCell &cell : isNew ? values.cells : QList<NewCell>()) {
        cell.list->asRowScroll()->addScrollRow(cell.row);
        cell.list->asRowScroll()->setContentString(cell.text, cell.name, cell.row);
    }
}

// By the widgets without a column.
QMap<const CAtom *, QString> FormRecords::plainValues() const
{
    QMap<const CAtom *, QString> values;
    for (const auto &page : m_document.getViewList()) {
        for (const CAtom *atom : page->getAtomsWithEmbedded()) {
            if (isPlainInput(atom))
                values[atom] = atom->getContentString(false);
        }
    }
    return values;
}

void FormRecords::keepPlainValues(const QMap<const CAtom *, QString> &values)
{
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (values.contains(atom))
                atom->setContentString(values[atom], false);
        }
    }
}

// A new record has a number of its department, say. In another one that may be the number of a stored record.
void FormRecords::dropNumber(const CAtom &typedKey)
{
    for (const MultiList &keys : m_document.searchLoadFieldArray()) {
        for (CAtom *key : keys) {
            const FieldMaster *field = fieldOf(*key);
            if (keys.contains(&typedKey) && key != &typedKey && field && field->isOwnNumber())
                key->setContentString("", false);
        }
    }
}

int FormRecords::load(int operation, CAtom *ownerAtom, const CAtom *typedKey)
{
    const NewValues values = typedKey ? newValues(typedKey) : NewValues();
    const QList<int> modes = insertModes();
    int option = operation;
    m_bLacksNumber = false;
    const bool isNew = typedKey && typedKey->getInsertMode() == int(SqlKind::Insert);
    // The user corrects the key of a new record. The last one of the table, or that of today, is not what he asks for.
    const bool isEmptied = isNew && typedKey->getContentString(false).isEmpty() && !numbersItself(typedKey);
    if (isNew && !isEmptied)
        dropNumber(*typedKey);
    if (isEmptied || !prepareDBIOArray(true, ownerAtom, m_document.searchLoadFieldArray(), option)) {
        calculateAll();
        m_document.events().callSearchEndMessage(option, 1, -1);
        return 1;
    }
    const auto plain = isNew ? plainValues() : QMap<const CAtom *, QString>();
    int result = beginDBIO(true, option);
    if (isNew && typedKey->getInsertMode() == int(SqlKind::Insert)) // no record has the key
        keepPlainValues(plain);
    const bool isMove = operation == RecordOperation::Previous || operation == RecordOperation::Next;
    const bool isNotFound = isMove && result == 0;
    if (isNotFound)
        setInsertModes(modes);
    keepNewValues(values);
    // What was typed before the key of a stored record is not for those that follow it.
    const bool isOther = typedKey ? typedKey->getInsertMode() != int(SqlKind::Insert) : isMove;
    const int answer = isNotFound ? failed : FollowingRecords(&m_document).load(typedKey, isOther);
    if (option == RecordOperation::Load && answer != failed)
        result = answer;
    calculateAll();
    if (m_document.events().callSearchEndMessage(option, result, -1) >= 1 && isNotFound)
        showNotFound();
    return result;
}

// What has been changed in the first record stays.
int FormRecords::loadFurther(const CAtom &key)
{
    const int result = FollowingRecords(&m_document).follow(key);
    calculateAll();
    m_document.events().callSearchEndMessage(RecordOperation::Load, result, -1);
    return result;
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

// False: there is no record to load, or it is a new one.
bool FormRecords::prepareDBIOArray(bool isLoad, CAtom *ownerAtom, const LoadFields &loadFieldListArray, int &dbioOption)
{
    const bool isField = dynamic_cast<const Touch *>(ownerAtom);
    bool isReady = false;
    for (const MultiList &loadFields : loadFieldListArray) {
        if (isScrollList(loadFields) || (isField && !loadFields.contains(ownerAtom)))
            continue;
        isReady = (!isLoad || prepareDBIO(loadFields, dbioOption)) || isReady;
    }
    return isReady;
}

// Finds the number of the last record, or that of a new one, for a key that does so by itself. False: it is a new one.
bool FormRecords::prepareDBIO(const MultiList &loadFieldList, int &dbioOption)
{
    beginInsert();
    QList<CAtom *> keys;
    bool isNew = false;
    bool hasText = false;
    bool isUnnumbered = false;
    loadFieldList.forEach([&](CAtom *atom) {
        const CAtom::Stay stay(atom);
        const auto *attrib = atom->getAttrib<InputScndAttrib>();
        if (!attrib || atom->hasLeft())
            return;
        QString text = atom->getContentString(false);
        if (attrib->isAutoLoad() && text.isEmpty()) {
            text = attrib->isAutoInc() && m_bLacksNumber ? QString() : loadLastNumber(atom, keys);
            if (attrib->isAutoInc() && text.isNull()) {
                m_bLacksNumber = isUnnumbered = true;
                return;
            }
            if (attrib->isAutoInc()) {
                atom->setContentString(text, true);
                text = atom->getContentString(false);
                if (StringLib::isNumber(text)) {
                    text = nextNumber(*atom, *attrib, text);
                    isNew = true;
                }
            } else {
                dbioOption = RecordOperation::Load;
            }
            atom->setContentString(text, true);
            if (FieldMaster *field = attrib->isAutoInc() ? fieldOf(*atom) : nullptr)
                field->setOwnNumber();
        }
        keys.append(atom);
        hasText = hasText || !text.isEmpty();
    });
    if (isUnnumbered)
        return false;
    if (!isNew || !hasText)
        return true;
    loadFieldList.forEach([](CAtom *atom) { atom->onRunOperate(); });
    return false;
}

// A new record begins without number when its look-up fails: any other one may belong to a stored record.
bool FormRecords::findMissingNumber()
{
    if (!std::exchange(m_bLacksNumber, false))
        return true;
    const QList<int> modes = insertModes();
    for (const MultiList &loadFields : m_document.searchLoadFieldArray()) {
        int unused = RecordOperation::Load;
        if (!isScrollList(loadFields) && std::ranges::any_of(loadFields, lacksNumber))
            prepareDBIO(loadFields, unused);
    }
    setInsertModes(modes);
    return !m_bLacksNumber;
}

// Null: the server did not answer.
QString FormRecords::loadLastNumber(CAtom *atom, const QList<CAtom *> &whereAtomList)
{
    AppSetting *setting = m_document.appSetting();
    DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(atom->getDBIndex()) : nullptr;
    const QString field = atom->getDBInfo(DBInfo::Field);
    const QString table = atom->getDBInfo(DBInfo::Table);
    if (!source || field.isEmpty() || table.isEmpty())
        return "";

    QStringList conditions;
    for (const CAtom *key : whereAtomList) {
        if (key->getDBInfo(DBInfo::Field).isEmpty() || key->getContentString(false).isEmpty()) {
            conditions.clear();
            break;
        }
        conditions.append(key->getDBInfo(DBInfo::Field) + '=' + key->getDBInfo(DBInfo::Value));
    }
    const QString prefix = atom->getDBInfo(DBInfo::Prefix);
    if (!prefix.isEmpty())
        conditions.append(beginsWith(field, prefix, *source));
    QString sql = "SELECT MAX(" + field + ") FROM " + source->owner() + table;
    if (!conditions.isEmpty())
        sql += " WHERE " + conditions.join(" AND ");

    RequestInfo info = requestInfo(atom->getProperVar());
    info.eventName = CAtom::getEventString(RequestCause::Lookup);
    const QString number = DbHandler(setting).openScalar(sql, *source, info);
    const auto *attrib = atom->getAttrib<InputScndAttrib>();
    if (!attrib || !attrib->isAutoInc())
        return StringLib::nonString(number);
    return number.isEmpty() && !number.isNull() ? "0" : number;
}

// The answer of the last page counts. Without pages nothing is left to do.
int FormRecords::beginDBIO(bool isLoad, int operation)
{
    return isLoad ? loadPages(operation) : savePages(operation);
}

int FormRecords::loadPages(int operation)
{
    const bool isMove = operation == RecordOperation::Previous || operation == RecordOperation::Next;
    Page *first = m_document.getFirstView();
    for (const auto &page : m_document.getViewList()) {
        if (!isMove && !hasKey(*page)) // the others empty themselves
            emptyFields(*page, Page::SpareReferenced);
    }
    int result = 1;
    const std::vector<Page *> pages = inOrder(m_document);
    for (Page *page : pages) {
        const bool follows = page != pages.front() && hasKey(*pages.front());
        const int answer = page->loadRecord(follows ? RecordOperation::Load : operation, m_document.appSetting());
        const bool isMissing = isMove && answer == 0;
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

// Saving

int FormRecords::save(int operation, CAtom *ownerAtom)
{
    const LoadFields loadFields = m_document.searchLoadFieldArray();
    int option = operation;
    const bool hasOnlyGrids = loadFields.empty() && operation != RecordOperation::Delete &&
                              std::ranges::any_of(m_document.getViewList(), hasSavingGrid);
    if (!hasOnlyGrids && !prepareDBIOArray(false, ownerAtom, loadFields, option))
        return 1;
    const QList<int> modes = insertModes();
    Sources rolledBack;
    LocalTransaction files;
    int result = failed;
    if (operation == RecordOperation::Delete || findMissingNumber())
        result = isJSONServer() ? savePagesOnJson(operation, rolledBack) : savePagesOnXml(operation, rolledBack);
    if (!files.commit()) {
        result = failed;
        forgetSave(files, modes, rolledBack);
    }
    // After a deletion that failed, or the next save would delete the record. After a save they tell the script whether
    // the record was new.
    if (operation == RecordOperation::Delete ? result == failed : result != failed)
        setInsertModes(modes);
    for (int table = 0; table < modes.size() && result != failed; ++table) {
        if (TableMaster *fields = m_document.getDBMaster()->getTable(table))
            fields->setKnownKey();
    }
    tellSaveFinished(result != failed, rolledBack);
    m_bSavedSinceBegin = m_bSavedSinceBegin || result != failed;
    if (result != failed)
        endSave(operation, result, loadFields);
    else // what follows the button in the no-code processing asks for it
        m_document.PMVariable().setAt(PMVariableName::SaveResult, QStringLiteral("0"));
    return result;
}

// The files are as they were before, so the next save has all to do again.
void FormRecords::forgetSave(const LocalTransaction &files, const QList<int> &modes, Sources &rolledBack)
{
    AppSetting *setting = m_document.appSetting();
    DBMaster &master = *m_document.getDBMaster();
    const auto isLost = [&](const DataSourceInfo *source) { return source && files.hasLost(source->getDbFullPath()); };
    for (const auto &source : setting->getDataSourceInfoList()) {
        if (isLost(source.get()))
            rolledBack.append(source.get());
    }
    for (int table = 0; table < modes.size(); ++table) {
        if (!isLost(setting->getDataSourceInfoWithDBIndex(master.getDBIndex(table << 16))))
            continue;
        master.setInsertMode(modes[table], table);
        if (TableMaster *fields = master.getTable(table))
            fields->forgetStored();
    }
    tellNotice("Change not saved");
}

int FormRecords::savePages(int operation)
{
    const DBMaster &master = *m_document.getDBMaster();
    const int failures = master.failedLongFields();
    int result = 1;
    QList<int> savedTables;
    for (Page *page : inOrder(m_document)) {
        const int answer = hasKey(*page) ? page->saveOrDelete(operation, m_document.appSetting(), savedTables) : 1;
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
        if (!hasKey(*page) && page->saveOrDelete(operation, m_document.appSetting()) == failed)
            return failed;
    }
    return master.failedLongFields() == failures ? result : failed;
}

int FormRecords::savePagesOnJson(int operation, Sources &rolledBack)
{
    openTransXMgr();
    const bool isOwn = m_document.getTransXMgr(); // else whoever began it ends it
    const int result = beginDBIO(false, operation);
    if (result == failed)
        onAutoTransRollback();
    else if (onAutoTransCommit())
        return result;
    for (const auto &source : m_document.appSetting()->getDataSourceInfoList()) {
        if (isOwn && source && !source->isLocalDb())
            rolledBack.append(source.get());
    }
    return failed;
}

// One statement is all or nothing by itself.
int FormRecords::savePagesOnXml(int operation, Sources &rolledBack)
{
    AppSetting *setting = m_document.appSetting();
    LoadFields records;
    MultiList followers;
    for (const auto &page : m_document.getViewList()) {
        std::ranges::copy(page->searchLoadFieldArray(), std::back_inserter(records));
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (operation != RecordOperation::Delete && followsRecord(atom))
                followers.addTail(atom);
        }
    }
    if (!records.empty() && !followers.isEmpty())
        records.push_back(followers);
    const bool hasSeveral =
        records.size() > 1 || std::ranges::any_of(records, isScrollList) || m_document.getDBMaster()->hasLongFields();
    if (!setting || !m_document.canTrans() || !hasSeveral)
        return beginDBIO(false, operation);

    XmlTransaction transaction(setting, requestInfo());
    for (const MultiList &record : records) {
        for (const CAtom *key : record) {
            DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(key->getDBIndex());
            if (source && key->canSave() && !transaction.begin(*source))
                return failed;
        }
    }
    const int result = beginDBIO(false, operation);
    if (result != failed && transaction.commit())
        return result;
    for (const auto &source : setting->getDataSourceInfoList()) {
        if (source && transaction.holds(*source))
            rolledBack.append(source.get());
    }
    return failed;
}

void FormRecords::tellSaveFinished(bool isSaved, const Sources &rolledBack)
{
    AppSetting *setting = m_document.appSetting();
    for (const auto &page : m_document.getViewList()) {
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            const CAtom::Stay stay(atom);
            if (isSaved)
                atom->saveFinished(SaveOutcome::Saved);
            else if (setting && rolledBack.contains(setting->getDataSourceInfoWithDBIndex(atom->getDBIndex())))
                atom->saveFinished(SaveOutcome::RolledBack);
            else
                atom->saveFinished(SaveOutcome::Failed);
        });
    }
}

void FormRecords::endSave(int operation, int result, const LoadFields &loadFieldListArray)
{
    Page *page = m_document.getSelectedView();
    const int begun = m_nBegun;
    const int answer = m_document.events().doProcessSaveEndEvent(result);
    if (isJSONServer())
        onAutoTransCommit(); // what the handler has written
    if (operation == RecordOperation::SaveAndNumber) {
        for (const MultiList &loadFields : loadFieldListArray) {
            AtomList numbers;
            for (CAtom *atom : loadFields) {
                const auto *attrib = atom->getAttrib<InputScndAttrib>();
                if (attrib && attrib->isAutoInc() && !atom->getScrollAtom())
                    numbers.addTail(atom);
            }
            page->emptyAtomList(&numbers, Page::ClearLoadFields);
        }
        for (const auto &each : m_document.getViewList()) {
            each->getAtomsWithEmbedded().forEach([](CAtom *atom) {
                if (auto *owner = dynamic_cast<RecordFileOwner *>(atom))
                    owner->beginNextRecord();
            });
        }
    } else if (operation != RecordOperation::SaveAndKeep) {
        page->emptyAtomList(nullptr, Page::ClearLoadFields);
        for (const auto &other : m_document.getViewList()) {
            if (other.get() != page)
                emptyFields(*other, Page::ClearLoadFields);
        }
    }
    if (answer < 0)
        return;
    if (operation == RecordOperation::SaveAndKeep) {
        if (begun == m_nBegun) // else the handler has emptied the form
            setStored();
        return;
    }
    const int numbered = startNewRecord(loadFieldListArray);
    if (operation == RecordOperation::SaveAndNumber)
        keepOtherRecords();
    for (int i = numbered; i > 0; --i)
        m_document.events().callSearchEndMessage(operation, result, -1);
}

// They still show, and the database has them.
void FormRecords::keepOtherRecords()
{
    const FollowingRecords followers(&m_document);
    for (const auto &page : m_document.getViewList()) {
        for (const MultiList &record : page->searchLoadFieldArray()) {
            if (followers.staysWithNextNumber(record) && !followers.isBlank(record))
                m_document.getDBMaster()->setInsertMode(int(SqlKind::Update), record.getAt(0)->getTableIndex());
        }
    }
}

void FormRecords::startNewRecord()
{
    ++m_nBegun;
    if (m_document.getDBMaster())
        startNewRecord(m_document.searchLoadFieldArray());
}

// Answers how many keys got a number.
int FormRecords::startNewRecord(const LoadFields &loadFieldListArray)
{
    int numbered = 0;
    m_bLacksNumber = false;
    takeHandedOver();
    beginInsert();
    for (const MultiList &loadFields : loadFieldListArray) {
        if (!std::ranges::any_of(loadFields, numbersItself))
            continue;
        int unused = RecordOperation::Load;
        prepareDBIO(loadFields, unused);
        ++numbered;
    }
    calculateAll(); // some read what the new record begins with: the present date, or a value of the opener
    return numbered;
}

void FormRecords::handOver(const CAtom &atom, const QString &text)
{
    if (!atom.getScrollAtom() && !atom.getProperVar().isEmpty())
        m_handedOver[atom.getProperVar()] = text;
}

// What the user cannot enter, such as the hidden number of the order to which a line belongs, holds for all records. Not
// so the key of the record itself.
void FormRecords::takeHandedOver()
{
    const auto isKept = [this](const CAtom *atom) {
        const Attrib *attrib = atom->getAttrib();
        const auto *field = atom->getAttrib<InputScndAttrib>();
        return attrib && (attrib->isHidden() || attrib->isReadOnly() || attrib->isDisabled()) &&
               !(field && field->isAutoInc()) && m_handedOver.contains(atom->getProperVar());
    };
    const LoadFields records = m_document.searchLoadFieldArray();
    for (const auto &[name, text] : QMap(m_handedOver).asKeyValueRange()) {
        CAtom *atom = m_document.getAtomFromName(name);
        const auto isKey = [&](const MultiList &keys) {
            return keys.contains(atom) && std::ranges::all_of(keys, isKept);
        };
        if (!atom || !isKept(atom) || !atom->getContentString(false).isEmpty() || std::ranges::any_of(records, isKey))
            continue;
        const CAtom::Stay stay(atom);
        atom->setContentString(text, true);
        atom->refresh();
        atom->onRunOperate();
    }
}

// Formulas

void FormRecords::calculateAll()
{
    const OperateList &formulas = *m_document.getOperateList();
    const QStringList names = formulas.getKeys();
    QSet<const CAtom *> done;
    for (const QString &name : names) {
        if (const MultiList *atoms = formulas.getList(name))
            MultiList(*atoms).forEach([&](CAtom *atom) { calculate(*atom, done); });
    }
}

// A total may stand above the sums that it adds: they come first. Formulas that read each other end there.
void FormRecords::calculate(CAtom &atom, QSet<const CAtom *> &done)
{
    if (done.contains(&atom))
        return;
    done.insert(&atom);
    const CAtom::Stay stay(&atom);
    for (const QString &name : OperateList::namesReadBy(atom)) {
        if (CAtom *source = m_document.getAtomFromName(name))
            calculate(*source, done);
    }
    const AtomMap *names = m_document.getProperVarMap();
    CAtom *list = atom.getAtomtoPatchOccur();
    RowScroll *scroll = list ? list->asRowScroll() : nullptr;
    if (scroll)
        scroll->findAtom(atom.getProperVar(), 1);
    constexpr int firstTable = 65536; // fields below are variables of the form alone
    const int field = atom.getFieldIndex();
    const bool isInDatabase =
        field != CAtom::Unbound && field >= firstTable && atom.canSave() && !atom.getContentString(true).isEmpty();
    if (atom.hasLeft() || (isInDatabase && atom.isLoadField()))
        return;
    if (!atom.getAttrib() || atom.getOperate().isEmpty() || atom.getAttrib()->getOperateObArray().isEmpty())
        return;
    if (scroll) {
        scroll->content_RunOperate(&atom, *names, "", isInDatabase);
        return;
    }
    if (atom.isDBIO() && !atom.getContentString(false).isEmpty())
        return FormulaRun::keepUnseenPart(atom);
    FormulaRun::workOut(atom);
    if (atom.isDBIO() && !atom.getContentString(false).isEmpty())
        FollowingRecords(&m_document).follow(atom);
}

// The form's queries

ScriptResult FormRecords::raw_UserDefineSql(int propertyId, const CVarArrayX &args, VariantX &value)
{
    enum Member { Run = 225, Modify = 274, Text = 275, RunAndCommit = 763 };
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    value = failed;
    const auto plain = [](const QString &name) { return QString(name).remove(u' ').toUpper(); };
    const QString name = plain(args[1].toStringX());
    VxLog::info("sqlName : " + name);
    DBMaster *master = m_document.getDBMaster();
    if (!master || name.isEmpty())
        return ScriptResult::Done;
    const auto &queries = master->getAtSqlKindManager(SqlKind::List);
    const auto found =
        std::ranges::find_if(queries, [&](const auto &query) { return query && plain(query->getText()) == name; });
    if (found == queries.end()) {
        VxLog::info(QStringLiteral("질의문 [%1]이 존재하지 않습니다.").arg(name)); // "there is no such query"
        return ScriptResult::Done;
    }

    const std::shared_ptr<DocQueryMgr> query = *found;
    switch (propertyId) {
    case Run:
    case RunAndCommit:
        if (isJSONServer())
            QueryTransControl(*query);
        if (executeQuery(*query, args, value) != failed && propertyId == RunAndCommit && isJSONServer() &&
            !onAutoTransCommit())
            value = failed;
        break;
    case Modify: {
        constexpr int wholeText = 1341, firstPart = 1103;
        const int part = args.argCount() < 2            ? 0
                         : args[2].toInt() == wholeText ? int(DocQueryMgr::Whole)
                                                        : args[2].toInt() - firstPart;
        value = int(master->modifyUserQuery(query->SQLIndex(), part, args[3].toInt() != 0, args[4].toStringX()));
        break;
    }
    case Text: {
        const AppSetting *setting = m_document.appSetting();
        const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(query->getDBIndex()) : nullptr;
        value = query->toQuery(master, DocQueryMgr::PresentRecord, source ? source->getDbKind() : 0);
        break;
    }
    }
    return ScriptResult::Done;
}

// Arguments: the query's name, the variable for its rows, how they are wanted, and whether no row empties the widgets.
int FormRecords::executeQuery(DocQueryMgr &query, const CVarArrayX &args, VariantX &value)
{
    const int count = args.argCount();
    if (count < 1)
        return failed;
    constexpr int text = 0, table = 2;
    const int mode = args[3].toInt();
    auto *output = count >= 2 ? args.output(2) : nullptr;
    if (output) {
        output->clear();
        if (count == 2 || mode != text)
            output->makeVarArray();
        else
            output->setValueWithString("");
        output->setOutputParam(true);
    }

    DBMaster &master = *m_document.getDBMaster();
    std::shared_ptr<VxDataTable> rows;
    int result;
    {
        const SpeedLog log("- [질의실행] DB 검색"); // "query: search"
        result = master.runUserQuery(query.SQLIndex(), count >= 2, rows, m_document.appSetting());
    }
    value = result;
    const int sqlMode = query.nSqlMode();
    if (sqlMode == DocQueryMgr::Select || sqlMode == DocQueryMgr::Procedure || sqlMode == DocQueryMgr::FreeText) {
        if (!rows)
            rows = std::make_shared<VxDataTable>();
        if (result != failed) {
            const SpeedLog log("- [질의실행] 아톰 데이터 출력"); // "query: show the data"
            master.fillQueryDataAtAtom(*rows, query, count == 4 && args[4].toBool());
        }
        if (output && rows->getRowCount() > 0 && (count == 2 || mode >= table || mode < 0)) {
            const auto server = std::make_shared<CDataTableServer>(rows.get(), m_document.isEblSource());
            output->setValueWithCObjectX(server);
            output->setOutputParam(true);
            m_document.addQueryResult(query.SQLIndex(), server);
        }
    }
    query.initModifyQuery();
    return result;
}

ScriptResult FormRecords::raw_StructDataQuery(int, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    value = failed;
    const QString name = StringLib::trimAll(args[1].toStringX().toUpper());
    StructDataService service(m_document.getDBMaster());
    const VariantX result = service.execute(m_document.getStructDataManager(), name);
    if (result.type() != VariantX::Empty)
        value = result;
    if (service.getRetainedService())
        m_retainedStructServices[name] = service.getRetainedService();
    return ScriptResult::Done;
}

void FormRecords::releaseRetainedStructServices()
{
    m_retainedStructServices.clear();
}

// Transactions

// A script may have ended the last one, or given the form that of another form.
void FormRecords::openTransXMgr()
{
    DBMaster &master = *m_document.getDBMaster();
    const bool isOpen = master.getTransXMgr() && master.getTransXMgr()->isOpen();
    if (m_document.canTrans() && !isOpen)
        m_document.setTransXMgr(master.openTransXMgr());
}

// What only reads needs no transaction.
void FormRecords::QueryTransControl(const DocQueryMgr &query)
{
    if (query.nSqlMode() == DocQueryMgr::Select || query.nSqlMode() == DocQueryMgr::FreeText)
        return;
    openTransXMgr();
    CTransXMgr *manager = m_document.getTransXMgr();
    if (manager && !LocalTransaction::current()) // one that the script has begun holds this query, too
        manager->files().begin();
}

bool FormRecords::onAutoTransCommit()
{
    CTransXMgr *manager = m_document.getTransXMgr();
    if (!m_document.canTrans() || !manager)
        return true;
    const bool isSaved = manager->files().commit() && (!manager->commitTrans() || transactionEx());
    if (!isSaved) {
        manager->startTrans(); // the server may still hold it open
        onAutoTransRollback();
        return false;
    }
    m_document.getDBMaster()->closeTranXMgr();
    return true;
}

void FormRecords::onAutoTransRollback()
{
    CTransXMgr *manager = m_document.getTransXMgr();
    if (!m_document.canTrans() || !manager)
        return;
    if (manager->rollBackTrans())
        transactionEx();
    m_document.getDBMaster()->closeTranXMgr();
}

bool FormRecords::transactionEx()
{
    AppSetting *setting = m_document.appSetting();
    const CTransXMgr *manager = m_document.getTransXMgr();
    if (!setting || !manager)
        return false;
    const QString key = manager->getTransactionModulKey();
    for (const auto &source : setting->getDataSourceInfoList()) {
        if (source && (source->getModuleKey() == key || source->getModuleKeyRaw() == key))
            return DbHandler(setting).executeTransactionService(manager->getTransactionStatusString(), *source,
                                                                requestInfo());
    }
    return false;
}

void FormRecords::closeDBCursor()
{
    AppSetting *setting = m_document.appSetting();
    if (DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(1) : nullptr)
        DbHandler(setting).closeCursor(*source, requestInfo());
}

void FormRecords::scriptHasBegun()
{
    m_bSavedSinceBegin = false;
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (auto *rows = dynamic_cast<RowSaves *>(atom))
                rows->keepSaves();
        }
    }
}

void FormRecords::scriptHasRolledBack(const DataSourceInfo *server)
{
    const AppSetting *setting = m_document.appSetting();
    DBMaster *master = m_document.getDBMaster();
    if (!m_bSavedSinceBegin || !setting || !master)
        return;
    const auto isUndone = [&](int dbIndex) {
        const DataSourceInfo *source = setting->getDataSourceInfoWithDBIndex(dbIndex);
        return source && (server ? source->getModuleKey() == server->getModuleKey() : source->isLocalDb());
    };
    for (TableMaster *table : master->all<TableMaster>()) {
        if (isUndone(table->getDBIndex()))
            table->forgetRecord();
    }
    for (const auto &page : m_document.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            if (auto *rows = dynamic_cast<RowSaves *>(atom); rows && isUndone(atom->getDBIndex()))
                rows->undoSaves();
        }
    }
}
