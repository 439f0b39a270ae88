#include "engine/widget/bases/Touch.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/values/CVarArrayX.h"

namespace {

// What scripts call the insert modes, in the order of `SqlKind`: insert, update, delete.
const QList<int> insertModes = {1134, 1136, 1152};

RequestInfo requestInfo(VudirERer &document, bool isWrite)
{
    const FrameAttrib *frame = document.getFrameAttrib();
    const QString title = isWrite && frame ? frame->title() : QStringLiteral("modelTitle");
    RequestInfo info(document.modelUID(), title, QStringLiteral("atomVar"));
    if (isWrite && document.getDBMaster())
        info.pTransXMgr = document.getDBMaster()->getTransXMgr(); // what belongs to a record is saved with it
    return info;
}

// The database may have numbered a record whose key was empty: the condition then finds none.
bool needsRow(const Touch &atom, bool hasValue)
{
    return hasValue && !atom.getScrollAtom();
}

// A server that has numbered such a record doesn't say that the condition finds none. A part of the key that is a text
// may be empty in a stored record.
bool hasEmptyKey(const Touch &atom)
{
    const TableMaster *table = atom.getDBMaster()->getTable(atom.getTableIndex());
    if (!table) // the widget itself names table and column
        return false;
    std::vector<FieldMaster *> keys = table->all<FieldMaster>();
    std::erase_if(keys, [](const FieldMaster *field) { return !field->isLoadField(); });
    const auto isEmpty = [](const FieldMaster *key) { return key->getFieldValue().isEmpty(); };
    const auto lacksNumber = [&](const FieldMaster *key) { return isEmpty(key) && !key->isCharType(); };
    return !keys.empty() && (std::ranges::all_of(keys, isEmpty) || std::ranges::any_of(keys, lacksNumber));
}

QString withOwner(const QString &table, const DataSourceInfo &source)
{
    return table.contains(source.owner()) ? table : source.owner() + table;
}

} // namespace

// The value

QString Touch::getContentString(bool includePrefix) const
{
    if (const RowScroll *scroll = getRowScroll()) {
        const int column = getScrollIndex() == 0 ? scroll->findColumn(getProperVar()) + 1 : getScrollIndex();
        return scroll->getDataAtColumn(rowIndex(), column, includePrefix);
    }
    return isBound() ? getDBMaster()->getFieldValue(getFieldIndex(), includePrefix) : getDisplayData();
}

void Touch::setContentString(const QString &text, bool changeFlag)
{
    if (RowScroll *scroll = getRowScroll())
        scroll->setData(text, qMax(rowIndex(), 0), getScrollIndex(), changeFlag);
    else if (isBound())
        getDBMaster()->setFieldValue(text, getFieldIndex());
    else
        setDisplayData(text);
}

bool Touch::clearContent(bool isLoadFieldEmpty, bool isNotClearValue)
{
    if ((isNotClearValue && !isDBIO()) || notClearField())
        return true;
    bool isCleared = true;
    if (isBound())
        isCleared = getDBMaster()->clearFieldValue(isLoadFieldEmpty, getFieldIndex());
    else
        setDisplayData("");
    refresh();
    return isCleared;
}

void Touch::setReturnValue(const QString &text, VariantX &value) const
{
    setTypedValue(text, value);
}

// The record

bool Touch::isLoadField() const
{
    const Attrib *attrib = getAttrib();
    return attrib && attrib->isLoadField();
}

bool Touch::canSave() const
{
    const auto *attrib = getAttrib<InputScndAttrib>();
    return attrib && attrib->isSaveField();
}

int Touch::onLoadAllField()
{
    return getSqlIndex() == -1 ? 0 : onDBIO(true, RecordOperation::Load);
}

int Touch::loadRecord(int operation)
{
    if (!getDBMaster())
        return -1;
    return getDBMaster()->loadData(getDBMaster()->getDBIndex(getFieldIndex()), getSqlIndex(), operation);
}

int Touch::saveOrDelete(SqlKind kind, int tableIndex)
{
    return getDBMaster() && getDBMaster()->saveOrDelete(kind, tableIndex) ? 1 : -1;
}

bool Touch::saveEnding(int result)
{
    const auto *attrib = getAttrib<InputScndAttrib>();
    const bool isLongText = getDBMaster() && attrib && attrib->getType() == InputScndAttrib::Text;
    if (!isLongText || result == NoRecord::Failed || result == NoRecord::Deleted)
        return true;
    const RowScroll *rows = getRowScroll();
    const QString flag = rows ? rows->getSaveFlag(rowIndex()) : "";
    // A new record may have begun with the text of another one.
    const bool isCopied = !getDBMaster()->loadedText(getFieldIndex()).isNull() &&
                          !getDBMaster()->getTable(getTableIndex())->hasLoadedKey();
    const bool isUnchanged =
        rows ? flag != u'C' && flag != u'I' : !isCopied && getDBMaster()->isUntouched(getFieldIndex());
    return isUnchanged || saveTextData(getContentString(true));
}

// Long texts and bytes

Touch::LongField Touch::longField() const
{
    const Attrib *attrib = getAttrib<InputScndAttrib>();
    const AppSetting *setting = appSetting();
    if (!getDBMaster() || !attrib || !setting)
        return {};
    const QString table = getDBInfo(DBInfo::Table);
    const QString field = getDBInfo(DBInfo::Field);
    if (table.isEmpty() || field.isEmpty())
        return {};
    return {table, field, setting->getDataSourceInfoWithDBIndex(attrib->getDBIndex())};
}

QString Touch::loadTextData() const
{
    const auto *attrib = getAttrib<InputScndAttrib>();
    const LongField place = longField();
    if (!place.source || attrib->getType() != InputScndAttrib::Text)
        return {};
    const QString where = getExternalWhere(place.table);
    if (where.isEmpty())
        return {};
    const QString sql =
        QStringLiteral("SELECT %1 FROM %2 WHERE %3").arg(place.field, place.source->owner() + place.table, where);
    return DbHandler(appSetting()).openScalar(sql, *place.source, requestInfo(*m_objDoc, false));
}

bool Touch::saveTextData(const QString &text)
{
    const LongField place = longField();
    const QString where = place.source ? getExternalWhere(place.table) : QString();
    if (where.isEmpty())
        return true;
    const QString sql = QStringLiteral("UPDATE %1 SET %2='%3' WHERE %4")
                            .arg(place.source->owner() + place.table, place.field, sqlText(text, place.source), where);
    RequestInfo info = requestInfo(*m_objDoc, true);
    info.needsRow = needsRow(*this, !text.isEmpty());
    const QString key = DbHandler(appSetting()).executeKey(sql, *place.source, info);
    if (key == DbService::Failed || (place.source->isLocalDb() && info.needsRow && key == DbService::NoRow)) {
        tellNotSaved(*place.source);
        return false;
    }
    return true;
}

QString Touch::longDataQuery(LongField &place, bool isRow) const
{
    place = longField();
    QString groupBy;
    QString orderBy;
    if (place.source && isRow && getScrollAtom()) { // else the key picks the record in the field's own table
        auto *atom = const_cast<Touch *>(this);
        place.table = getDBMaster()->getScrollTableStatement(atom);
        groupBy = getDBMaster()->getScrollGroupByStatement(atom);
        orderBy = getDBMaster()->getScrollOrderByStatement(atom);
    }
    if (!place.source || place.table.isEmpty())
        return "";
    QString where = isRow ? getExternalWhereForScroll() : getExternalWhere(place.table);
    if (where.isEmpty())
        return "";
    if (!groupBy.isEmpty() && findKeyword(where, u"GROUP BY", place.source) < 0)
        where += " GROUP BY " + groupBy;
    if (!orderBy.isEmpty() && findKeyword(where, u"ORDER BY", place.source) < 0)
        where += " ORDER BY " + orderBy;
    return QStringLiteral("SELECT %1 FROM %2 WHERE %3").arg(place.field, withOwner(place.table, *place.source), where);
}

QByteArray Touch::loadLongData() const
{
    LongField place;
    const CAtom *scroll = getScrollAtom();
    const QString sql = longDataQuery(place, isA(scroll, AtomKind::ExtensionScroll));
    if (sql.isEmpty())
        return {};
    return DbHandler(appSetting()).openBlob(sql, *place.source, requestInfo(*m_objDoc, false));
}

QString Touch::getLongDataString() const
{
    LongField place;
    const QString sql = longDataQuery(place, true);
    if (sql.isEmpty())
        return "";
    return DbHandler(appSetting()).getOpenBlob(sql, *place.source, requestInfo(*m_objDoc, false));
}

bool Touch::saveLongData(const QByteArray &data)
{
    const LongField place = longField();
    const QString where = place.source ? getExternalWhere(place.table) : QString();
    if (where.isEmpty()) // the statement would go to every record
        return true;
    RequestInfo info = requestInfo(*m_objDoc, true);
    info.needsRow = needsRow(*this, !data.isEmpty());
    if (info.needsRow && hasEmptyKey(*this)) {
        tellNotice("Change not saved");
        return false;
    }
    const bool isSaved =
        DbHandler(appSetting())
            .executeBlob(data, QStringLiteral("InputImageAtom"), getProperVar(), getAttrib()->getDBIndex(),
                         place.source->owner() + place.table, place.field, where, *place.source, info);
    if (!isSaved)
        tellNotSaved(*place.source);
    return isSaved;
}

// Scripts

ScriptResult Touch::get_FieldProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<InputScndAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::DataSource:
        value.setValueWithInt(attrib->getDBIndex());
        return ScriptResult::Done;
    case MemberId::Table:
        value.setValueWithString(attrib->getTableName(false));
        return ScriptResult::Done;
    case MemberId::Field:
        value.setValueWithString(attrib->getFieldName());
        return ScriptResult::Done;
    case MemberId::FieldType:
        value.setValueWithString(getFieldType(attrib->getFieldType()));
        return ScriptResult::Done;
    case MemberId::FieldLength:
        value.setValueWithInt(attrib->getFieldLen());
        return ScriptResult::Done;
    case MemberId::NeedsValue:
        value.setValueWithBool(attrib->isSureInput());
        return ScriptResult::Done;
    case MemberId::NeedsValueInRows:
        value.setValueWithBool(attrib->isSureInputScroll());
        return ScriptResult::Done;
    case MemberId::InsertMode:
        if (const TableMaster *table = getDBMaster() ? getDBMaster()->getTable(getTableIndex()) : nullptr) {
            if (const int mode = insertModes.value(int(table->record().modeForScripts())))
                value.setValueWithInt(mode);
        }
        return ScriptResult::Done;
    case MemberId::FindsLastNumber:
        value.setValueWithBool(attrib->isAutoLoad());
        return ScriptResult::Done;
    }
    return ScriptResult::NotServed;
}

ScriptResult Touch::set_FieldProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<InputScndAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::FieldLength:
        attrib->setFieldLen(value.toInt());
        break;
    case MemberId::NeedsValue:
        attrib->setIsSureInput(value.toBool());
        break;
    case MemberId::NeedsValueInRows:
        attrib->setIsSureInputScroll(value.toBool());
        break;
    case MemberId::InsertMode:
        if (const qsizetype mode = insertModes.indexOf(value.toInt()); mode >= 0)
            setInsertMode(SqlKind(mode));
        break;
    case MemberId::FindsLastNumber:
        attrib->setAutoLoad(value.toBool());
        break;
    }
    return ScriptResult::Done; // what cannot be set is ignored
}

ScriptResult Touch::raw_ExecOperate(const CVarArrayX &, VariantX &)
{
    onRunOperate();
    return ScriptResult::Done;
}

// Arguments: save, delete or else load; and which record to load.
ScriptResult Touch::raw_ExecDB(const CVarArrayX &args, VariantX &value)
{
    enum Command { Save = 1134, Previous = 1154, DeleteOrNext = 1155 };
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    int result;
    if (args[1].toInt() == Save)
        result = onDBIO(false, RecordOperation::Save, this);
    else if (args[1].toInt() == DeleteOrNext)
        result = onDBIO(false, RecordOperation::Delete, this);
    else if (args[2].toInt() == Previous)
        result = onDBIO(true, RecordOperation::Previous, this);
    else if (args[2].toInt() == DeleteOrNext)
        result = onDBIO(true, RecordOperation::Next, this);
    else
        result = onDBIO(true, RecordOperation::Load, this);
    value.setValueWithInt(result);
    return ScriptResult::Done;
}
