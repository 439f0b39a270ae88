#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/ebook/.
namespace sample {

WidgetList ebookWidgets(); // one of each kind

} // namespace sample
