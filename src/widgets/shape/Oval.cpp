/*
 * Paints an ellipse and claims an ended touch even when it lies outside and raises no click.
 */
#include "widgets/shape/Oval.h"

bool Oval::hitTestEnded(const plat::Fingers &touches)
{
    Shape::hitTestEnded(touches);
    return true;
}

void Oval::drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const
{
    Draw::drawOval(painter, rect, pen, brush);
}
