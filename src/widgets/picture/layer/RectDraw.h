#pragma once

#include "widgets/picture/layer/DrawObject.h"

#include <QRectF>

// A rectangle, and the base of all shapes that lie in a box.
class RectDraw : public DrawObject
{
public:
    void draw(QPainter &painter) const override;
    bool isTouches(QPointF at) const override;
    void touchBegan(QPointF at) override;
    void touchEnd(QPointF at) override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    QRectF box() const { return {QPointF(minX, minY), QPointF(maxX, maxY)}; }
    float midX() const { return (minX + maxX) * 0.5f; }
    float midY() const { return (minY + maxY) * 0.5f; }

    float minX = 0, maxX = 0, minY = 0, maxY = 0; // a drag may leave min above max

protected:
    static constexpr QSizeF kTextRoom{320, 480}; // in which texts are measured

    QList<Grip> grips() const override;
    QRectF screenBox() const; // keeps the direction of the box
    QRectF objectRect() const { return screenBox().normalized(); }
    void putBox(LayerBlob &blob) const;
    void takeBox(LayerBlob &blob);
};
