/*
 * Writes the one record that all three shapes here share, the base fields first, and lists a new
 * widget of each kind.
 */
#include "samples/widgets/Shapes.h"

#include "samples/widgets/Decorations.h"

namespace sample {

void SquareAttrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(fontKey).text(title).int32(alignment).int32(lineAlignment).text(decimals);
    archive.boolean(comma).boolean(notZero);
    // The link fields count on a "__CAttrib" of 106 or more: at 105 this part ends with notZero,
    // whatever the link members hold.
    if (archive.version("__CAttrib") >= 106)
        archive.int32(linkType).text(linkForm).text(linkFormPath).text(linkUrl).boolean(newWindow).text(linkData);
}

WidgetList shapeWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<DecorImage>());
    all.push_back(std::make_shared<FreeLine>());
    all.push_back(std::make_shared<Oval>());
    all.push_back(std::make_shared<RoundSquare>());
    all.push_back(std::make_shared<Square>());
    all.push_back(std::make_shared<VHLine>());
    return all;
}

} // namespace sample
