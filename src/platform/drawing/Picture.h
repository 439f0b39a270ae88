#pragma once

#include <QImage>

class QPainter;

namespace plat {

// A picture with stretch caps: `left` and `top` points keep their size, the next point stretches. 0, 0: all stretches.
struct Picture
{
    Picture(const QImage &image = {}, int left = 0, int top = 0) : image(image), left(left), top(top) {}
    QImage image;
    int left, top;
    void paint(QPainter &painter, const QRectF &area) const;
};

} // namespace plat
