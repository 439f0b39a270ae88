#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/payment/.
namespace sample {

WidgetList paymentWidgets(); // one of each kind

} // namespace sample
