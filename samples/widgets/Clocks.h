#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/clock/.
namespace sample {

WidgetList clockWidgets(); // one of each kind

} // namespace sample
