/*
 * Holds the settings of a calendar as plain members with defaults, which a form can change before
 * fields() writes them to the archive.
 */
#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/calendar/.
namespace sample {

struct CalendarAttrib : LookAttrib
{
    // These numbers go into the archive as they are, so they must keep their values.
    enum Align { TopLeft = 1, Centre = 32 };

    CalendarAttrib() { id = 665; }

    int titleFontKey = 0, weekdayFontKey = 0, dayFontKey = 0;
    int borderColor = argb(224, 224, 228);
    int titleAlign = Centre, weekdayAlign = Centre, dayAlign = TopLeft;
    int startDateType = 0;
    int firstWeekday = 0; // 1: Monday
    bool hidesTitle = false;
    bool hasBorders = true;
    QString startDate;
    // At -1 no statement is set.
    int selectSqlIndex = -1, insertSqlIndex = -1, updateSqlIndex = -1, deleteSqlIndex = -1;
    int dbIndex = 0;

protected:
    void fields(Archive &archive) const override;
};

struct Calendar : DrawnWidget<CalendarAttrib>
{
    Calendar() : DrawnWidget(664) {}
};

WidgetList calendarWidgets(); // one of each kind

} // namespace sample
