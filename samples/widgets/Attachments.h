#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/attachment/.
namespace sample {

struct SignalAttrib : InputScndAttrib
{
    SignalAttrib() { id = 96; }
};

// A paper clip. Its reference name is that of the text input with the document code.
using Signal = PlainWidget<SignalAttrib, 60>;

WidgetList attachmentWidgets(); // one of each kind

} // namespace sample
