#include "samples/widgets/Maps.h"

namespace sample {

WidgetList mapWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
