#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/list/.
namespace sample {

WidgetList listWidgets(); // one of each kind

} // namespace sample
