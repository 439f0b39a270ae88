#include "widgets/calendar/CalendarClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/calendar/Calendar.h"
#include "widgets/calendar/CalendarAtrrib.h"

void registerCalendarClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Calendar>(664);
    RuntimeClasses::add<CalendarAtrrib>(665);
}
