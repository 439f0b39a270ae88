#pragma once

#include "widgets/picture/layer/ImageDraw.h"

// A picture with a caption above it. It can be turned; the turned box is stored, the turn is not.
class ImageTextDraw : public ImageDraw
{
public:
    void rotate(); // a quarter to the left; the lower left corner stays

    void draw(QPainter &painter) const override;
    void touchEnd(QPointF at) override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    QString text;
    int fontSize = 15; // at line width 1 and zoom 1

private:
    void putInOrder();

    int m_nRotationFalg = 0; // quarter turns, 0 to 3
};
