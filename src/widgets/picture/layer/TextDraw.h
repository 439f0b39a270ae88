#pragma once

#include "widgets/picture/layer/RectDraw.h"

// A text, wrapped in its box.
class TextDraw : public RectDraw
{
public:
    void draw(QPainter &painter) const override;
    void touchEnd(QPointF at) override;
    void getData(LayerBlob &blob) const override;
    void setData(LayerBlob &blob) override;

    QString text;
    int fontSize = 15; // at line width 1 and zoom 1
};
