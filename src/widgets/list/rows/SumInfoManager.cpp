/*
 * Feeds each row to all kinds of sums and collects the sum rows they answer. A pass starts with
 * clearSumInfo(), goes through getSumData() for each row in order, and ends with getLastSumData()
 * for the groups still open. The order of the definitions decides which sum row stands first where
 * several groups end together.
 */
#include "widgets/list/rows/SumInfoManager.h"

#include <algorithm>

SumInfoManager::SumInfoManager(const QStringList &definitions, const BrowseColumns &columns)
{
    for (const QString &definition : definitions) {
        const QStringList parts = definition.split(u'@');
        // "Total@TOTAL" gives a title and a key; a text with no `@` or with two of them is
        // skipped.
        if (parts.size() == 2)
            m_sumInfos.emplace_back(parts[0], parts[1], columns);
    }
}

bool SumInfoManager::reads(int column) const
{
    return std::ranges::any_of(m_sumInfos, [column](const SumInfo &sum) { return sum.reads(column); });
}

void SumInfoManager::clearSumInfo()
{
    for (SumInfo &sum : m_sumInfos)
        sum.clearSumInfo();
}

QList<QStringList> SumInfoManager::getSumData(const QStringList &row)
{
    QList<QStringList> rows;
    for (SumInfo &sum : m_sumInfos) {
        // Each kind has to see each row, even when its group goes on, since calculate() also adds
        // the row up.
        if (const std::optional<QStringList> ended = sum.calculate(row))
            rows.append(*ended);
    }
    return rows;
}

QList<QStringList> SumInfoManager::getLastSumData() const
{
    QList<QStringList> rows;
    for (const SumInfo &sum : m_sumInfos) {
        if (const std::optional<QStringList> last = sum.getLastValue())
            rows.append(*last);
    }
    return rows;
}
