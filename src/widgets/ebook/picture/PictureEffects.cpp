/*
 * Turns decoded pictures into images ready for the screen. Each frame goes through withEffects(),
 * which finds the fitted size, picks a pixel scale that memory allows, draws the picture,
 * decorates it and mirrors it last. holderSize() and aligned() do the geometry around it: how
 * large a turned holder may be, and where the picture sits in it. Sizes that cannot be drawn end
 * in null images or empty sizes rather than in a division by zero.
 */
#include "widgets/ebook/picture/PictureEffects.h"

#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "widgets/ebook/picture/EBookImageInfo.h"

#include <QPainter>
#include <QtMath>

namespace PictureEffects {

namespace {

constexpr double LongestSide = 4096;           // pixels
constexpr double PixelsOfAllFrames = 64 << 20; // 256 MB
constexpr double Margin = 10;                  // of the shadow and of the frame

bool isDrawable(QSizeF size)
{
    // isEmpty() catches zero and negative sides; the product catches infinite ones, NaN and an
    // area that overflows.
    return !size.isEmpty() && std::isfinite(size.width() * size.height());
}

// Pixels for a point, no more than memory allows.
double boundedScale(double wanted, QSizeF size, qsizetype frames = 1)
{
    // For 1000 by 500 points at a wanted scale of 2, one frame keeps the 2, but 100 frames share
    // the pixels and drop to about 1.16. The size must be drawable, since its sides are divisors.
    return std::min({wanted, LongestSide / std::max(size.width(), size.height()),
                     std::sqrt(PixelsOfAllFrames / double(frames) / (size.width() * size.height()))});
}

// An image of whole pixels, so that no clear line is left at the edge.
QImage canvas(QSizeF size, double scale, const std::function<void(QPainter &)> &draw)
{
    const QSize pixels = (size * scale).toSize().expandedTo({1, 1});
    return plat::drawn((QSizeF(pixels) - QSizeF(0.001, 0.001)) / scale, draw, scale);
}

// A painter alone leaves out pixels when it makes a picture much smaller.
void drawSmoothly(QPainter &painter, const QRectF &area, const QImage &image, double scale)
{
    const QSizeF pixels = (area.size() * scale).boundedTo(image.size());
    // Scaling down first pays only from a factor of 1.5: an image 1000 wide is scaled first for
    // 600 pixels, but not for 700.
    const bool shrinks = pixels.width() * 1.5 < image.width() || pixels.height() * 1.5 < image.height();
    painter.setRenderHint(QPainter::Antialiasing, false);
    painter.drawImage(area, shrinks ? image.scaled(pixels.toSize().expandedTo({1, 1}), Qt::IgnoreAspectRatio,
                                                   Qt::SmoothTransformation)
                                    : image);
}

// The size in which the picture is drawn; empty: not at all.
QSizeF fittedSize(int fit, QSizeF picture, QSizeF base)
{
    const double byWidth = base.width() / picture.width();
    const double byHeight = base.height() / picture.height();
    // Take a cell of 300 by 200. A 600 by 600 picture becomes 200 by 200 as Whole and 300 by 300
    // as Cut, which goes by the cell's longer side. Natural goes by the picture's own shape: 600
    // by 300 fills the height and becomes 400 by 200, wider than the cell.
    switch (fit) {
    case EBookImageInfo::Stretched:
        return base;
    case EBookImageInfo::Usual:
    case EBookImageInfo::Whole:
        return picture * std::min(byWidth, byHeight);
    case EBookImageInfo::Cut:
        return picture * (base.width() > base.height() ? byWidth : byHeight);
    case EBookImageInfo::Natural:
        return picture * (picture.width() < picture.height() ? byWidth : byHeight);
    }
    return {};
}

QImage imageWithShadow(const QImage &image)
{
    const QSizeF size = image.deviceIndependentSize();
    // The result is 10 points larger each way, rounded down. The picture stays at the top left and
    // its shape is moved by 5, which leaves 5 more at the right and bottom for the soft edge.
    const QSizeF whole(std::floor(size.width() + Margin), std::floor(size.height() + Margin));
    const double scale = image.devicePixelRatio();
    // Drawn coarsely and enlarged again, the shape gets its soft edge.
    const QImage shadow = plat::drawn(
        whole,
        [&](QPainter &painter) {
            painter.drawImage(QRectF({Margin / 2, Margin / 2}, size), image);
            // SourceIn keeps the transparency already drawn and replaces the colours, which leaves
            // a black outline of the picture, holes included.
            painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
            painter.fillRect(QRectF({}, whole * 2), Qt::black);
        },
        std::min(scale, 1.0));
    const QImage coarse =
        shadow.scaled((shadow.size() / 3).expandedTo({1, 1}), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return canvas(whole, scale, [&](QPainter &painter) {
        painter.drawImage(QRectF({}, whole), coarse);
        painter.drawImage(0, 0, image);
    });
}

QImage decorated(const QImage &image, int style)
{
    const QRectF area({}, image.deviceIndependentSize());
    const double scale = image.devicePixelRatio();
    switch (style) {
    case EBookImageInfo::Shadow:
        return imageWithShadow(image);
    case EBookImageInfo::HalfTransparent:
        return canvas(area.size(), scale, [&](QPainter &painter) {
            painter.setOpacity(0.5);
            painter.drawImage(0, 0, image);
        });
    case EBookImageInfo::Framed:
        return canvas(area.size(), scale, [&](QPainter &painter) {
            painter.fillRect(area, QColor(127, 127, 127));
            // A picture of 20 points or less on a side has no room inside the frame and becomes
            // plain grey.
            if (const QRectF inner = area.adjusted(Margin, Margin, -Margin, -Margin); !inner.isEmpty())
                drawSmoothly(painter, inner, image, scale);
        });
    }
    return image;
}

QImage withEffects(const QImage &image, const EBookImageInfo &info, QSizeF base, qsizetype frames)
{
    if (image.isNull() || !isDrawable(base))
        return {};
    const QSizeF fitted = fittedSize(info.nImageStretch, image.size(), base);
    if (!isDrawable(fitted))
        return {};
    // The canvas of Cut is the cell, while the picture is drawn from the top left in its fitted
    // size, so what goes over the right and lower edges is lost.
    const QSizeF size = info.nImageStretch == EBookImageInfo::Cut ? base : fitted;
    double scale = plat::Device::current().scale;
    if (info.nImageStretch == EBookImageInfo::Natural) // the reader may zoom in
        scale = std::clamp(image.width() / size.width(), scale, 4 * scale);
    // The margin is added because a shadow will enlarge the image after this scale is fixed.
    scale = boundedScale(scale, size + QSizeF(Margin, Margin), frames);

    const QImage plain =
        canvas(size, scale, [&](QPainter &painter) { drawSmoothly(painter, QRectF({}, fitted), image, scale); });
    const QImage result = decorated(plain, info.nImageStyle);
    // Mirrored after decorating, so the shadow of a flipped picture falls to the left.
    return info.nImageFlip == 1 ? result.mirrored(true, false) : result;
}

} // namespace

QList<QImage> setImageEffect(const QList<QImage> &frames, const EBookImageInfo &info, QSizeF base)
{
    QList<QImage> result;
    for (const QImage &frame : frames)
        result.append(withEffects(frame, info, base, frames.size()));
    return result;
}

QSize mostPixels(const EBookImageInfo &info, QSizeF base)
{
    // In these two fits the picture never exceeds the cell, so the cell's pixels are enough. The
    // others can enlarge a part of the picture beyond it and ask for everything.
    const bool isWhole = info.nImageStretch == EBookImageInfo::Usual || info.nImageStretch == EBookImageInfo::Whole;
    return isWhole && isDrawable(base) ? (base * boundedScale(plat::Device::current().scale, base)).toSize() : QSize();
}

QSizeF holderSize(QSizeF area, int degrees)
{
    if (area.isEmpty())
        return {0, 0};
    // The shape repeats in each quarter turn, so only the rest counts, and beyond 45 degrees it is
    // measured back from 90.
    const int inQuarter = degrees % 90;
    const double tilt = qDegreesToRadians(double(inQuarter <= 45 ? inQuarter : 90 - inQuarter));
    const double narrow = std::min(area.width(), area.height());
    const double diagonal = std::atan(narrow / std::max(area.width(), area.height()));

    QSizeF size; // as for an upright area
    if (qRadiansToDegrees(diagonal) <= inQuarter && inQuarter <= 45) {
        // For 400 by 200 at 30 degrees this gives about 115.5 by 200, whose turned height is 200 *
        // sin 30 + 115.5 * cos 30 = 200. The angle is at least the diagonal's here and so above 0,
        // which keeps the sine from being 0.
        size = {narrow / 2 / std::cos(tilt), narrow / 2 / std::sin(tilt)};
    } else {
        const double radius = std::hypot(narrow / 2, narrow / (2 * std::tan(tilt + diagonal)));
        size = {2 * radius * std::sin(diagonal), 2 * radius * std::cos(diagonal)};
    }
    if (!isDrawable(size))
        return {0, 0};
    // Both branches put the short side into the width, so a wide area needs the sides swapped.
    if (area.width() >= area.height())
        size.transpose();
    const bool isOddQuarter = degrees % 360 / 90 % 2 == 1;
    // An area of 400 by 200 gives a holder of 400 by 200 at 0 degrees and of 200 by 400 at 90,
    // which fills the area once it is turned.
    return isOddQuarter == (inQuarter <= 45) ? size.transposed() : size;
}

QRectF aligned(QSizeF picture, QSizeF holder, int align)
{
    static const QList<int> places{1, 2, 4, 16, 32, 64, 256, 512, 1024};
    // The index runs row by row through a grid of three by three: 256 has index 6, so column 0 and
    // row 2, the lower left. Unknown values fall back to 32, the centre.
    const int place = int(places.indexOf(places.contains(align) ? align : 32));
    const int column = place % 3;
    const int row = place / 3;
    const QSizeF room = holder - picture;
    // A picture larger than its holder makes the room negative and then sticks out on the sides it
    // is not aligned to.
    return {QPointF(room.width() * column / 2, room.height() * row / 2), picture};
}

QImage drawn(QSizeF size, const std::function<void(QPainter &)> &draw)
{
    return isDrawable(size) ? canvas(size, boundedScale(plat::Device::current().scale, size), draw) : QImage();
}

} // namespace PictureEffects
