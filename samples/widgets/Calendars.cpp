/*
 * Writes the attributes of a calendar to an archive, base values first and then its own in a fixed
 * order, and makes a list with one calendar.
 */
#include "samples/widgets/Calendars.h"

namespace sample {

void CalendarAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(titleFontKey).int32(weekdayFontKey).int32(dayFontKey).int32(borderColor);
    archive.int32(titleAlign).int32(weekdayAlign).int32(dayAlign).int32(startDateType).int32(firstWeekday);
    archive.boolean(hidesTitle).boolean(hasBorders).text(startDate);
    // Version 100 gets the four statement numbers without dbIndex, 101 gets both, and older ones
    // get neither.
    if (archive.version("__CalendarAttrib") >= 100)
        archive.int32(selectSqlIndex).int32(insertSqlIndex).int32(updateSqlIndex).int32(deleteSqlIndex);
    if (archive.version("__CalendarAttrib") >= 101)
        archive.int32(dbIndex);
}

WidgetList calendarWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<Calendar>());
    return all;
}

} // namespace sample
