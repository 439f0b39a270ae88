#pragma once

#include "widgets/shape/Shape.h"

// A rectangle with a text, such as a title of the form.
class Square : public Shape
{
    STORED_CLASS(Square, Shape)
public:
    void setContentString(const QString &text, bool changeFlag) override;

protected:
    void drawShape(QPainter *painter, const QRectF &rect, const Draw::Pen &pen, const QColor &brush) const override;
};
