#include "platform/drawing/Outline.h"

#include <QCache>
#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>

namespace plat {

namespace {

constexpr double kRim = 2;          // points around the outline that may be painted on
constexpr int kLargest = 128'000;   // pixels of one stamp; around more room the curve itself is quicker
constexpr int kAllKept = 2'000'000; // pixels of all stamps

// All that the pixels of a stamp depend on.
struct Look
{
    std::array<double, 5> measures; // pixels for a point, width, height, corner, width of the line
    quint64 colour;

    bool operator==(const Look &) const = default;
    friend size_t qHash(const Look &look, size_t seed)
    {
        return qHashMulti(seed, qHashRange(look.measures.begin(), look.measures.end()), look.colour);
    }
};

bool isWhole(double number)
{
    return std::abs(number - std::round(number)) < 1e-6;
}

// The pixels between the left and the right corners that neither a line nor the outside reaches.
QRect hollowOf(const Outline &outline, double line, double scale)
{
    const auto pixels = [scale](double points) { // a form may name any size
        return int(std::clamp<double>(std::ceil(points * scale), 0, kLargest)) + 1;
    };
    const int down = line > 0 ? pixels(line) : 0;
    const int across = std::max(down, pixels(outline.corner));
    const QSizeF size = outline.bounds.size() * scale;
    return {across, down, int(size.width()) - 2 * across, int(size.height()) - 2 * down};
}

std::array<QRect, 4> partsAround(const QRect &hollow, const QRect &all)
{
    if (hollow.isEmpty())
        return {all};
    return {QRect(all.topLeft(), QPoint(hollow.left() - 1, all.bottom())),
            QRect(QPoint(hollow.right() + 1, all.top()), all.bottomRight()),
            QRect(QPoint(hollow.left(), all.top()), QPoint(hollow.right(), hollow.top() - 1)),
            QRect(QPoint(hollow.left(), hollow.bottom() + 1), QPoint(hollow.right(), all.bottom()))};
}

// Gives what `paint` would give, from a picture where the outline begins at a whole pixel and is not distorted.
void stamp(QPainter &painter, const Outline &outline, double line, const QColor &colour,
           const std::function<void(QPainter &)> &paint)
{
    const QTransform device = painter.deviceTransform();
    const double scale = device.m11();
    const QRectF place = device.mapRect(outline.bounds);
    if (device.type() > QTransform::TxScale || scale <= 0 || scale != device.m22() || !isWhole(place.x()) ||
        !isWhole(place.y()) || (place.width() + 2 * kRim * scale) * (place.height() + 2 * kRim * scale) > kLargest) {
        painter.setRenderHint(QPainter::Antialiasing);
        paint(painter);
        return;
    }

    static QCache<Look, QImage> stamps(kAllKept);
    const int rim = int(std::ceil(kRim * scale));
    const Look look{{scale, outline.bounds.width(), outline.bounds.height(), outline.corner, line}, colour.rgba64()};
    QImage image = stamps.contains(look) ? *stamps[look] : QImage();
    if (image.isNull()) {
        image = QImage(int(std::ceil(place.width())) + 2 * rim, int(std::ceil(place.height())) + 2 * rim,
                       QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QPainter own(&image);
        own.setRenderHint(QPainter::Antialiasing);
        own.translate(rim, rim);
        own.scale(scale, scale);
        own.translate(-outline.bounds.topLeft());
        paint(own);
        own.end();
        stamps.insert(look, new QImage(image), image.width() * image.height());
    }
    painter.setTransform(device.inverted(), true);
    const QPoint at = place.topLeft().toPoint() - QPoint(rim, rim);
    for (const QRect &part : partsAround(hollowOf(outline, line, scale).translated(rim, rim), image.rect()))
        if (!part.isEmpty())
            painter.drawImage(at + part.topLeft(), image, part);
}

} // namespace

void Outline::fill(QPainter &painter, const QBrush &brush) const
{
    if (corner <= 0) {
        // On whole pixels neighbours meet without a seam, however large the window is. A finer line would be lost there.
        const QTransform device = painter.deviceTransform();
        const QRectF place = device.mapRect(bounds);
        const bool isSmooth = device.type() > QTransform::TxScale || place.width() < 1 || place.height() < 1;
        painter.setRenderHint(QPainter::Antialiasing, isSmooth);
        painter.fillRect(bounds, brush);
        painter.setRenderHint(QPainter::Antialiasing);
        return;
    }
    QPainterPath shape;
    shape.addRoundedRect(bounds, corner, corner);
    painter.fillPath(shape, brush);
}

void Outline::stroke(QPainter &painter, double width, const QColor &colour) const
{
    painter.save();
    stamp(painter, *this, width, colour, [&](QPainter &target) {
        target.setPen(QPen(colour, width, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
        target.setBrush(Qt::NoBrush);
        const double half = width / 2, radius = std::max(0.0, corner - half);
        target.drawRoundedRect(bounds.adjusted(half, half, -half, -half), radius, radius);
    });
    painter.restore();
}

void Outline::clearAround(QPainter &painter) const
{
    painter.save();
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
    stamp(painter, *this, 0, Qt::black, [&](QPainter &target) {
        QPainterPath outside; // of two shapes only what lies between them is filled
        outside.addRoundedRect(bounds, corner, corner);
        outside.addRect(bounds.adjusted(-kRim, -kRim, kRim, kRim));
        target.fillPath(outside, Qt::black);
    });
    painter.restore();
}

} // namespace plat
