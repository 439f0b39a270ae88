#include "samples/widgets/Values.h"

namespace sample {

void RatingBarAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(numStars).int32(checkImageKey).int32(uncheckImageKey);
}

WidgetList valueWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<RatingBar>());
    return all;
}

} // namespace sample
