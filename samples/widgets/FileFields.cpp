#include "samples/widgets/FileFields.h"

namespace sample {

WidgetList fileWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
