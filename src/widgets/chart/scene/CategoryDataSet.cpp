/*
 * Turns table rows into the points of a chart, stored category by category with one value for each
 * series. The constructor first collects the series, then the function of the first one picks the
 * path: addRows() copies each row's cells, addAggregates() gathers the rows of equal categories
 * first. Both must append one value per series for each category, since a point's series and
 * category are computed from its index alone.
 */
#include "widgets/chart/scene/CategoryDataSet.h"

#include "foundation/values/LeadingNumber.h"
#include "foundation/values/VxDataTable.h"

#include <QHash>
#include <QRegularExpression>

#include <algorithm>
#include <cmath>

namespace {

// An infinite or NaN value becomes 0.
double finite(double value)
{
    return std::isfinite(value) ? value : 0;
}

// Lists hand over their cells as they show them: "1,234".
double numberOf(QString cell)
{
    // Drops a comma between digits when exactly three digits follow: "1,234,567" becomes
    // "1234567", while "1,23" and "1,2345" keep theirs.
    static const QRegularExpression s_thousandsComma(R"((?<=\d),(?=\d{3}(?!\d)))");
    if (cell.contains(u','))
        cell.remove(s_thousandsComma);
    return finite(LeadingNumber(cell).toDouble());
}

// The values of one series in one category.
class Aggregate
{
public:
    void add(double value)
    {
        // The first value replaces the initial 0; otherwise a series of -5 and -3 would have the
        // maximum 0.
        m_fMinimum = m_nCount ? std::min(m_fMinimum, value) : value;
        m_fMaximum = m_nCount ? std::max(m_fMaximum, value) : value;
        m_fSum += value;
        ++m_nCount;
    }
    double result(int function) const
    {
        switch (function) {
        case ChartFunction::Sum:
            return finite(m_fSum);
        case ChartFunction::Frequency:
            return m_nCount;
        case ChartFunction::Average:
            return m_nCount ? finite(m_fSum / m_nCount) : 0;
        case ChartFunction::Maximum:
            return m_fMaximum;
        case ChartFunction::Minimum:
            return m_fMinimum;
        default:
            return 0;
        }
    }

private:
    double m_fSum = 0, m_fMinimum = 0, m_fMaximum = 0;
    int m_nCount = 0;
};

} // namespace

CategoryDataSet::CategoryDataSet(const VxDataTable &table, const ChartItems &items, const QList<int> &columns)
{
    // Item 0 is the category, so series begin at 1. The shorter of the two lists sets the end.
    for (size_t i = 1; i < std::min(items.size(), size_t(columns.size())); ++i) {
        const ChartItemAttrib &item = *items[i];
        m_series.push_back({item.itemName, columns[i], item.isSeries() ? item.chartFunction : ChartFunction::Raw});
    }
    if (m_series.empty())
        return;
    if (const int function = items[1]->chartFunction; function == ChartFunction::Raw)
        addRows(table, columns[0]);
    else
        addAggregates(table, columns[0], function < 0);
}

void CategoryDataSet::addRows(const VxDataTable &table, int categoryColumn)
{
    for (const VxDataTable::Row &row : table.rowList()) {
        if (!row)
            continue;
        m_alCategory.append(row->getAt(categoryColumn));
        for (const Series &series : m_series)
            m_alData.push_back(numberOf(row->getAt(series.column)));
    }
}

void CategoryDataSet::addAggregates(const VxDataTable &table, int categoryColumn, bool forEachRow)
{
    // Indices, not pointers, because resize() may move the aggregates. With 3 series the first
    // category begins at 0, the second at 3.
    QHash<QString, size_t> starts; // where the aggregates of a category begin
    std::vector<Aggregate> aggregates;
    for (const VxDataTable::Row &row : table.rowList()) {
        if (!row)
            continue;
        const QString category = row->getAt(categoryColumn);
        auto start = starts.find(category);
        const bool isNew = start == starts.end();
        if (isNew) {
            start = starts.insert(category, aggregates.size());
            aggregates.resize(aggregates.size() + m_series.size());
        }
        // Rows A, B, A give the categories A and B, or A, B, A with forEachRow; then both A points
        // show the same result, taken over both rows.
        if (isNew || forEachRow)
            m_alCategory.append(category);
        for (size_t i = 0; i < m_series.size(); ++i) {
            // A series without a column keeps its aggregates empty, and they result in 0.
            if (m_series[i].column != noColumn)
                aggregates[*start + i].add(numberOf(row->getAt(m_series[i].column)));
        }
    }
    // Results wait for the last row, as it may still add to the first category.
    for (const QString &category : std::as_const(m_alCategory)) {
        const size_t start = starts.value(category);
        for (size_t i = 0; i < m_series.size(); ++i)
            m_alData.push_back(aggregates[start + i].result(m_series[i].function));
    }
}
