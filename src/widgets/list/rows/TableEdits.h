#pragma once

#include <QStringList>

#include <functional>
#include <optional>

class CAtom;
class CVarArrayX;
class VariantX;
class VxDataTable;

// How scripts and services change a table of texts. A row that another table shares is copied before it is changed.
namespace TableEdits {

// What the arguments of the value property name: a cell, a row, a column, the whole table, or with a part below -1
// nothing.
struct Place
{
    int row = -1;
    int column = -1;

    bool isCell() const { return row >= 0 && column >= 0; }
    bool isRow() const { return row >= 0 && column == -1; }
    bool isColumn() const { return row == -1 && column >= 0; }
    bool isAll() const { return row == -1 && column == -1; }
};

// The place that (row), (row, column), (row, name) or (name, row) names, counted as the widget's script counts.
Place placeOf(const CVarArrayX &args, const CAtom &atom, const std::function<int(const QString &name)> &columnOf);
std::optional<QStringList> cellsOf(const VariantX &value); // from an array
QList<QStringList> rowsOf(const VariantX &value);          // from an array or a table object

// Adds empty rows up to `row`, unless it lies absurdly far behind the end.
void setCell(VxDataTable &table, int row, int column, const QString &text);
// Row -1 and rows behind the end are appended. A row is replaced only by one with a cell for each column.
bool setRow(VxDataTable &table, int row, const QStringList &cells, bool isInsertMode);
// Column -1 is appended in insert mode. Rows are added for all cells; rows without a cell get "".
bool setColumn(VxDataTable &table, int column, QStringList cells, bool isInsertMode);
void removeRows(VxDataTable &table, const QList<int> &rows); // ascending

} // namespace TableEdits
