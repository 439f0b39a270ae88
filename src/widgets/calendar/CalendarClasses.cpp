#include "widgets/calendar/CalendarClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/calendar/Calendar.h"
#include "widgets/calendar/CalendarAtrrib.h"

void registerCalendarClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Calendar>(664);
    RecordClasses::add<CalendarAtrrib>(665);
}
