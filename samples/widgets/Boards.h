#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/board/.
namespace sample {

WidgetList boardWidgets(); // one of each kind

} // namespace sample
