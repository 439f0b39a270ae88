#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/scroll/.
namespace sample {

WidgetList scrollWidgets(); // one of each kind

} // namespace sample
