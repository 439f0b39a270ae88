// What scripts may change in a grid. They read it like any list.

#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/list/base/ListScript.h"
#include "widgets/list/grid/DBGridEx.h"

namespace {

constexpr int Ignored = 490;

int alignTypeOf(int code)
{
    const bool isKnown = code >= ListConstant::AlignLeft && code <= ListConstant::AlignLeft + 2;
    return isKnown ? code - ListConstant::AlignLeft : 0;
}

} // namespace

const ScriptMember<DBGridEx> DBGridEx::s_gridMembers[] = {
    // short number, id, read, write
    {0, MemberId::Value, nullptr, &DBGridEx::set_Value},
    {1, MemberId::DataSource, nullptr, &DBGridEx::set_ItemProperty},
    {2, MemberId::Table, nullptr, &DBGridEx::set_ItemProperty},
    {3, MemberId::Field, nullptr, &DBGridEx::set_ItemProperty},
    {4, MemberId::FieldType, nullptr, &DBGridEx::set_ItemProperty},
    {5, MemberId::ColumnLabel, nullptr, &DBGridEx::set_ItemProperty},
    {6, ListMember::ColumnAlignment, nullptr, &DBGridEx::set_ItemProperty},
    {7, Ignored, nullptr, &DBGridEx::set_ItemProperty},
};

const ScriptAction<DBGridEx> DBGridEx::s_gridActions[] = {
    {39, MemberId::ClearRows, &DBGridEx::raw_Clear},
    {54, MemberId::Clear, &DBGridEx::raw_Clear},
};

ScriptResult DBGridEx::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_gridMembers, id, args, value);
}

ScriptResult DBGridEx::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_gridActions, id, args, value);
}

// A cell's row number counts the rows of the header too; the number of a whole row does not.
ScriptResult DBGridEx::set_Value(int, const CVarArrayX &args, const VariantX &value)
{
    if (!takesScriptRows())
        return ScriptResult::Done;
    const TableEdits::Place place = placeOf(args);
    const int headerRows = m_headMergePosition.rowCount();
    editTable();
    if (place.isCell() && place.row < headerRows) {
        m_headMergePosition.setHeaderValue(value.toStringX(), place.row, place.column);
        refreshHeaderColumn();
        return ScriptResult::Done;
    }
    endEdit();
    if (place.isCell())
        writeCell(place.row - headerRows, place.column, value.toStringX());
    else if (const std::optional<QStringList> cells = TableEdits::cellsOf(value); cells && place.isRow())
        writeRow(place.row, *cells);
    else if (place.isColumn())
        writeColumn(place.column, value.toArray());
    else if (place.isAll())
        replaceRows(TableEdits::rowsOf(value));
    showRows();
    return ScriptResult::Done;
}

ScriptResult DBGridEx::set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (args.isEmpty() || !getAttrib<BrowseAttrib>())
        return ScriptResult::BadArguments;
    if (!view() || args.argCount() < 1)
        return ScriptResult::Done;
    const int index = getGridColumnRealNumber(args[1]);
    if (id == ListMember::ColumnAlignment && args.argCount() == 2) {
        constexpr Qt::Alignment alignments[] = {Qt::AlignLeft, Qt::AlignHCenter, Qt::AlignRight};
        m_headMergePosition.setHeaderHorizontalAlign(index, getGridColumnRealNumber(args[2]),
                                                     alignments[alignTypeOf(value.toInt())]);
        refreshHeaderColumn();
        return ScriptResult::Done;
    }
    BrowseAtom *column = findBrowseAtomWithID(index);
    if (!column)
        return ScriptResult::Done;
    switch (id) {
    case MemberId::DataSource:
        column->setDBIndex(value.toInt());
        break;
    case MemberId::Table:
        column->setTable(value.toStringX());
        break;
    case MemberId::Field:
        column->setField(value.toStringX());
        break;
    case MemberId::FieldType: {
        const QString type = getFieldTypeWithTypeNum(value.toInt());
        column->setDataType(type.isEmpty() ? QStringLiteral("char") : type);
        reloadTableView();
        break;
    }
    case MemberId::ColumnLabel:
        column->setLabel(value.toStringX());
        m_headMergePosition.showLabel(index);
        refreshHeaderColumn();
        break;
    case ListMember::ColumnAlignment:
        column->setAlignType(alignTypeOf(value.toInt()));
        reloadTableView();
        break;
    }
    return ScriptResult::Done;
}

GridEdits::Row &DBGridEx::openCell(int row, int column, const QString &text)
{
    GridEdits::Row &edit = openRow(row);
    edit.typed.remove(column);
    edit.toggled.remove(column);
    if (text == u"<null>") // the table cannot hold a NULL
        edit.typed.insert(column, QString());
    return edit;
}

void DBGridEx::writeRow(int row, const QStringList &cells)
{
    const bool isAppended = row >= dataRowCount();
    if (!isAppended && cells.size() != dataTable()->columnCount())
        return;
    const int place = isAppended ? dataRowCount() : row;
    openRow(place).markChanged();
    for (int column = 0; column < cells.size(); ++column)
        openCell(place, column, cells[column]);
    setRowData(row, cells, false);
}

// Writing a column marks no row.
void DBGridEx::writeColumn(int column, const QStringList &cells)
{
    if (cells.isEmpty())
        return;
    for (int row = 0; row < dataRowCount(); ++row)
        openCell(row, column, cells.value(row));
    setColumnData(column, cells, false);
}

void DBGridEx::writeCell(int row, int column, const QString &text)
{
    openCell(row, column, text).markChanged();
    setData(text, row, column);
    if (row >= dataRowCount()) // setData() has refused the row
        m_edits.rows().erase(row);
}

int DBGridEx::getGridColumnRealNumber(const VariantX &argument) const
{
    return argument.type() == VariantX::String ? std::max(0, getColIDFromName(argument.toStringX()))
                                               : getRealIndex(argument.toInt());
}

ScriptResult DBGridEx::raw_Clear(const CVarArrayX &, VariantX &)
{
    if (!getAttrib<BrowseAttrib>())
        return ScriptResult::NoRecord;
    clear();
    return ScriptResult::Done;
}
