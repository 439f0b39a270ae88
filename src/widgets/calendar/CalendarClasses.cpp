#include "widgets/calendar/CalendarClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerCalendarClasses()
{
    // In the order of their numbers.
}
