#include "samples/widgets/Clocks.h"

namespace sample {

WidgetList clockWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
