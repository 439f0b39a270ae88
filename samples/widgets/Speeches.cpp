#include "samples/widgets/Speeches.h"

namespace sample {

WidgetList speechWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
