#pragma once

#include "widgets/calendar/CalendarScheduleData.h"
#include "widgets/calendar/MonthGrid.h"

#include <QList>

// Where the holidays and schedules of a month lie in its grid. Bar rows count from 0, below the day number.
class ScheduleLayout
{
public:
    // The part of a holiday or schedule that lies inside the month.
    struct Entry
    {
        CalendarScheduleData data; // with its real dates
        int firstCell = 0, lastCell = 0;
    };
    // The days of an entry in one week.
    struct Bar
    {
        int entry; // the entry's place in the draw list
        int cell, days, row;
    };
    // Stands for the entries that have no room on a day.
    struct Mark
    {
        QList<int> entries;
        int cell, row;
    };

    ScheduleLayout() = default;
    // Below `rows` bars a day has one more row: for its mark, or for the only entry that is left.
    ScheduleLayout(const MonthGrid &grid, const QList<CalendarScheduleData> &holidays,
                   const QList<CalendarScheduleData> &schedules, int rows);

    const QList<Entry> &drawList() const { return m_drawList; } // holidays first, then the longer before the shorter
    const QList<Bar> &bars() const { return m_bars; }
    const QList<Mark> &marks() const { return m_marks; }
    const CalendarScheduleData *getCalendarScheduleData(const QString &title) const; // the first one drawn

private:
    void place(int rows);
    void addBars(int entry, int row);

    QList<Entry> m_drawList;
    QList<Bar> m_bars;
    QList<Mark> m_marks;
};
