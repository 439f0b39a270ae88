#include "samples/widgets/Socials.h"

namespace sample {

WidgetList socialWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
