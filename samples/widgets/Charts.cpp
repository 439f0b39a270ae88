#include "samples/widgets/Charts.h"

namespace sample {

WidgetList chartWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
