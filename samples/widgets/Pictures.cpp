/*
 * Builds a new widget of each picture kind, with its default settings, and returns them in a fixed
 * order.
 */
#include "samples/widgets/Pictures.h"

#include "samples/widgets/MultiMedia.h"
#include "samples/widgets/PictureFields.h"

namespace sample {

WidgetList pictureWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<CMultiMedia>());
    all.push_back(std::make_shared<Scan>());
    all.push_back(std::make_shared<ServerPicture>());
    return all;
}

} // namespace sample
