#include "samples/widgets/EBooks.h"

namespace sample {

WidgetList ebookWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
