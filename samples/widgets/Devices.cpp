#include "samples/widgets/Devices.h"

namespace sample {

WidgetList deviceWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
