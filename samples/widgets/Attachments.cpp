/*
 * Puts one new Signal into a fresh list at each call.
 */
#include "samples/widgets/Attachments.h"

namespace sample {

WidgetList attachmentWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<Signal>());
    return all;
}

} // namespace sample
