#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/social/.
namespace sample {

WidgetList socialWidgets(); // one of each kind

} // namespace sample
