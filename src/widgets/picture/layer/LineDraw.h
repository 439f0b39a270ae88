#pragma once

#include "widgets/picture/layer/DrawObject.h"

// A straight line from `point` to `endPoint`.
class LineDraw : public DrawObject
{
public:
    void draw(QPainter &painter) const override;
    bool isTouches(QPointF at) const override;
    void touchBegan(QPointF at) override;
    void touchEnd(QPointF at) override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    QPointF endPoint;

protected:
    QList<Grip> grips() const override { return {{Start, point}, {End, endPoint}}; }
};
