#include "widgets/shape/Shape.h"

#include "foundation/DashStyle.h"
#include "foundation/GDIMgr.h"
#include "foundation/Kiss.h"
#include "foundation/StringLib.h"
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
    static constexpr int click = 53;
    const Stay stay(this);
    Look::hitTestEnded(touches);
    for (const plat::Finger &touch : touches) {
        if (isAtomTouchContainsPoint(touch.in(getMainView()))) {
            raiseEvent(click);
            return true;
        }
    }
    return false;
}
