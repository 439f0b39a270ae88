#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/attachment/.
namespace sample {

WidgetList attachmentWidgets(); // one of each kind

} // namespace sample
