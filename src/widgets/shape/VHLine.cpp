/*
 * Keeps a level or upright line as thick as its pen. drawItem() fits the views to the pen's width,
 * and getRectLinePosition() runs the stroke through the middle of that thickness, so both must
 * take the width from linePen(). To scripts it adds the place, and it ignores a new width for an
 * upright line.
 */
#include "widgets/shape/VHLine.h"

#include "engine/widget/MemberId.h"
#include "engine/widget/bases/DecorAttrib.h"
#include "widgets/shape/RecordPen.h"

// The place can be read but not written: there is no writer here, and the table of StraightLine,
// which serves the writing, does not list it.
const ScriptMember<VHLine> VHLine::s_members[] = {{8, MemberId::Place, &VHLine::get_AtomProperty, nullptr}};

void VHLine::drawItem()
{
    StraightLine::drawItem();
    const auto *attrib = getAttrib<DecorAttrib>();
    // A hidden line keeps its size until it is drawn visibly again.
    if (control() && attrib && !attrib->isHidden())
        setAtomViewSize(linePen(*attrib).width);
}

ScriptResult VHLine::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return findMember(s_members, id) ? readMember(*this, s_members, id, args, value)
                                     : StraightLine::getProperty(id, args, value);
}

// A line that gets a width would no longer be upright: the width of its view comes from the pen.
ScriptResult VHLine::set_AtomProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    // The script is told Done although nothing changes, so it sees no failure.
    return id == MemberId::Width && isUpright() && !isLevel() ? ScriptResult::Done
                                                              : StraightLine::set_AtomProperty(id, args, value);
}

QLineF VHLine::getRectLinePosition() const
{
    const VxRectangle stored = getOriginalRectangle();
    const auto *attrib = getAttrib<DecorAttrib>();
    // A pen of 4 puts the line at 2, and the stroke covers 0 to 4, the whole thickness of the
    // view.
    const double middle = attrib ? linePen(*attrib).width / 2 : 0;           // the view is as thick as the pen
    const QSizeF length = control() ? control()->bounds().size() : QSizeF(); // the line may have grown with another
    // A line can count as level and upright at once. The stored width then decides: 0 makes it
    // upright, anything else level.
    if (isLevel() && (!isUpright() || stored.Width() != 0))
        return QLineF(0, middle, length.width(), middle);
    return isUpright() ? QLineF(middle, 0, middle, length.height()) : StraightLine::getRectLinePosition();
}

void VHLine::setAtomViewSize(double thickness)
{
    for (plat::View *view : {control(), isScrollBinded() ? nullptr : getAtomView()}) { // a row keeps its size
        if (!view)
            continue;
        QRectF bounds = view->bounds();
        if (isLevel())
            bounds.setHeight(thickness);
        else if (isUpright())
            bounds.setWidth(thickness);
        if (bounds == view->bounds())
            continue;
        // New bounds can move the top left corner, so the position is corrected by the difference.
        // If the position marks the centre, a view at top 20 that shrinks from a height of 10 to 4
        // would land at 23; adding 20 - 23 brings it back to 20.
        const QPointF corner = view->frame().topLeft();
        view->setBounds(bounds);
        view->setPosition(view->state().position + corner - view->frame().topLeft());
    }
}
