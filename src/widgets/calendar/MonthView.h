#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"
#include "widgets/calendar/CalendarAtrrib.h"
#include "widgets/calendar/ScheduleLayout.h"

class CalendarItem;

namespace plat {
class Button;
class Label;
} // namespace plat

// What a calendar shows: the title strip, the names of the weekdays and six weeks of cells with their bars.
class MonthView : public plat::View
{
public:
    MonthView(QSizeF size, const CalendarAtrrib &attrib);

    // All call-backs must be set.
    std::function<void(int months)> onTurn; // by an arrow or a swipe: 1 or -1
    std::function<void()> onToday, onTitle;
    std::function<void(int cell)> onDay;
    std::function<void(int entry, int cell)> onBar; // `entry`: place in the draw list; `cell`: under the finger
    std::function<void(const QList<int> &entries, int cell)> onMark;

    void showMonth(const MonthGrid &grid, const QColor &background); // numbers the cells anew, in their plain colours
    void showSchedules(const ScheduleLayout &layout);
    int barRows() const;
    CalendarItem *cell(int index) const { return m_cells.value(index); } // nullptr: there is none

private:
    void drawDateTimeView(double width, bool isHidden);
    void drawDayWeekView(const QRectF &frame, const CalendarAtrrib::Band &look);
    void drawDayView(const QRectF &frame, const CalendarAtrrib &attrib);
    void drawCurrentDay(double width);
    void setTitle(const QString &text);
    void markToday(); // again each minute, since the calendar may stay open over midnight
    plat::Label *addLabel(int cell, int days, int row, const QString &text);
    int cellAt(QPointF point) const; // in the day area

    const CalendarAtrrib::Band m_titleLook, m_dayLook;
    const int m_nFirstWeekday;
    QSizeF m_cellSize;
    MonthGrid m_grid;
    plat::View *m_pDateTimeView = nullptr; // all belong to this view
    plat::Label *m_pDateTimeLabel = nullptr;
    plat::Button *m_pPrevious = nullptr, *m_pNext = nullptr, *m_pToday = nullptr;
    plat::View *m_pDayView = nullptr;
    QList<CalendarItem *> m_cells;
    QList<plat::Label *> m_labels; // bars and marks
    plat::Calls m_calls;
};
