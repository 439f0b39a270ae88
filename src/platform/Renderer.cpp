/*
 * Paints a tree of views. draw() places a view and hands it to drawContent(), or to drawPicture()
 * when it is translucent, masked or moving as a whole; drawContent() calls draw() again for the
 * inner views. pictureOf() renders a view into an image with a second Renderer, for pictures and
 * shadows. These images are kept in the data of the view and serve again in later frames.
 */
#include "platform/Renderer.h"

#include "platform/Geometry.h"
#include "platform/Motions.h"
#include "platform/ViewData.h"

#include <QPainter>
#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

// At least one pixel each way, since no painter works on a null image: 10.4 x 0.1 points at scale
// 2 give 21 x 1.
QImage emptyImage(QSizeF size, double scale)
{
    const QSize pixels = (size * scale).toSize().expandedTo({1, 1});
    QImage image(pixels, QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    image.fill(Qt::transparent);
    return image;
}

// Whole points, so that pictures fall on whole pixels.
QRectF wholeExtent(const View &view)
{
    return extent(view).toAlignedRect();
}

// True when the view moves but its content stays the same, so that one image serves for all
// frames.
bool movesAsPicture(const View &view)
{
    const auto &runs = view.data().runs;
    bool moves = false;
    for (const Run &run : runs) {
        if (!run.isMoving())
            continue;
        if (run.animation.key == Key::Bounds || run.animation.key == Key::Background)
            return false; // another picture in each frame
        moves = true;
    }
    return moves && !Motions::isMovingInside(view);
}

// Spreads each pixel of one line over its neighbours.
void blurLine(uchar *line, int count, int step, int radius, std::vector<uchar> &copy)
{
    // The sums need the old values, which the loop below overwrites.
    for (int i = 0; i < count; ++i)
        copy[i] = line[i * step];
    const int width = 2 * radius + 1;
    int sum = 0;
    for (int i = 0; i < std::min(radius, count); ++i)
        sum += copy[i];
    for (int i = 0; i < count; ++i) {
        if (i + radius < count)
            sum += copy[i + radius];
        if (i - radius > 0)
            sum -= copy[i - radius - 1];
        line[i * step] = sum / width;
    }
}

// Needs one byte a pixel. Rows, then columns, make a square blur whose cost hardly depends on the
// radius; the second pass softens it. Radius 0 changes nothing.
void blur(QImage &shape, int radius)
{
    std::vector<uchar> copy(std::max(shape.width(), shape.height()));
    for (int pass = 0; pass < 2 && radius > 0; ++pass) {
        for (int y = 0; y < shape.height(); ++y)
            blurLine(shape.scanLine(y), shape.width(), 1, radius, copy);
        for (int x = 0; x < shape.width(); ++x)
            blurLine(shape.bits() + x, shape.height(), int(shape.bytesPerLine()), radius, copy);
    }
}

} // namespace

// The painter must be active, since its device gives the scale, and must outlive this object.
// Without a region nothing is skipped.
Renderer::Renderer(QPainter &painter, const std::optional<QRegion> &region)
    : m_painter(painter), m_region(region), m_nScale(painter.device()->devicePixelRatio())
{}

void Renderer::draw(const View &view)
{
    const View::Data &data = view.data();
    const State state = view.shown();
    if (data.hidden || state.alpha <= 0)
        return;
    const QTransform outer = m_painter.transform();
    // The left factor applies first: from the view to its parent, then on to the device.
    const QTransform transform = toParent(view) * outer;
    // The extent includes inner views that stick out, so these are not lost with a parent outside
    // the region.
    if (m_region && !m_region->intersects(transform.mapRect(extent(view)).toAlignedRect()))
        return;
    m_painter.setTransform(transform);
    if (data.shadowAlpha > 0)
        drawShadow(view);
    if (state.alpha < 1 || data.mask || movesAsPicture(view)) {
        drawPicture(view);
    } else {
        // A picture from an earlier motion or fade would be out of date when the next one begins.
        view.data().picture = {};
        drawContent(view);
    }
    // The next sibling starts from the transform of the parent again.
    m_painter.setTransform(outer);
}

void Renderer::drawContent(const View &view, bool mayClip)
{
    const View::Data &data = view.data();
    const QRectF bounds = view.shown().bounds;
    const QColor background = view.shown().background;
    QPainterPath shape;
    if (data.corner > 0)
        shape.addRoundedRect(bounds, data.corner, data.corner);
    const auto fill = [&](const QBrush &brush) {
        if (data.corner > 0)
            m_painter.fillPath(shape, brush);
        else
            m_painter.fillRect(bounds, brush);
    };

    m_painter.save();
    m_painter.setRenderHint(QPainter::Antialiasing);
    if (background.alpha())
        fill(background);
    if (data.pattern.style() != Qt::NoBrush)
        fill(data.pattern);
    // This clip holds for paint() and the inner views; the restore before the border ends it.
    if (data.clips && mayClip) {
        if (data.corner > 0)
            m_painter.setClipPath(shape, Qt::IntersectClip);
        else
            m_painter.setClipRect(bounds, Qt::IntersectClip);
    }

    // Whatever paint() changes in the painter must not reach the inner views.
    m_painter.save();
    if (bounds.size() != data.state.bounds.size())
        m_painter.setClipRect(bounds, Qt::IntersectClip); // painted for the view's own size, cut to the shown one
    const_cast<View &>(view).paint(m_painter);
    m_painter.restore();

    if (!data.views.empty())
        for (const View *inner : inDrawingOrder(view))
            draw(*inner);
    m_painter.restore();

    if (data.borderWidth > 0) {
        m_painter.save();
        m_painter.setRenderHint(QPainter::Antialiasing);
        m_painter.setPen(QPen(data.borderColour, data.borderWidth, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
        m_painter.setBrush(Qt::NoBrush);
        // A pen is centred on its path, so the path moves in by half the width to keep the border
        // inside: width 4 and corner 10 give an inset of 2 and a corner of 8.
        const double half = data.borderWidth / 2, corner = std::max(0.0, data.corner - half);
        m_painter.drawRoundedRect(bounds.adjusted(half, half, -half, -half), corner, corner);
        m_painter.restore();
    }
}

void Renderer::drawPicture(const View &view)
{
    View::Data &data = view.data();
    const QTransform transform = m_painter.transform();
    QRectF box = wholeExtent(view).adjusted(-1, -1, 1, 1);
    const Pose &pose = data.state.pose;
    // Taken from the view's own pose, not the shown one, so that the scale holds still during an
    // animation. A shrunk view counts as 1 and more than fourfold growth as 4.
    const double grown = std::clamp(std::max(std::abs(pose.scaleX), std::abs(pose.scaleY)), 1.0, 4.0);
    const double scale = m_nScale * grown;

    View::Data::Kept kept = data.picture;
    const double largest = 16e6; // pixels
    // 2000 x 1500 points make 12 million pixels at scale 2 and may be kept, but 27 million at
    // scale 3 may not.
    const bool mayKeep = !Motions::isMovingInside(view) && box.width() * box.height() * scale * scale < largest;
    if (!mayKeep) {
        kept = {};
        // An image for this frame alone need only cover the region; a kept one must be whole,
        // since later frames may show other parts.
        if (m_region && transform.isInvertible())
            box &= transform.inverted().mapRect(QRectF(m_region->boundingRect())).toAlignedRect();
    }
    // Only box and scale are compared, so changed content shows once data.picture has been
    // emptied.
    if (kept.image.isNull() || kept.box != box || kept.image.devicePixelRatio() != scale)
        kept = {pictureOf(view, box, scale), box};
    data.picture = mayKeep ? kept : View::Data::Kept();

    const double opacity = m_painter.opacity();
    m_painter.save();
    // Fading the finished image lets overlapping inner views fade as one, without the lower ones
    // shining through.
    m_painter.setOpacity(opacity * view.shown().alpha);
    m_painter.setRenderHint(QPainter::Antialiasing, false); // slow for pictures, whose empty rim has smooth edges
    m_painter.setRenderHint(QPainter::SmoothPixmapTransform);
    m_painter.drawImage(box.topLeft(), kept.image);
    m_painter.restore();
}

// The blurred shape of all that the view shows.
void Renderer::drawShadow(const View &view)
{
    View::Data &data = view.data();
    View::Data::Kept kept = data.shadow;
    // The kept shadow serves until the view or something inside it moves.
    if (kept.image.isNull() || Motions::isMovingInside(view) || Motions::isMoving(view)) {
        // Room for both blur passes: a blur of 5 at scale 1 gives radius 4, which spreads 8 pixels
        // in two passes, and the reach is 11.
        const double reach = std::ceil(2 * data.shadowBlur) + 1;
        const QRectF box = QRectF(view.shown().bounds.toAlignedRect()).adjusted(-reach, -reach, reach, reach);
        // Only the alpha counts for a shadow, and blur() needs it as single bytes.
        QImage shape = pictureOf(view, box, m_nScale).convertToFormat(QImage::Format_Alpha8);
        blur(shape, qRound(data.shadowBlur * m_nScale * 0.8));
        QImage shadow = emptyImage(box.size(), m_nScale);
        QPainter painter(&shadow);
        shape.setDevicePixelRatio(m_nScale);
        painter.drawImage(0, 0, shape);
        kept = {shadow, box};
    }
    data.shadow = kept;
    m_painter.save();
    m_painter.setOpacity(m_painter.opacity() * data.shadowAlpha * view.shown().alpha);
    m_painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // Offset and opacity are applied here and not in the image, so the kept one stays usable when
    // they change.
    m_painter.drawImage(kept.box.topLeft() + data.shadowOffset, kept.image);
    m_painter.restore();
}

// Calls drawContent() and not draw(), so the pose and alpha of the view are left out; the callers
// apply them.
QImage Renderer::pictureOf(const View &view, const QRectF &box, double scale) const
{
    QImage image = emptyImage(box.size(), scale);
    {
        // The block ends this painter, since an image takes only one at a time and the mask needs
        // another.
        QPainter painter(&image);
        painter.translate(-box.topLeft());
        Renderer(painter).drawContent(view);
    }
    if (const View *mask = view.mask()) {
        QImage uncovered = emptyImage(box.size(), scale);
        {
            QPainter painter(&uncovered);
            painter.translate(-box.topLeft());
            Renderer(painter).draw(*mask);
        }
        QPainter painter(&image);
        // Keeps each pixel in proportion to the alpha of the mask, whose colour does not matter:
        // half alpha leaves half the pixel, and none clears it.
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        painter.drawImage(0, 0, uncovered);
    }
    return image;
}

} // namespace plat
