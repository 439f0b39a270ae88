#include "samples/widgets/Pictures.h"

#include "samples/widgets/MultiMedia.h"

namespace sample {

WidgetList pictureWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<CMultiMedia>());
    return all;
}

} // namespace sample
