#pragma once

#include "widgets/chart/ChartItemAttrib.h"

#include <QStringList>

class VxDataTable;

// The points of a chart, category by category: point i belongs to series i % seriesCount(). All values are finite.
class CategoryDataSet
{
public:
    static constexpr int noColumn = -1;

    // `columns` holds the table's column for each item. The function of the first series decides whether each row
    // gives points, or each category once.
    CategoryDataSet(const VxDataTable &table, const ChartItems &items, const QList<int> &columns);

    int size() const { return int(m_alData.size()); }
    int seriesCount() const { return int(m_series.size()); }
    int categoryCount() const { return int(m_alCategory.size()); }
    double getData(int point) const { return m_alData[point]; }
    const QString &getColumn(int point) const { return seriesOf(point).name; }
    const QString &getCategory(int point) const { return m_alCategory[point / seriesCount()]; }
    // False in a series that has no column: its points only keep their places.
    bool hasValue(int point) const { return seriesOf(point).column != noColumn; }

private:
    struct Series
    {
        QString name;
        int column;
        int function;
    };

    const Series &seriesOf(int point) const { return m_series[point % seriesCount()]; }
    void addRows(const VxDataTable &table, int categoryColumn);
    void addAggregates(const VxDataTable &table, int categoryColumn, bool forEachRow);

    std::vector<Series> m_series;
    QStringList m_alCategory;
    std::vector<double> m_alData;
};
