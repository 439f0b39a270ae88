#include "widgets/shape/Shape.h"

#include "engine/widget/Events.h"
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
    if (!attrib || !attrib->isVisible())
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
    {0, 203, &Shape::get_RectProperty, &Shape::set_RectProperty},  // value
    {1, 279, &Shape::get_RectProperty, &Shape::set_RectProperty},  // title
    {2, 323, &Shape::get_RectProperty, &Shape::set_RectProperty},  // alignment
    {3, 431, &Shape::get_RectProperty, &Shape::set_RectProperty},  // vertical alignment
    {4, 337, &Shape::get_RectProperty, &Shape::set_RectProperty},  // thousands separators
    {5, 338, &Shape::get_RectProperty, &Shape::set_RectProperty},  // shows no zero
    {6, 316, &Shape::get_RectProperty, &Shape::set_RectProperty},  // decimal places
    {7, 286, &Shape::get_GdiProperty, &Shape::set_GdiProperty},    // hidden
    {8, 287, nullptr, &Shape::set_GdiProperty},                    // vanish
    {9, 432, &Shape::get_RectProperty, &Shape::set_RectProperty},  // is filled
    {10, 263, &Shape::get_RectProperty, &Shape::set_RectProperty}, // background colour
    {12, 288, &Shape::get_GdiProperty, &Shape::set_GdiProperty},   // font
    {13, 426, &Shape::get_LineProperty, &Shape::set_LineProperty}, // border colour
    {14, 427, &Shape::get_LineProperty, &Shape::set_LineProperty}, // has a border
    {15, 428, &Shape::get_LineProperty, &Shape::set_LineProperty}, // dash style
    {16, 429, &Shape::get_LineProperty, &Shape::set_LineProperty}, // border width
    {18, 302, &Shape::get_RefProperty, nullptr},                   // variable name
    {19, 303, &Shape::get_RefProperty, &Shape::set_RefProperty},   // reference variable
    {21, 305, &Shape::get_RefProperty, &Shape::set_RefProperty},   // formula
    {22, 251, &Shape::get_AtomProperty, &Shape::set_AtomProperty}, // place
    {23, 300, &Shape::get_AtomProperty, &Shape::set_AtomProperty}, // width
    {24, 301, &Shape::get_AtomProperty, &Shape::set_AtomProperty}, // height
    {26, 272, &Shape::get_GdiProperty, &Shape::set_GdiProperty},   // text colour
};

const ScriptAction<Shape> Shape::s_actions[] = {{25, 306, &Shape::raw_MoveAtom}};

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
