#pragma once

#include "widgets/picture/layer/RectDraw.h"

#include <QImage>

// A picture that fills its box.
class ImageDraw : public RectDraw
{
public:
    void draw(QPainter &painter) const override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    QImage image;
    bool border = false;

protected:
    void drawPicture(QPainter &painter, int leftTurns, const QColor &borderColour) const;
};
