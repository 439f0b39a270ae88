#pragma once

#include "platform/view/View.h"

// Paints one shape of a form.
class ShapeView : public plat::View
{
public:
    std::function<void(QPainter &)> draw; // called with the shape's own coordinates

    void paint(QPainter &painter) override
    {
        if (draw)
            draw(painter);
    }
};
