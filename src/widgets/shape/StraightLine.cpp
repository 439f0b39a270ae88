/*
 * Paints one stroke in a ShapeView and serves the script members that lines share. When the view
 * paints, draw() asks the virtual getRectLinePosition() for the end points, so a kind of line can
 * change its course without touching the painting. Pen and visibility are read from the record at
 * that moment, which is why drawItem() has just to ask for a redraw.
 */
#include "widgets/shape/StraightLine.h"

#include "engine/widget/MemberId.h"
#include "engine/widget/bases/DecorAttrib.h"
#include "widgets/shape/RecordPen.h"
#include "widgets/shape/ShapeView.h"

#include <QPainter>

void StraightLine::initControl()
{
    // The callback holds plain pointers to this widget and its view, so it must not run after
    // either is gone. It asks for the bounds at each painting and thus follows a change of size.
    if (auto *view = makeControl<ShapeView>())
        view->draw = [this, view](QPainter &painter) { draw(painter, view->bounds()); };
}

void StraightLine::drawItem()
{
    Look::drawItem();
    if (auto *view = control())
        view->redraw();
}

QLineF StraightLine::getRectLinePosition() const
{
    // This needs no control, so it also serves FreeLine as long as that has none. The stored
    // corners do not follow a view that has grown; the subclasses measure the control for that.
    const VxRectangle stored = getOriginalRectangle();
    return QLineF(stored.Left(), stored.Top(), stored.Right(), stored.Bottom());
}

void StraightLine::draw(QPainter &painter, const QRectF &rect) const
{
    const auto *attrib = getAttrib<DecorAttrib>();
    if (!attrib || attrib->isHidden())
        return;
    const QLineF line = getRectLinePosition();
    // A stroke reaches half its width to both sides of the line. With a pen of 4, a line along the
    // edge of the view shows 2.
    painter.setClipRect(rect, Qt::IntersectClip);
    // The pen comes from linePen() and not borderPen(), so the record's border switch does not
    // hide a line.
    Draw::drawLine(&painter, linePen(*attrib), line.p1(), line.p2());
}

// Scripts

const ScriptMember<StraightLine> StraightLine::s_members[] = {
    // short number, id, read, write
    {0, MemberId::BorderColour, &StraightLine::get_LineProperty, &StraightLine::set_LineProperty},
    {1, MemberId::HasBorder, &StraightLine::get_LineProperty, &StraightLine::set_LineProperty},
    {2, MemberId::DashStyle, &StraightLine::get_LineProperty, &StraightLine::set_LineProperty},
    {3, MemberId::BorderWidth, &StraightLine::get_LineProperty, &StraightLine::set_LineProperty},
    {5, MemberId::VariableName, &StraightLine::get_RefProperty, nullptr},
    {9, MemberId::Width, &StraightLine::get_AtomProperty, &StraightLine::set_AtomProperty},
    {12, MemberId::Hidden, &StraightLine::get_GdiProperty, &StraightLine::set_GdiProperty},
    {13, MemberId::Vanish, nullptr, &StraightLine::set_GdiProperty},
};

const ScriptAction<StraightLine> StraightLine::s_actions[] = {{11, MemberId::Move, &StraightLine::raw_MoveAtom}};

ScriptResult StraightLine::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    // These short numbers are not those of Shape: 0 is the border colour here and the value there.
    // VHLine looks in its own table first and comes here for the rest.
    return readMember(*this, s_members, id, args, value);
}

ScriptResult StraightLine::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult StraightLine::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}
