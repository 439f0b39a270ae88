#include "widgets/picture/layer/CircleDraw.h"

#include <QPainter>

void CircleDraw::draw(QPainter &painter) const
{
    painter.setPen(pen());
    painter.drawEllipse(objectRect());
}
