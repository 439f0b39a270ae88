/*
 * Reads the arguments and values that scripts hand over, and writes them into a table whose rows
 * may be shared with other tables. Rows are shared pointers, so the editing functions put a copy
 * in place of a shared row before they write into it. Adding, inserting or removing whole rows
 * changes only the table's own list and needs no copy. Indexes are checked first, so a refused
 * call leaves the table as it was.
 */
#include "widgets/list/rows/TableEdits.h"

#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/CAtom.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"

#include <algorithm>
#include <typeinfo>

namespace {

// How far behind its end a table may be written: the gap is filled, and takes memory.
constexpr int MostNewRows = 100000;
// With 5 columns, column 105 is the last that setColumn() accepts.
constexpr int MostNewColumns = 100;

void unshareRow(VxDataTable &table, int row)
{
    // A count of 1 means that only this table holds the row. A row behind the end doesn't exist
    // yet, so there is nothing to copy.
    if (row >= table.getRowCount() || table.rowList()[row].use_count() == 1)
        return;
    // The other tables keep the old row; only this table's place gets the copy.
    const auto copy = std::make_shared<VxDataRow>(*table.getRow(row));
    table.removeRow(row);
    table.insertRow(copy, row);
}

void unshareRows(VxDataTable &table)
{
    std::vector<VxDataTable::Row> rows;
    rows.reserve(table.rowList().size());
    for (const VxDataTable::Row &row : table.rowList())
        rows.push_back(row.use_count() == 1 ? row : std::make_shared<VxDataRow>(*row));
    table.setRowList(std::move(rows));
}

} // namespace

TableEdits::Place TableEdits::placeOf(const CVarArrayX &args, const CAtom &atom,
                                      const std::function<int(const QString &)> &columnOf)
{
    // The arguments are counted from 1.
    const auto isNumber = [&](int at) { return args[at].type() == VariantX::Integer; };
    const auto isName = [&](int at) { return args[at].type() == VariantX::String; };
    const auto index = [&](int at) { return atom.getRealIndex(args[at].toInt()); };
    // The column stays -1, which makes the place a whole row.
    if (args.argCount() == 1 && isNumber(1))
        return {index(1), -1};
    if (args.argCount() != 2)
        return {};
    if (isNumber(1) && isNumber(2))
        return {index(1), index(2)};
    if (isNumber(1) && isName(2))
        return {index(1), columnOf(args[2].toStringX())};
    if (isName(1) && isNumber(2))
        return {index(2), columnOf(args[1].toStringX())};
    return {};
}

std::optional<QStringList> TableEdits::cellsOf(const VariantX &value)
{
    return value.isVarArray() ? std::optional(value.toArray()) : std::nullopt;
}

QList<QStringList> TableEdits::rowsOf(const VariantX &value)
{
    const auto *server = value.objectAs<CDataTableServer>();
    const bool isTable = server && typeid(*server) == typeid(CDataTableServer); // false: a row or column of a table
    return isTable ? server->dettach() : value.toObArray();
}

void TableEdits::setCell(VxDataTable &table, int row, int column, const QString &text)
{
    // A table of 10 rows can be written up to row 100010; a row farther down is ignored.
    if (row < 0 || row - table.getRowCount() > MostNewRows)
        return;
    unshareRow(table, row);
    table.setValue(text, row, column);
}

bool TableEdits::setRow(VxDataTable &table, int row, const QStringList &cells, bool isInsertMode)
{
    if (row < -1)
        return false;
    if (row == -1 || row >= table.getRowCount()) {
        // The new row goes right behind the last one without a gap: row 50 of a table with 10 rows
        // becomes row 10. The number of cells isn't compared here, nor on inserting.
        table.addRow(cells);
    } else if (isInsertMode) {
        table.insertRow(std::make_shared<VxDataRow>(cells), row);
    } else if (cells.size() == table.columnCount()) {
        // The assignment below overwrites the row object itself, so a shared one would change in
        // the other tables, too.
        unshareRow(table, row);
        *table.getRow(row) = VxDataRow(cells);
    } else {
        return false;
    }
    return true;
}

bool TableEdits::setColumn(VxDataTable &table, int column, QStringList cells, bool isInsertMode)
{
    if (cells.isEmpty() || column < -1 || column - MostNewColumns > table.columnCount())
        return false;
    // After both loops there are as many cells as rows, so each row gets exactly one.
    while (cells.size() < table.getRowCount())
        cells.append("");
    while (table.getRowCount() < cells.size())
        table.addEmptyRow();
    // No column is written then, but the empty rows added above stay.
    if (column == -1 && !isInsertMode)
        return true;

    // A column touches every row, so all shared rows are copied at once.
    unshareRows(table);
    const auto reaches = [column](const VxDataTable::Row &row) { return column < row->getCount(); };
    // A column behind the end can be set in place only if each row already has a cell there;
    // otherwise it is inserted.
    if (isInsertMode || (column >= table.columnCount() && !std::ranges::all_of(table.rowList(), reaches)))
        table.insertColumn(cells, column == -1 ? table.columnCount() : column);
    else
        table.setColumn(cells, column);
    return true;
}

void TableEdits::removeRows(VxDataTable &table, const QList<int> &rows)
{
    if (rows.size() == 1) { // scripts remove one row after the other
        table.removeRow(rows.first());
        return;
    }
    // Building the list anew in one pass keeps the given numbers valid, which removing row by row
    // would shift. The search needs them ascending.
    std::vector<VxDataTable::Row> kept;
    for (int row = 0; row < table.getRowCount(); ++row) {
        if (!std::ranges::binary_search(rows, row))
            kept.push_back(table.getRow(row));
    }
    table.setRowList(std::move(kept));
}
