#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/calendar/.
namespace sample {

WidgetList calendarWidgets(); // one of each kind

} // namespace sample
