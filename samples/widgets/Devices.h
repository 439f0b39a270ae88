#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/device/.
namespace sample {

WidgetList deviceWidgets(); // one of each kind

} // namespace sample
