#include "widgets/picture/layer/LayerNumberDraw.h"

#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

void LayerNumberDraw::draw(QPainter &painter) const
{
    CircleDraw::draw(painter);
    const QRectF frame = objectRect();
    const QString number = QString::number(layerIndex);
    painter.setFont(font(15));
    painter.setPen(lineColor.toColor());
    const double height = plat::textSize(number, painter.font(), kTextRoom).height();
    plat::drawText(painter, {frame.left(), frame.center().y() - height / 2, frame.width(), height}, number,
                   Qt::AlignHCenter);
}

void LayerNumberDraw::getData(LayerBlob &blob) const
{
    CircleDraw::getData(blob);
    blob.put(layerIndex);
}

void LayerNumberDraw::setData(LayerBlob &blob)
{
    CircleDraw::setData(blob);
    blob.take(layerIndex);
}
