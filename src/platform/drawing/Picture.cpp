#include "platform/drawing/Picture.h"

#include <QPainter>

namespace plat {

namespace {

struct Part
{
    double from, length;         // in the picture, in points
    double target, targetLength; // on the painted area
};

// The parts of one axis: the cap, the point that stretches, the rest. Without a cap all stretches.
QList<Part> parts(double length, int cap, double target, double targetLength)
{
    if (cap <= 0 || cap >= length)
        return {{0, length, target, targetLength}};
    const double rest = std::max(0.0, length - cap - 1);
    const double shrink = std::min(1.0, targetLength / (cap + rest)); // too small an area: the ends share it
    const double middle = std::max(0.0, targetLength - cap - rest);
    QList<Part> all{{0, double(cap), target, cap * shrink}};
    if (middle > 0)
        all.append({double(cap), std::min(1.0, length - cap), target + cap, middle});
    if (rest > 0)
        all.append({cap + 1.0, rest, target + targetLength - rest * shrink, rest * shrink});
    return all;
}

} // namespace

void Picture::paint(QPainter &painter, const QRectF &area) const
{
    if (image.isNull() || area.isEmpty())
        return;
    const double scale = image.devicePixelRatio();
    painter.save();
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // Smooth edges would let the ground show between two parts.
    if (painter.transform().type() <= QTransform::TxScale)
        painter.setRenderHint(QPainter::Antialiasing, false);
    const QList<Part> columns = parts(image.width() / scale, left, area.x(), area.width());
    for (const Part &row : parts(image.height() / scale, top, area.y(), area.height()))
        for (const Part &column : columns)
            painter.drawImage(QRectF(column.target, row.target, column.targetLength, row.targetLength), image,
                              QRectF(column.from * scale, row.from * scale, column.length * scale, row.length * scale));
    painter.restore();
}

} // namespace plat
