#pragma once

#include "widgets/picture/layer/CircleDraw.h"

// A number in an ellipse. It opens a section: itself and the objects after it, up to the next marker.
class LayerNumberDraw : public CircleDraw
{
public:
    void draw(QPainter &painter) const override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    int layerIndex = 0;
};
