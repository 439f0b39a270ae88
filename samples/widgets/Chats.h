#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/chat/.
namespace sample {

WidgetList chatWidgets(); // one of each kind

} // namespace sample
