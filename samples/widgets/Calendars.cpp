#include "samples/widgets/Calendars.h"

namespace sample {

WidgetList calendarWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
