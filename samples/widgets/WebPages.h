#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/web/.
namespace sample {

WidgetList webWidgets(); // one of each kind

} // namespace sample
