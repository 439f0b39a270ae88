#pragma once

#include "widgets/picture/layer/RectDraw.h"

// The ellipse in a box.
class CircleDraw : public RectDraw
{
public:
    void draw(QPainter &painter) const override;
};
