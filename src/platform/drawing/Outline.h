#pragma once

#include <QRectF>

class QBrush;
class QColor;
class QPainter;

namespace plat {

// The rectangle of a view, rounded or not. Smooth curves take longer than all else in a small widget, and a form has
// few different ones: they are painted once and copied from then on.
struct Outline
{
    QRectF bounds;
    double corner = 0;

    bool operator==(const Outline &) const = default;
    void fill(QPainter &painter, const QBrush &brush) const;
    void stroke(QPainter &painter, double width, const QColor &colour) const; // along the inner side
    void clearAround(QPainter &painter) const; // in a picture that reaches less than 2 points beyond it
};

} // namespace plat
