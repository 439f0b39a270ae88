#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/chart/.
namespace sample {

WidgetList chartWidgets(); // one of each kind

} // namespace sample
