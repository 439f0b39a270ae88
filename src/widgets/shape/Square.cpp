/*
 * Paints a plain rectangle and lets callers replace the title in the record, with a refresh after
 * it.
 */
#include "widgets/shape/Square.h"

#include "widgets/shape/SquareAttrib.h"

void Square::setContentString(const QString &text, bool)
{
    if (auto *attrib = getAttrib<SquareAttrib>())
        attrib->shapeText()->title = text;
    refresh();
}

void Square::drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const
{
    Draw::drawRectangle(painter, rect, pen, brush);
}
