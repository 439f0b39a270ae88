#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/picture/.
namespace sample {

WidgetList pictureWidgets(); // one of each kind

} // namespace sample
