/*
 * Merges the data rows of a list with its computed sum rows, and translates between the two ways
 * of counting. The sum rows are made in one pass over the data when first needed, and are kept in
 * ascending order of their view rows until forgetSums(). All translations search that order by
 * halves, so they depend on it. Data cells are always fetched from the list and never stored here.
 */
#include "widgets/list/rows/ShownRows.h"

#include "widgets/list/base/Browse.h"

#include <algorithm>

void ShownRows::initSumInfo()
{
    const auto *attrib = m_list.getAttrib<BrowseAttrib>();
    // Once there is a manager, later calls change nothing.
    if (m_sumInfoManager || !attrib || attrib->sumInfo().isEmpty())
        return;
    const BrowseColumns &columns = attrib->getColumnList();
    // Definitions alone make no sum rows: at least one column has to be summed.
    if (std::ranges::any_of(columns, [](const auto &column) { return column->isSumCheck(); }))
        m_sumInfoManager.emplace(attrib->sumInfo(), columns);
    forgetSums();
}

int ShownRows::count() const
{
    return dataCount() + int(sums().size());
}

int ShownRows::dataRow(int viewRow) const
{
    if (viewRow < 0 || viewRow >= count() || isSumRow(viewRow))
        return -1;
    // With sum rows at view rows 2 and 5, view row 4 has one of them above it and is data row 3.
    return viewRow - int(sumFrom(viewRow) - sums().begin());
}

int ShownRows::viewRow(int dataRow) const
{
    if (dataRow < 0 || dataRow >= dataCount())
        return -1;
    const SumRows &all = sums();
    const auto below = std::ranges::partition_point(all, [&](const SumRow &sum) {
        // The view row of a sum counts the sums before it, so its own index is taken off. For sums
        // at 2 and 5 that gives 2 and 4 data rows above; data row 3 lies below the first sum only
        // and is view row 4.
        const auto dataRowsAbove = sum.viewRow - (&sum - all.data());
        return dataRowsAbove <= dataRow;
    });
    return dataRow + int(below - all.begin());
}

bool ShownRows::isSumRow(int viewRow) const
{
    const auto sum = sumFrom(viewRow);
    return sum != sums().end() && sum->viewRow == viewRow;
}

QString ShownRows::value(int viewRow, int column) const
{
    if (isSumRow(viewRow))
        return sumFrom(viewRow)->cells.value(column, "");
    return m_list.getCellDataAtRowIndex(dataRow(viewRow), column);
}

QStringList ShownRows::values(int viewRow) const
{
    QStringList cells;
    for (int column = 0; column < m_list.columnCount(); ++column)
        cells.append(value(viewRow, column));
    return cells;
}

QString ShownRows::unrepeatedValue(int viewRow, int column) const
{
    const QString text = value(viewRow, column);
    const BrowseAtom *atom = m_list.findBrowseAtomWithID(column);
    return atom && atom->isSameDataHide() && text == value(viewRow - 1, column) ? "" : text;
}

int ShownRows::dataCount() const
{
    return m_list.dataRowCount();
}

const ShownRows::SumRows &ShownRows::sums() const
{
    // Without a manager the empty result is kept as well, so the rows aren't gone through again.
    if (!m_sums)
        m_sums = m_sumInfoManager ? makeSums() : SumRows();
    return *m_sums;
}

ShownRows::SumRows ShownRows::makeSums() const
{
    QList<int> columns;
    for (int column = 0; column < m_list.columnCount(); ++column) {
        if (m_sumInfoManager->reads(column))
            columns.append(column);
    }
    SumRows made;
    const auto add = [&made](int dataRowsAbove, const QList<QStringList> &rows) {
        // The rows made so far push the next one down: two sums behind the first two data rows get
        // view rows 2 and 3.
        for (const QStringList &cells : rows)
            made.push_back({dataRowsAbove + int(made.size()), cells});
    };
    // The manager still holds the last group of an earlier pass, which would otherwise end in
    // front of the first row.
    m_sumInfoManager->clearSumInfo();
    QStringList cells(m_list.columnCount());
    for (int row = 0; row < dataCount(); ++row) {
        // Cells that no sum reads stay empty, which saves fetching them.
        for (int column : std::as_const(columns))
            cells[column] = m_list.getCellDataAtRowIndex(row, column);
        add(row, m_sumInfoManager->getSumData(cells));
    }
    add(dataCount(), m_sumInfoManager->getLastSumData());
    return made;
}

ShownRows::SumRows::const_iterator ShownRows::sumFrom(int viewRow) const
{
    return std::ranges::lower_bound(sums(), viewRow, {}, &SumRow::viewRow);
}
