#pragma once

#include "platform/view/View.h"
#include "widgets/calendar/CalendarAtrrib.h"

#include <QDate>

namespace plat {
class Label;
}

// The cell of a day: its number, on a round backing when it is today, and its lunar date when asked for.
class CalendarItem : public plat::View
{
public:
    CalendarItem(const QRectF &frame, const CalendarAtrrib::Band &look);

    void setDay(QDate date, bool isOfMonth); // an invalid date leaves the cell empty
    void setToday(bool isToday);
    void setForeground(const QColor &colour);
    QColor getBackground() const { return state().background; }
    void setLunarHidden(bool hidden);

private:
    QDate m_date;
    plat::View *m_pContent; // all belong to this view
    plat::View *m_pDayLabelBackground;
    plat::Label *m_pDayLabel;
    plat::Label *m_pDayLunar;
};
