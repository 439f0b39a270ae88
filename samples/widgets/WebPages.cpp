#include "samples/widgets/WebPages.h"

namespace sample {

WidgetList webWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
