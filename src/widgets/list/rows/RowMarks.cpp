/*
 * Keeps a list's marks on the right data rows while rows are inserted, removed or reordered. The
 * row sets, the colours and the two single rows all go by row number, so each change of places has
 * to pass through moveRows(). rowInserted() and rowsRemoved() only work out a row's new number and
 * hand that rule to it.
 */
#include "widgets/list/rows/RowMarks.h"

#include <algorithm>
#include <climits>
#include <utility>

void RowMarks::set(Kind kind, int row, bool on)
{
    if (on)
        m_rows[kind].insert(row);
    else
        m_rows[kind].erase(row);
    // Unchecking some other row leaves the last checked one as it is.
    if (kind == Checked && (on || row == m_nLastChecked))
        m_nLastChecked = on ? row : -1;
}

void RowMarks::clear(Kind kind)
{
    m_rows[kind].clear();
    if (kind == Checked) {
        m_bHeaderChecked = false;
        m_nLastChecked = -1;
    }
}

void RowMarks::setAllChecked(int rowCount, bool on)
{
    for (int row = 0; row < rowCount; ++row)
        set(Checked, row, on);
    m_bHeaderChecked = on;
    // The loop's set() calls have left a row here, though none was checked by itself.
    m_nLastChecked = -1;
}

std::optional<Color> RowMarks::colour(int row, int column, Part part) const
{
    const auto found = m_colours.find({row, column, part});
    return found == m_colours.end() ? std::nullopt : std::optional(found->second);
}

void RowMarks::moveRows(const std::function<int(int row)> &newPlace)
{
    for (std::set<int> &rows : m_rows) {
        // The old set is emptied first, so that new numbers don't mix with those still to be
        // moved.
        for (int row : std::exchange(rows, {})) {
            if (const int place = newPlace(row); place >= 0)
                rows.insert(rows.end(), place);
        }
    }
    for (const auto &[cell, colour] : std::exchange(m_colours, {})) {
        const auto [row, column, part] = cell;
        if (const int place = newPlace(row); place >= 0)
            setColour(place, column, part, colour);
    }
    for (int *row : {&m_nCurrent, &m_nLastChecked}) {
        if (*row >= 0)
            *row = newPlace(*row);
    }
}

void RowMarks::rowInserted(int row)
{
    moveRows([row](int old) { return old < row ? old : old < INT_MAX ? old + 1 : -1; });
}

void RowMarks::rowsRemoved(const QList<int> &rows)
{
    moveRows([&rows](int old) {
        // With rows 2 and 5 removed, row 7 has two of them before it and becomes 5; row 5 itself
        // becomes -1.
        const auto next = std::ranges::lower_bound(rows, old);
        return next != rows.end() && *next == old ? -1 : old - int(next - rows.begin());
    });
}
