#pragma once

#include "widgets/picture/layer/RectDraw.h"

// A free-hand stroke. Once it is finished its points are fractions of its box, so that they follow the box.
class FreeLineDraw : public RectDraw
{
public:
    void draw(QPainter &painter) const override;
    void touchBegan(QPointF at) override;
    void touchMove(QPointF at) override;
    void touchEnd(QPointF at) override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    QPointF endPoint;
    QList<QPointF> middlePointArray;

private:
    void reach(QPointF at);
    QPointF toFraction(QPointF own) const;

    bool m_bDrawing = false;
};
