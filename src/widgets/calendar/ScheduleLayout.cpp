#include "widgets/calendar/ScheduleLayout.h"

#include <algorithm>
#include <array>
#include <span>

namespace {

using Entry = ScheduleLayout::Entry;

struct Day
{
    int freeRow = 0;
    QList<int> hidden;
};

QList<Entry> clipped(const MonthGrid &grid, const QList<CalendarScheduleData> &all)
{
    QList<Entry> entries;
    for (const CalendarScheduleData &data : all) {
        const QDate start = MonthGrid::getDateParse(data.startDate), end = MonthGrid::getDateParse(data.endDate);
        const QDate first = qMax(start, grid.firstDay()), last = qMin(end, grid.lastDay());
        if (!start.isValid() || !end.isValid() || first > last || grid.cellOf(first) < 0)
            continue;
        entries.append({data, grid.cellOf(first), grid.cellOf(last)});
    }
    return entries;
}

bool goesFirst(const Entry &one, const Entry &other)
{
    return std::pair(one.lastCell - one.firstCell, one.firstCell) >
           std::pair(other.lastCell - other.firstCell, other.firstCell);
}

// An entry does not slip into a gap of a day on which an earlier one is hidden.
int rowFor(std::span<const Day> days)
{
    int row = 0;
    for (const Day &day : days) {
        if (row < day.freeRow)
            row = day.freeRow;
        else if (!day.hidden.isEmpty())
            return INT_MAX;
    }
    return row;
}

} // namespace

ScheduleLayout::ScheduleLayout(const MonthGrid &grid, const QList<CalendarScheduleData> &holidays,
                               const QList<CalendarScheduleData> &schedules, int rows)
{
    QList<Entry> sorted = clipped(grid, schedules);
    std::reverse(sorted.begin(), sorted.end()); // of two schedules with the same days the later one goes first
    std::stable_sort(sorted.begin(), sorted.end(), goesFirst);
    m_drawList = clipped(grid, holidays) + sorted;
    place(rows);
}

const CalendarScheduleData *ScheduleLayout::getCalendarScheduleData(const QString &title) const
{
    for (const Entry &entry : m_drawList) {
        if (entry.data.title == title)
            return &entry.data;
    }
    return nullptr;
}

void ScheduleLayout::place(int rows)
{
    std::array<Day, MonthGrid::Cells> month;
    const auto daysOf = [&](int index) {
        const Entry &entry = m_drawList.at(index);
        return std::span(month).subspan(entry.firstCell, entry.lastCell - entry.firstCell + 1);
    };
    for (int index = 0; index < m_drawList.size(); ++index) {
        const int row = rowFor(daysOf(index));
        if (row < rows)
            addBars(index, row);
        for (Day &day : daysOf(index)) {
            if (row < rows)
                day.freeRow = row + 1;
            else
                day.hidden.append(index);
        }
    }

    for (int cell = 0; cell < MonthGrid::Cells; ++cell) {
        const Day &day = month[cell];
        if (day.hidden.isEmpty())
            continue;
        const int first = day.hidden.first();
        const std::span<Day> days = daysOf(first);
        if (std::ranges::any_of(days, [](const Day &each) { return each.hidden.size() > 1; }))
            m_marks.append({day.hidden, cell, day.freeRow});
        else if (cell == m_drawList.at(first).firstCell)
            addBars(first, std::ranges::max(days, {}, &Day::freeRow).freeRow);
    }
}

void ScheduleLayout::addBars(int entry, int row)
{
    const int lastCell = m_drawList.at(entry).lastCell;
    for (int cell = m_drawList.at(entry).firstCell; cell <= lastCell;) {
        const int days = qMin(lastCell - cell + 1, MonthGrid::Columns - cell % MonthGrid::Columns);
        m_bars.append({entry, cell, days, row});
        cell += days;
    }
}
