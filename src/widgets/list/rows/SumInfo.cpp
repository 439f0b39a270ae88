/*
 * Turns a stream of rows into sum rows for one kind of grouping. The first row of a group is kept
 * whole: later rows are compared with it, and it lends its cells to the sum row. calculate()
 * closes a group when a row differs, so only neighbouring rows form a group, and the last one has
 * to be fetched with getLastValue().
 */
#include "widgets/list/rows/SumInfo.h"

#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

#include <algorithm>
#include <cmath>

namespace {

// A sum keeps six decimals after every step, so that the errors of binary fractions don't add up.
double toSixDecimals(double sum)
{
    // Below 1e9 the scaled number stays under 1e15, where a double still holds whole numbers
    // exactly; larger sums are left unrounded.
    return std::abs(sum) < 1e9 ? std::round(sum * 1e6) / 1e6 + 0.0 : sum; // adding 0 makes -0 a plain 0
}

// A query may format its numbers, and a column of texts keeps "1,234" as it came.
double numberOf(const QString &cell)
{
    return Kiss::toDouble(StringLib::removeComma(cell));
}

} // namespace

SumInfo::SumInfo(const QString &title, const QString &info, const BrowseColumns &columns) : m_title(title)
{
    // A `$` behind the first character means one group of all rows, just as TOTAL does.
    const bool hasGroups = info != u"TOTAL" && info.indexOf(u'$', 1) < 0;
    const QString groupTable = info.section(u'.', 0, 0);
    const QString groupField = info.section(u'.', 1);
    QList<int> ofTable; // another table may have a field of that name
    for (int i = 0; i < int(columns.size()); ++i) {
        if (columns[i]->isSumCheck())
            m_sumFieldIndexes.append(i);
        if (!hasGroups || columns[i]->field() != groupField)
            continue;
        m_comparisonIndexes.append(i);
        if (columns[i]->table() == groupTable)
            ofTable.append(i);
    }
    // Columns of the same name in other tables count only if the named table has none.
    if (!ofTable.isEmpty())
        m_comparisonIndexes = ofTable;
}

bool SumInfo::reads(int column) const
{
    return m_comparisonIndexes.contains(column) || m_sumFieldIndexes.contains(column);
}

std::optional<QStringList> SumInfo::calculate(const QStringList &row)
{
    if (m_fieldDatas && isEqualData(row)) {
        sumData(row);
        return std::nullopt;
    }
    // The sum row has to be built before the new group's first row replaces the old one.
    std::optional<QStringList> ended = getLastValue();
    m_fieldDatas = row;
    m_sums.clear();
    return ended;
}

std::optional<QStringList> SumInfo::getLastValue() const
{
    if (!m_fieldDatas)
        return std::nullopt;
    QStringList cells(m_fieldDatas->size(), QStringLiteral("-"));
    for (int i = 0; i < m_sumFieldIndexes.size(); ++i) {
        const int column = m_sumFieldIndexes[i];
        // A group of one row shows its cell as it came, such as "1,234"; with a second row of "1"
        // it becomes "1235.000000".
        cells[column] = m_sums.isEmpty() ? m_fieldDatas->at(column) : QString::number(m_sums[i], 'f', 6);
    }
    if (!cells.isEmpty())
        cells[0] = m_sumFieldIndexes.contains(0) ? m_title + " - " + cells[0] : m_title;
    return cells;
}

bool SumInfo::isEqualData(const QStringList &row) const
{
    return std::ranges::all_of(m_comparisonIndexes,
                               [&](int column) { return row.at(column) == m_fieldDatas->at(column); });
}

void SumInfo::sumData(const QStringList &row)
{
    for (int i = 0; i < m_sumFieldIndexes.size(); ++i) {
        const int column = m_sumFieldIndexes.at(i);
        // True only at the second row of a group, when the first row's number starts the sum: 10
        // and then 5 give 10 + 5 = 15.
        if (i == m_sums.size())
            m_sums.append(numberOf(m_fieldDatas->at(column)));
        m_sums[i] = toSixDecimals(m_sums[i] + numberOf(row.at(column)));
    }
}
