/*
 * Reads and edits a table of text cells whose rows may be shorter or longer than the column count.
 * Readers answer a request outside the table with a fixed value instead of failing. Writing a cell
 * or a column goes through wideRow(), which makes missing rows and pads short ones. Rows are
 * shared pointers, so copy() and addDataTable() pass on the same rows and not duplicates.
 */
#include "foundation/values/VxDataTable.h"

#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VariantX.h"

void VxDataTable::clear()
{
    *this = VxDataTable();
}

void VxDataTable::setColumnNames(const QString &names)
{
    // Splitting "" would give a list with one empty name and replace the names already set.
    if (!names.isEmpty())
        m_columnNameList = names.split(';');
}

void VxDataTable::setColumnTypes(const QString &types)
{
    if (!types.isEmpty())
        m_columnTypeList = types.split(';');
}

QString VxDataTable::getColumnNameAtColumnIndex(int column) const
{
    return m_columnNameList.value(column, "");
}

QString VxDataTable::getColumnTypeAtColumnIndex(int column) const
{
    return m_columnTypeList.value(column, "char");
}

int VxDataTable::getColumnIndexOfColumnName(const QString &name) const
{
    if (name.isEmpty())
        return -1;
    const QString upper = name.toUpper();
    for (int i = 0; i < m_columnNameList.size(); ++i) {
        if (m_columnNameList[i].toUpper() == upper)
            return i < m_columnCount ? i : -1;
    }
    return -1;
}

QString VxDataTable::getColumnTypeAtColumnName(const QString &name) const
{
    // An unknown name gives the index -1, which lies outside the list and so yields "char".
    return getColumnTypeAtColumnIndex(getColumnIndexOfColumnName(name));
}

VxDataTable::Row VxDataTable::getRow(int row) const
{
    return row >= 0 && row < getRowCount() ? m_rowList[row] : nullptr;
}

void VxDataTable::addRow(Row row)
{
    if (row)
        m_rowList.push_back(std::move(row));
}

void VxDataTable::addEmptyRow()
{
    // Asking for the row just past the end makes exactly one, filled with "" up to the column
    // count.
    wideRow(getRowCount(), m_columnCount);
}

void VxDataTable::insertRow(Row row, int atIndex)
{
    // An index equal to the row count is allowed and appends.
    if (row && atIndex >= 0 && atIndex <= getRowCount())
        m_rowList.insert(m_rowList.begin() + atIndex, std::move(row));
}

void VxDataTable::removeRow(int row)
{
    if (row >= 0 && row < getRowCount())
        m_rowList.erase(m_rowList.begin() + row);
}

QString VxDataTable::getAtRowIndex(int row, int column) const
{
    return row >= 0 && row < getRowCount() ? m_rowList[row]->getAt(column) : QString();
}

QString VxDataTable::getAtRowIndexColumnName(int row, const QString &name) const
{
    // An unknown name becomes column -1, for which the row answers the null text.
    return getAtRowIndex(row, getColumnIndexOfColumnName(name));
}

void VxDataTable::setValue(const QString &value, int row, int column)
{
    // The column must lie below the column count, but the row has no upper limit: writing to row 5
    // of a table with two rows adds four.
    if (row < 0 || column < 0 || column >= m_columnCount)
        return;
    while (getRowCount() <= row)
        addEmptyRow();
    wideRow(row, column + 1).setAt(column, StringLib::nonString(value));
}

std::optional<VariantX> VxDataTable::getVariantXAtRowIndex(int row, int column)
{
    if (row < 0 || row >= getRowCount() || column < 0)
        return std::nullopt;
    // A column count of 0 is replaced by the width of the row asked for, and later calls keep it.
    // This is why the method is not const.
    if (m_columnCount == 0)
        m_columnCount = m_rowList[row]->getCount();
    if (column >= m_columnCount)
        return std::nullopt;

    const QString cell = getAtRowIndex(row, column);
    switch (VariantX::getVariantXType(getColumnTypeAtColumnIndex(column))) {
    case VariantX::Integer:
        return Kiss::toInt32(cell);
    case VariantX::Double:
        return Kiss::toDouble(cell);
    default:
        return StringLib::trimAll(cell);
    }
}

QStringList VxDataTable::getColumn(int column) const
{
    QStringList cells;
    cells.reserve(getRowCount());
    for (const Row &row : m_rowList)
        cells.append(row->getAt(column));
    return cells;
}

void VxDataTable::setColumn(const QStringList &cells, int colIndex)
{
    if (colIndex < 0)
        return;
    // Cells beyond the last row make new rows; rows beyond the last cell stay as they are.
    for (int i = 0; i < cells.size(); ++i)
        wideRow(i, qMax(m_columnCount, colIndex + 1)).setAt(colIndex, cells[i]);
}

void VxDataTable::insertColumn(const QStringList &cells, int colIndex)
{
    if (colIndex < 0)
        return;
    // With two columns and colIndex 4, each row is padded to four cells, the new cell becomes
    // number 4 and the column count becomes 5.
    const int width = qMax(m_columnCount, colIndex);
    // A row without a cell of its own gets "", or its later columns would shift.
    for (int i = 0; i < qMax(getRowCount(), int(cells.size())); ++i)
        wideRow(i, width).insertAt(colIndex, cells.value(i, ""));
    m_columnCount = width + 1;
}

bool VxDataTable::addDataTable(const VxDataTable *other)
{
    // A wider table is accepted, and its rows keep their extra cells.
    if (!other || other->m_columnCount < m_columnCount)
        return false;
    const std::vector<Row> rows = other->m_rowList; // the other one may be this table
    m_rowList.insert(m_rowList.end(), rows.begin(), rows.end());
    return true;
}

bool VxDataTable::copy(const VxDataTable *other)
{
    if (!other)
        return false;
    // Without this test, copying a table onto itself would lose its procedure parameters.
    if (other != this) {
        *this = *other;
        m_procedureParamInfoList.clear();
    }
    return true;
}

void VxDataTable::setProcedureParams(std::shared_ptr<ProcedureParamInfo> parameter)
{
    m_procedureParamInfoList.push_back(std::move(parameter));
}

VxDataRow &VxDataTable::wideRow(int row, int width)
{
    while (getRowCount() <= row)
        m_rowList.push_back(std::make_shared<VxDataRow>());
    VxDataRow &found = *m_rowList[row];
    while (found.getCount() < width)
        found.add("", 0);
    return found;
}
