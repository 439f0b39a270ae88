#include "samples/widgets/Attachments.h"

namespace sample {

WidgetList attachmentWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
