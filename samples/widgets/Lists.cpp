#include "samples/widgets/Lists.h"

namespace sample {

WidgetList listWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
