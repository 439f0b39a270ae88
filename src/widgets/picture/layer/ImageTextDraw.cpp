#include "widgets/picture/layer/ImageTextDraw.h"

#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

void ImageTextDraw::rotate()
{
    putInOrder();
    m_nRotationFalg = (m_nRotationFalg + 1) % 4;
    const float width = maxX - minX, height = maxY - minY;
    minY += height - width;
    maxX = minX + height;
}

void ImageTextDraw::draw(QPainter &painter) const
{
    drawPicture(painter, m_nRotationFalg, Qt::black);
    const QRectF frame = objectRect();
    painter.setFont(font(fontSize));
    painter.setPen(lineColor.toColor());
    const double height = plat::textSize(text, painter.font(), frame.size()).height();
    plat::drawText(painter, {frame.left(), frame.top() - height, frame.width(), height}, text, Qt::AlignHCenter);
}

void ImageTextDraw::touchEnd(QPointF at)
{
    ImageDraw::touchEnd(at);
    putInOrder();
}

void ImageTextDraw::getData(LayerBlob &blob) const
{
    ImageDraw::getData(blob);
    blob.put(text, fontSize);
}

void ImageTextDraw::setData(LayerBlob &blob)
{
    ImageDraw::setData(blob);
    blob.take(text, fontSize);
    putInOrder();
}

void ImageTextDraw::putInOrder()
{
    if (minX > maxX)
        std::swap(minX, maxX);
    if (minY > maxY)
        std::swap(minY, maxY);
}
