// How a form saves a record in a file of this device. No server looks after that file: since the record was loaded,
// other forms may have changed it, deleted it, or taken its key.

#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/page/OperateList.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

namespace {

int fieldIndexOf(int tableIndex, int field)
{
    return tableIndex << 16 | field;
}

} // namespace

// What is as the file had it

void DBMaster::setStored(const QList<int> &fieldIndexes)
{
    QMap<int, QList<int>> fields; // by table
    for (int fieldIndex : fieldIndexes)
        fields[getTableIndex(fieldIndex)].append(getFieldIndex(fieldIndex));
    for (const auto &[tableIndex, list] : fields.asKeyValueRange()) {
        TableMaster *table = getTable(tableIndex);
        if (table && getDBKind(fieldIndexOf(tableIndex, 0)) == DataSourceInfo::Sqlite)
            table->setStored(list);
    }
}

bool DBMaster::isAsStored(int fieldIndex) const
{
    const TableMaster *table = getTable(getTableIndex(fieldIndex));
    return table && table->fieldsAsStored().contains(getFieldIndex(fieldIndex));
}

// Of the table's widgets outside lists, those whose value the form has not changed.
QList<CAtom *> DBMaster::atomsAsStored(int tableIndex) const
{
    QList<CAtom *> atoms;
    for (int field : getTable(tableIndex)->fieldsAsStored())
        atoms += atomsOfField(fieldIndexOf(tableIndex, field));
    atoms.removeIf([](const CAtom *atom) { return atom->getScrollAtom(); });
    return atoms;
}

// Long texts follow in statements of their own.
void DBMaster::setWritten(int tableIndex, const DocQueryMgr &query)
{
    TableMaster &table = *getTable(tableIndex);
    QList<int> fields;
    for (int fieldIndex : query.getFieldIndexList()) {
        const FieldMaster *field = table.getField(getFieldIndex(fieldIndex));
        if (getTableIndex(fieldIndex) == tableIndex && field && !field->isLongField())
            fields.append(getFieldIndex(fieldIndex));
    }
    table.setStored(fields);
}

// Saving

bool DBMaster::saveHere(int tableIndex, DocQueryMgr &query, DataSourceInfo &source, AppSetting *appSetting)
{
    switch (SqlKind(getInsertMode(tableIndex))) {
    case SqlKind::Insert:
        return insertHere(tableIndex, query, source, appSetting);
    case SqlKind::Update:
        return updateHere(tableIndex, query, source, appSetting);
    default:
        getTable(tableIndex)->forgetStored();
        return write(query, source, appSetting, requestInfo(), {}) != DbService::Failed;
    }
}

// Raises the key as a server does, until no other record has it. A number that is no load field is no part of the key.
bool DBMaster::insertHere(int tableIndex, DocQueryMgr &query, DataSourceInfo &source, AppSetting *appSetting)
{
    constexpr int mostTries = 1000;
    TableMaster &table = *getTable(tableIndex);
    table.forgetStored();
    const auto insert = [&] {
        if (write(query, source, appSetting, requestInfo(), {}) == DbService::Failed)
            return false;
        setWritten(tableIndex, query);
        table.setInsertMode(int(SqlKind::Update)); // it stays, even if another table of the form refuses its part
        return true;
    };
    CAtom *key = getPrefixofAtom(query);
    if (!key || !key->isLoadField() || !StringLib::isNumber(key->getContentString(false)))
        return insert();
    const CAtom::Stay stay(key);
    for (int i = 0; i < mostTries; ++i) {
        if (countHere(table, source, appSetting) <= 0) {
            if (insert())
                return true;
            if (countHere(table, source, appSetting) <= 0)
                return false;
        }
        const QString number = key->getContentString(false);
        const QString next = QString::number(number.toLongLong() + 1).rightJustified(number.size(), u'0');
        // A field of characters takes its prefix off, and would find it in a number that begins alike.
        const bool isChar = key->getAttrib<InputScndAttrib>()->getType() == InputScndAttrib::Char;
        key->setContentString(isChar ? getPrefix(key->getFieldIndex()) + next : next, true);
        if (key->hasLeft() || key->getContentString(false) != next)
            return false;
        key->onRunOperate();
    }
    return false;
}

// Writes what the form has changed, and leaves the other columns to whoever wrote them last.
bool DBMaster::updateHere(int tableIndex, DocQueryMgr &query, DataSourceInfo &source, AppSetting *appSetting)
{
    reloadOperands(tableIndex, source, appSetting);
    QueryRow record;
    for (const CAtom *atom : atomsAsStored(tableIndex)) {
        const FieldMaster &field = *getTable(tableIndex)->getField(getFieldIndex(atom->getFieldIndex()));
        record.keptColumns.append({field.getFieldName(), field.isLongField() ? QString() : '#' + atom->getProperVar()});
    }
    RequestInfo info = requestInfo();
    info.needsRow = true;
    const QString result = write(query, source, appSetting, info, record);
    if (result == DbService::Failed)
        return false;
    if (result != DbService::NoRow) {
        setWritten(tableIndex, query);
        return true;
    }
    // A record that was deleted comes back as the user sees it. One that is there has failed the statement's condition.
    DocQueryMgr *insert = getSqlManager(SqlKind::Insert, tableIndex);
    return insert && countHere(*getTable(tableIndex), source, appSetting) == 0 &&
           insertHere(tableIndex, *insert, source, appSetting);
}

// What a formula gives must suit the columns beside it, so it is worked out with what others have saved in them.
void DBMaster::reloadOperands(int tableIndex, DataSourceInfo &source, AppSetting *appSetting)
{
    const OperateList *formulas = m_information ? m_information->getOperateList() : nullptr;
    MultiList operands;
    DocQueryMgr *load = nullptr;
    for (CAtom *atom : atomsAsStored(tableIndex)) {
        if (atom->isLoadField())
            load = getSqlManager(SqlKind::Load, atom->getSqlIndex());
        else if (formulas && formulas->getList(atom->getProperVar()))
            operands.addTail(atom);
    }
    if (!load || operands.isEmpty())
        return;
    const QString sql = load->toQuery(this, DocQueryMgr::PresentRecord, source.getDbKind());
    const QStringList row = DbHandler(appSetting).openRow(sql, source, requestInfo()).value_or(QStringList());
    MultiList changed;
    for (CAtom *atom : operands) {
        const int field = atom->getFieldIndex();
        const qsizetype column = load->getFieldIndexList().indexOf(field);
        if (column < 0 || column >= row.size() || !load->readsAsStored(*this, column))
            continue;
        setFieldValue(row[column], field);
        if (!isAsStored(field))
            changed.addTail(atom);
        setStored({field});
    }
    changed.forEach([](CAtom *atom) {
        const CAtom::Stay stay(atom);
        atom->refresh();
        atom->loadEnding();
        if (!atom->hasLeft())
            atom->onRunOperate();
    });
}

// The records that have the form's key; -1: the table has no key.
int DBMaster::countHere(const TableMaster &table, DataSourceInfo &source, AppSetting *appSetting) const
{
    const QString key = table.getKeyFilter(source.getDbKind());
    if (key.isEmpty())
        return -1;
    const QString sql = QStringLiteral("SELECT COUNT(*) FROM ") + table.getTableName() + " WHERE " + key;
    return Kiss::toInt32(DbHandler(appSetting).openScalar(sql, source, requestInfo()), -1);
}
