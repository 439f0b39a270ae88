#include "samples/widgets/Payments.h"

namespace sample {

WidgetList paymentWidgets()
{
    WidgetList all;
    return all;
}

} // namespace sample
