#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/map/.
namespace sample {

WidgetList mapWidgets(); // one of each kind

} // namespace sample
