#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/value/.
namespace sample {

struct RatingBarAttrib : InputScndAttrib
{
    RatingBarAttrib() { id = 725; }

    int numStars = 5;
    int checkImageKey = -1;
    int uncheckImageKey = -1;

protected:
    void fields(Archive &archive) const override;
};

using RatingBar = PlainWidget<RatingBarAttrib, 724>;

WidgetList valueWidgets(); // one of each kind

} // namespace sample
