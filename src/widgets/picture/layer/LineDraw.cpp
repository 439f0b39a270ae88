#include "widgets/picture/layer/LineDraw.h"

#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

#include <cmath>

void LineDraw::draw(QPainter &painter) const
{
    painter.setPen(pen());
    painter.drawLine(toScreen(point), toScreen(endPoint));
}

bool LineDraw::isTouches(QPointF at) const
{
    const QPointF own = toObject(at);
    if (QLineF(point, own).length() + QLineF(endPoint, own).length() > QLineF(point, endPoint).length() + 2 * kReach)
        return false;
    // The line is ax + by + c = 0, in whole numbers.
    const double a = std::trunc(endPoint.y() - point.y());
    const double b = std::trunc(point.x() - endPoint.x());
    const double c = std::trunc(point.y() * endPoint.x() - point.x() * endPoint.y());
    return std::abs(a * own.x() + b * own.y() + c) < kReach * std::hypot(a, b);
}

void LineDraw::touchBegan(QPointF at)
{
    DrawObject::touchBegan(at);
    if (!edit)
        point = endPoint = at;
}

void LineDraw::touchEnd(QPointF at)
{
    if (!edit) {
        endPoint = at;
    } else if (m_editMode == Whole) {
        const QPointF way = dragTo(at);
        point += way;
        endPoint += way;
    } else if (m_editMode == Start) {
        point = toObject(at);
    } else if (m_editMode == End) {
        endPoint = toObject(at);
    }
}

void LineDraw::getData(LayerBlob &blob) const
{
    DrawObject::getData(blob);
    blob.put(endPoint);
}

void LineDraw::setData(LayerBlob &blob)
{
    DrawObject::setData(blob);
    blob.take(endPoint);
}
