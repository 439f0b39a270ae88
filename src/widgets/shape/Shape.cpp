#include "widgets/shape/Shape.h"

#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/DashStyle.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "widgets/shape/ShapeView.h"
#include "widgets/shape/SquareAttrib.h"

void Shape::initControl()
{
    auto *view = makeControl<ShapeView>();
    if (view)
        view->draw = [this, view](QPainter &painter) { draw(painter, view->bounds()); };
}

void Shape::drawItem()
{
    Look::drawItem();
    if (auto *view = control())
        view->redraw();
}

void Shape::draw(QPainter &painter, const QRectF &rect) const
{
    const auto *attrib = getAttrib<SquareAttrib>();
    if (!attrib || attrib->isHidden())
        return;
    Draw::Pen pen{.color = {}};
    DashStyle dashes; // lives as long as the pen that names its lengths
    if (const ObjectPen *object = attrib->getPenFill() ? attrib->getPen(attrib->getPenKey()) : nullptr) {
        const int width = int(object->getWidth());
        pen = {object->getColor().getColor(), double(width), dashes.getPattern(object->getDashStyle(), width),
               dashes.getCount(object->getDashStyle())};
    }
    const ObjectBrush *brush = attrib->getBrushFill() ? attrib->getBrush(attrib->getBrushKey()) : nullptr;
    drawShape(&painter, rect, pen, brush ? brush->getColor().getColor() : QColor());

    if (const ObjectFont *font = attrib->getFont(attrib->getGDIKey(Attrib::FontKind)))
        Draw::drawText(&painter, rect, getDisplayValue(), textFont(font->getFont()), font->getColor().getColor(),
                       attrib->text().alignment, attrib->text().lineAlignment);
}

QString Shape::getDisplayValue() const
{
    const auto *attrib = getAttrib<SquareAttrib>();
    if (!attrib)
        return "";
    const ShapeText &text = attrib->text();
    if (!StringLib::isNumber(text.title))
        return text.title;
    if (text.notZero && Kiss::toInt32(text.title) == 0)
        return "";
    QString value = text.title;
    if (text.notZero || text.insertComma || Kiss::toInt32(text.prime) != 0)
        value = StringLib::handlePeriod(value, text.prime);
    return text.insertComma ? StringLib::insertComma(value) : value;
}

bool Shape::hitTestEnded(const plat::Fingers &touches)
{
    const Stay stay(this);
    Look::hitTestEnded(touches);
    for (const plat::Finger &touch : touches) {
        if (isAtomTouchContainsPoint(touch.in(getMainView()))) {
            raiseEvent(WidgetEvent::Click);
            return true;
        }
    }
    return false;
}

// Scripts

const ScriptMember<Shape> Shape::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {1, MemberId::Title, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {2, MemberId::Alignment, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {3, MemberId::VerticalAlignment, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {4, MemberId::ThousandsSeparators, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {5, MemberId::HidesZero, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {6, MemberId::DecimalPlaces, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {7, MemberId::Hidden, &Shape::get_GdiProperty, &Shape::set_GdiProperty},
    {8, MemberId::Vanish, nullptr, &Shape::set_GdiProperty},
    {9, MemberId::IsFilled, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {10, MemberId::BackColour, &Shape::get_RectProperty, &Shape::set_RectProperty},
    {12, MemberId::Font, &Shape::get_GdiProperty, &Shape::set_GdiProperty},
    {13, MemberId::BorderColour, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {14, MemberId::HasBorder, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {15, MemberId::DashStyle, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {16, MemberId::BorderWidth, &Shape::get_LineProperty, &Shape::set_LineProperty},
    {18, MemberId::VariableName, &Shape::get_RefProperty, nullptr},
    {19, MemberId::ReferenceVariable, &Shape::get_RefProperty, &Shape::set_RefProperty},
    {21, MemberId::Formula, &Shape::get_RefProperty, &Shape::set_RefProperty},
    {22, MemberId::Place, &Shape::get_AtomProperty, &Shape::set_AtomProperty},
    {23, MemberId::Width, &Shape::get_AtomProperty, &Shape::set_AtomProperty},
    {24, MemberId::Height, &Shape::get_AtomProperty, &Shape::set_AtomProperty},
    {26, MemberId::TextColour, &Shape::get_GdiProperty, &Shape::set_GdiProperty},
};

const ScriptAction<Shape> Shape::s_actions[] = {{25, MemberId::Move, &Shape::raw_MoveAtom}};

bool Shape::serves(int number) const
{
    const ScriptMember<Shape> *member = findMember(s_members, number);
    return member && !lacksMember(member->id);
}

ScriptResult Shape::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return serves(id) ? readMember(*this, s_members, id, args, value) : ScriptResult::NotServed;
}

ScriptResult Shape::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return serves(id) ? writeMember(*this, s_members, id, args, value) : ScriptResult::NotServed;
}

ScriptResult Shape::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}
