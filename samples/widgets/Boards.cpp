#include "samples/widgets/Boards.h"

namespace sample {

WidgetList boardWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
