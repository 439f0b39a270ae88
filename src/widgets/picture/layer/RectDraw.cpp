#include "widgets/picture/layer/RectDraw.h"

#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

void RectDraw::draw(QPainter &painter) const
{
    painter.setPen(pen());
    painter.drawRect(objectRect());
}

bool RectDraw::isTouches(QPointF at) const
{
    const QPointF own = toObject(at);
    const auto isBetween = [](float value, float a, float b) {
        return std::min(a, b) < value && value < std::max(a, b);
    };
    return isBetween(float(own.x()), minX, maxX) && isBetween(float(own.y()), minY, maxY);
}

void RectDraw::touchBegan(QPointF at)
{
    DrawObject::touchBegan(at);
    if (edit)
        return;
    minX = maxX = float(at.x());
    minY = maxY = float(at.y());
}

void RectDraw::touchEnd(QPointF at)
{
    if (!edit) {
        maxX = float(at.x());
        maxY = float(at.y());
        return;
    }
    if (m_editMode == Whole) {
        const QPointF way = dragTo(at);
        minX += float(way.x());
        maxX += float(way.x());
        minY += float(way.y());
        maxY += float(way.y());
        return;
    }
    const QPointF own = toObject(at);
    if (m_editMode == Left || m_editMode == TopLeft || m_editMode == BottomLeft)
        minX = float(own.x());
    if (m_editMode == Right || m_editMode == TopRight || m_editMode == BottomRight)
        maxX = float(own.x());
    if (m_editMode == Top || m_editMode == TopLeft || m_editMode == TopRight)
        minY = float(own.y());
    if (m_editMode == Bottom || m_editMode == BottomLeft || m_editMode == BottomRight)
        maxY = float(own.y());
}

void RectDraw::getData(LayerBlob &blob) const
{
    DrawObject::getData(blob);
    putBox(blob);
}

void RectDraw::setData(LayerBlob &blob)
{
    DrawObject::setData(blob);
    takeBox(blob);
}

QList<DrawObject::Grip> RectDraw::grips() const
{
    return {{TopLeft, {minX, minY}}, {Top, {midX(), minY}},      {TopRight, {maxX, minY}}, {Left, {minX, midY()}},
            {Right, {maxX, midY()}}, {BottomLeft, {minX, maxY}}, {Bottom, {midX(), maxY}}, {BottomRight, {maxX, maxY}}};
}

QRectF RectDraw::screenBox() const
{
    return {toScreen({minX, minY}), toScreen({maxX, maxY})};
}

void RectDraw::putBox(LayerBlob &blob) const
{
    blob.put(minX, midX(), maxX, minY, midY(), maxY);
}

void RectDraw::takeBox(LayerBlob &blob)
{
    float middle = 0; // follows from the edges
    blob.take(minX, middle, maxX, minY, middle, maxY);
}
