#pragma once

#include "widgets/list/base/BrowseAttrib.h"

#include <optional>

// One kind of sum row of a list: a subtotal after each group of rows, or the grand total.
class SumInfo
{
public:
    // `info` is "TOTAL", or names the column whose values make the groups as "TABLE.FIELD".
    SumInfo(const QString &title, const QString &info, const BrowseColumns &columns);

    bool reads(int column) const;
    void clearSumInfo() { m_fieldDatas.reset(); }
    // Takes the next row, which has a cell for each column. Answers the sum row of the group that has ended before it.
    std::optional<QStringList> calculate(const QStringList &row);
    std::optional<QStringList> getLastValue() const; // the sum row of the present group; nothing before the first row

private:
    bool isEqualData(const QStringList &row) const;
    void sumData(const QStringList &row);

    QString m_title;
    QList<int> m_comparisonIndexes; // none: one group
    QList<int> m_sumFieldIndexes;
    std::optional<QStringList> m_fieldDatas; // the first row of the group
    QList<double> m_sums;                    // one for each summed column; none while the group has a single row
};
