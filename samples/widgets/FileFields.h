#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/file/.
namespace sample {

WidgetList fileWidgets(); // one of each kind

} // namespace sample
