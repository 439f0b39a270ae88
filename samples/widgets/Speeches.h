#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/speech/.
namespace sample {

WidgetList speechWidgets(); // one of each kind

} // namespace sample
