#include "samples/widgets/Chats.h"

namespace sample {

WidgetList chatWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
