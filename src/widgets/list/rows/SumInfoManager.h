#pragma once

#include "widgets/list/rows/SumInfo.h"

#include <vector>

// All kinds of sum rows of a list. It is given the rows one by one, and answers sum rows in the order of their kinds.
class SumInfoManager
{
public:
    // A definition is "title@group key"; other texts are passed over.
    SumInfoManager(const QStringList &definitions, const BrowseColumns &columns);

    bool reads(int column) const; // the cells of other columns may stay empty in the rows
    void clearSumInfo();
    QList<QStringList> getSumData(const QStringList &row); // the sum rows that stand before this row
    QList<QStringList> getLastSumData() const;             // the sum rows that stand after the last row

private:
    std::vector<SumInfo> m_sumInfos;
};
