#include "samples/widgets/Pictures.h"

namespace sample {

WidgetList pictureWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
