#include "widgets/picture/layer/TextDraw.h"

#include "platform/drawing/Drawing.h"
#include "widgets/picture/layer/LayerBlob.h"

#include <QPainter>

void TextDraw::draw(QPainter &painter) const
{
    painter.setFont(font(fontSize));
    painter.setPen(lineColor.toColor());
    plat::drawText(painter, objectRect(), text, Qt::AlignLeft);
}

void TextDraw::touchEnd(QPointF at)
{
    if (!edit) { // a new box has room for the whole text beyond the finger
        const QSizeF size = plat::textSize(text, font(fontSize), kTextRoom);
        at += QPointF(size.width() + 20, size.height());
    }
    RectDraw::touchEnd(at);
}

void TextDraw::getData(LayerBlob &blob) const
{
    RectDraw::getData(blob);
    blob.put(text, fontSize);
}

void TextDraw::setData(LayerBlob &blob)
{
    RectDraw::setData(blob);
    blob.take(text, fontSize);
}
