#include "widgets/picture/layer/ImageDraw.h"

#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

void ImageDraw::draw(QPainter &painter) const
{
    drawPicture(painter, 0, lineColor.toColor());
}

void ImageDraw::getData(LayerBlob &blob) const
{
    RectDraw::getData(blob);
    blob.put(plat::png(image), border);
}

void ImageDraw::setData(LayerBlob &blob)
{
    RectDraw::setData(blob);
    QByteArray bytes;
    blob.take(bytes, border);
    image = plat::decoded(bytes);
}

void ImageDraw::drawPicture(QPainter &painter, int leftTurns, const QColor &borderColour) const
{
    const QRectF frame = objectRect();
    if (!image.isNull() && !frame.isEmpty()) {
        QRectF upright({}, leftTurns % 2 ? frame.size().transposed() : frame.size());
        upright.moveCenter({0, 0});
        painter.save();
        painter.translate(frame.center());
        painter.rotate(-90 * leftTurns);
        painter.drawImage(upright, image);
        painter.restore();
    }
    if (border) {
        painter.setPen(QPen(borderColour, 1));
        painter.drawRect(frame);
    }
}
