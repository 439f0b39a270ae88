#pragma once

#include "widgets/list/rows/SumInfoManager.h"

class Browse;

// The rows of a list as its view shows them: in their display formats, and with the sum rows between them. A view row
// counts the sum rows, a data row doesn't; only views know view rows. Nothing is worked out before it is asked for.
class ShownRows
{
public:
    explicit ShownRows(const Browse &list) : m_list(list) {}
    Q_DISABLE_COPY(ShownRows)

    void initSumInfo();                   // takes the sum definitions and the summed columns of the list's record
    void forgetSums() { m_sums.reset(); } // after a change of the list's table or of a display format

    int count() const;
    int dataRow(int viewRow) const; // -1: a sum row, or outside
    int viewRow(int dataRow) const; // -1: outside
    bool isSumRow(int viewRow) const;

    QString value(int viewRow, int column) const; // the display value; "" outside
    QStringList values(int viewRow) const;        // one for each column
    // Like value(), but "" where the column hides repeated values and the row above has the same one.
    QString unrepeatedValue(int viewRow, int column) const;

private:
    struct SumRow
    {
        int viewRow;
        QStringList cells;
    };
    using SumRows = std::vector<SumRow>;

    int dataCount() const;
    const SumRows &sums() const;
    SumRows makeSums() const;
    SumRows::const_iterator sumFrom(int viewRow) const; // the first sum row at this view row or below

    const Browse &m_list;
    mutable std::optional<SumInfoManager> m_sumInfoManager;
    mutable std::optional<SumRows> m_sums;
};
