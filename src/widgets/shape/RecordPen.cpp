/*
 * Turns the pen that a record names into a Draw::Pen, where a width of 0 stands for nothing to
 * draw.
 */
#include "widgets/shape/RecordPen.h"

#include "engine/widget/bases/DecorAttrib.h"
#include "foundation/graphics/DashStyle.h"
#include "foundation/graphics/ObjectPen.h"

namespace {

const Draw::Pen noPen{.color = {}, .width = 0};

} // namespace

Draw::Pen linePen(const DecorAttrib &attrib)
{
    const ObjectPen *pen = attrib.getPen(attrib.getPenKey());
    if (!pen)
        return noPen;
    // Widths lose their fraction, so 2.7 becomes 2 and 0.9 becomes 0. The upper limit keeps the
    // conversion to int within range.
    const int width = pen->getWidth() >= 1 ? int(std::min(pen->getWidth(), 1e6f)) : 0;
    DashStyle dashes; // the lengths stand in a table that outlives this variable
    return {pen->getColor().getColor(), double(width), dashes.getPattern(pen->getDashStyle(), width),
            dashes.getCount(pen->getDashStyle())};
}

Draw::Pen borderPen(const DecorAttrib &attrib)
{
    return attrib.getPenFill() ? linePen(attrib) : noPen;
}
