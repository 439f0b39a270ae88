#include "samples/widgets/Scrolls.h"

namespace sample {

WidgetList scrollWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
