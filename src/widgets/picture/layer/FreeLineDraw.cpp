#include "widgets/picture/layer/FreeLineDraw.h"

#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

void FreeLineDraw::draw(QPainter &painter) const
{
    const QRectF frame = screenBox();
    const auto placed = [&](QPointF at) {
        return m_bDrawing ? toScreen(at)
                          : paintable(frame.topLeft() + QPointF(at.x() * frame.width(), at.y() * frame.height()));
    };
    QPolygonF line;
    line.reserve(middlePointArray.size() + 2);
    line << placed(point);
    for (const QPointF &middle : middlePointArray)
        line << placed(middle);
    line << placed(endPoint);
    painter.setPen(pen());
    painter.drawPolyline(line);
}

void FreeLineDraw::touchBegan(QPointF at)
{
    RectDraw::touchBegan(at);
    if (edit)
        return;
    m_bDrawing = true;
    point = endPoint = at;
}

void FreeLineDraw::touchMove(QPointF at)
{
    if (edit) {
        RectDraw::touchEnd(at);
        return;
    }
    middlePointArray << at;
    reach(at);
}

void FreeLineDraw::touchEnd(QPointF at)
{
    if (edit) {
        RectDraw::touchEnd(at);
        return;
    }
    m_bDrawing = false;
    reach(at);
    point = toFraction(point);
    endPoint = toFraction(endPoint);
    for (QPointF &middle : middlePointArray)
        middle = toFraction(middle);
}

void FreeLineDraw::getData(LayerBlob &blob) const
{
    RectDraw::getData(blob);
    blob.put(endPoint);
    putBox(blob); // the box stands in the record twice
    blob.put(qint32(middlePointArray.size()));
    for (const QPointF &middle : middlePointArray)
        blob.put(float(middle.x()), float(middle.y()));
}

void FreeLineDraw::setData(LayerBlob &blob)
{
    RectDraw::setData(blob);
    blob.take(endPoint);
    takeBox(blob);
    qint32 count = 0;
    blob.take(count);
    if (!blob.expect(count, 2 * sizeof(float)))
        return;
    middlePointArray.resize(count);
    for (QPointF &middle : middlePointArray) {
        float x = 0, y = 0;
        blob.take(x, y);
        middle = {x, y};
    }
}

void FreeLineDraw::reach(QPointF at)
{
    minX = std::min(minX, float(at.x()));
    maxX = std::max(maxX, float(at.x()));
    minY = std::min(minY, float(at.y()));
    maxY = std::max(maxY, float(at.y()));
    endPoint = at;
}

QPointF FreeLineDraw::toFraction(QPointF own) const
{
    return {maxX > minX ? (own.x() - minX) / (maxX - minX) : 0, maxY > minY ? (own.y() - minY) / (maxY - minY) : 0};
}
