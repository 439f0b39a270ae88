/*
 * Runs the line from corner to corner of the control's present bounds, with the sign of the stored
 * height choosing the diagonal.
 */
#include "widgets/shape/FreeLine.h"

QLineF FreeLine::getRectLinePosition() const
{
    const int height = getOriginalRectangle().Height();
    if (height == 0 || !control())
        return StraightLine::getRectLinePosition();
    const QRectF area = control()->bounds();
    return height < 0 ? QLineF(area.bottomLeft(), area.topRight()) : QLineF(area.topLeft(), area.bottomRight());
}
