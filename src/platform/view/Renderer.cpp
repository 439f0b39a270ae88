#include "platform/view/Renderer.h"

#include "platform/drawing/Outline.h"
#include "platform/view/Geometry.h"
#include "platform/view/Motions.h"
#include "platform/view/ViewData.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

constexpr double kMostPixels = 16e6; // of a picture that is made whole, though a part of it may show

// The smallest rectangle of whole numbers around the box. A damaged form can name sizes that no int holds.
QRect aligned(const QRectF &box)
{
    const auto near = [](QPointF point) {
        constexpr double far = 1e8;
        return QPointF(std::clamp(point.x(), -far, far), std::clamp(point.y(), -far, far));
    };
    return QRectF(near(box.topLeft()), near(box.bottomRight())).toAlignedRect();
}

// The box with whole pixels. They are counted from the view's origin, so that a picture of any part of the view has the
// very pixels of a picture of all of it.
QRectF onPixels(const QRectF &box, double scale)
{
    const QRectF pixels = aligned({box.topLeft() * scale, box.size() * scale});
    return {pixels.topLeft() / scale, pixels.size() / scale};
}

// A picture of a part of some view, in the view's own coordinates. What `draw` paints outside is lost.
QImage pictureOf(const QRectF &box, double scale, const std::function<void(QPainter &, Renderer &)> &draw)
{
    QImage image((box.size() * scale).toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(scale);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.translate(-box.topLeft());
    Renderer renderer(painter, QRegion(QRectF({0, 0}, box.size()).toAlignedRect()));
    draw(painter, renderer);
    return image;
}

QImage maskedPictureOf(const View &view, const QRectF &box, double scale)
{
    return pictureOf(box, scale, [&](QPainter &painter, Renderer &renderer) {
        renderer.drawContent(view, view.shown().bounds);
        if (const View *mask = view.mask()) {
            const QImage uncovered = pictureOf(box, scale, [&](QPainter &, Renderer &inner) { inner.draw(*mask); });
            painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
            painter.setRenderHint(QPainter::Antialiasing, false);
            painter.drawImage(box.topLeft(), uncovered);
        }
    });
}

// Whether the view has another picture in each frame, apart from what moves inside.
bool changesItself(const View &view)
{
    const auto &runs = view.data().runs;
    return std::any_of(runs.begin(), runs.end(), [](const Run &run) {
        return run.isMoving() && (run.animation.key == Key::Bounds || run.animation.key == Key::Background);
    });
}

bool movesAsPicture(const View &view)
{
    return Motions::isMoving(view) && !changesItself(view) && !Motions::isMovingInside(view);
}

// Whether the view fills its rectangle, rounded or not, whatever it shows inside.
bool isPlain(const View &view, const State &shown)
{
    return shown.background.alpha() == 255 && !view.mask() && contentExtent(view) == shown.bounds;
}

// Spreads each pixel of one line over its neighbours.
void blurLine(uchar *line, int count, int step, int radius, std::vector<uchar> &copy)
{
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

Renderer::Renderer(QPainter &painter, const std::optional<QRegion> &region) : m_painter(painter), m_region(region) {}

void Renderer::draw(const View &view)
{
    View::Data &data = view.data();
    const State state = view.shown();
    if (data.hidden || state.alpha <= 0)
        return;
    const QTransform outer = m_painter.transform();
    const QTransform transform = toParent(view, state) * outer;
    // A picture is put on whole pixels, so it may reach one further than the view.
    if (m_region && !m_region->intersects(aligned(transform.mapRect(extent(view))).adjusted(-1, -1, 1, 1)))
        return;
    m_painter.setTransform(transform);
    const bool isInPerspective = !transform.isAffine(); // Qt clips no widgets there
    if (state.alpha < 1 || data.mask || isInPerspective || movesAsPicture(view)) {
        drawPicture(view);
    } else {
        data.picture.forget();
        drawWhole(view);
    }
    m_painter.setTransform(outer);
}

void Renderer::drawWhole(const View &view)
{
    if (view.data().shadowAlpha > 0)
        drawShadow(view);
    if (view.mask()) {
        const double scale = detail(view);
        const QRectF box = onPixels(needed(aligned(contentExtent(view))), scale);
        drawImage(box.topLeft(), maskedPictureOf(view, box, scale));
    } else {
        drawContent(view, view.shown().bounds);
    }
}

void Renderer::drawContent(const View &view, const QRectF &bounds)
{
    const View::Data &data = view.data();
    const QColor background = view.shown().background;
    const Outline outline{bounds, data.corner};

    m_painter.setRenderHint(QPainter::Antialiasing);
    // Letters come out thicker on a transparent picture, so a picture that is cut gets an opaque background itself.
    const bool isCut = data.clips && data.corner > 0;
    const bool isBackCut = isCut && background.alpha() == 255 && data.pattern.style() == Qt::NoBrush;
    if (background.alpha() && !isBackCut)
        outline.fill(m_painter, background);
    const bool setsPainter = data.pattern.style() != Qt::NoBrush || (data.clips && !isCut);
    if (setsPainter) // for each view this would cost more than all else that most of them need
        m_painter.save();
    if (data.pattern.style() != Qt::NoBrush) {
        m_painter.setBrushOrigin(bounds.topLeft()); // the pattern stands still while the content scrolls
        outline.fill(m_painter, data.pattern);
    }
    if (isCut) {
        drawRounded(view, outline, isBackCut ? background : Qt::transparent);
    } else {
        if (data.clips)
            m_painter.setClipRect(bounds, Qt::IntersectClip);
        drawInside(view, bounds);
    }
    if (setsPainter)
        m_painter.restore();
    if (data.borderWidth > 0)
        outline.stroke(m_painter, data.borderWidth, data.borderColour);
}

void Renderer::drawInside(const View &view, const QRectF &bounds)
{
    const View::Data &data = view.data();
    m_painter.save();
    if (bounds.size() != data.state.bounds.size())
        m_painter.setClipRect(bounds, Qt::IntersectClip); // painted for the view's own size, cut to the shown one
    const_cast<View &>(view).paint(m_painter);
    m_painter.restore();
    if (data.views.empty())
        return;
    constexpr double far = 1e8;
    const QRectF part = needed({-far, -far, 2 * far, 2 * far});
    for (const View *inner : inDrawingOrder(view))
        if (part.intersects(placeInParent(*inner).adjusted(-1, -1, 1, 1)))
            draw(*inner);
}

// Draws the whole view as one picture, which blends as one and can be kept as long as the view only moves.
void Renderer::drawPicture(const View &view)
{
    View::Data &data = view.data();
    QRectF box = QRectF(aligned(extent(view))).adjusted(-1, -1, 1, 1); // an empty rim has smooth edges
    const double scale = detail(view);
    const bool mayKeep = !changesItself(view) && !Motions::isMovingInside(view) &&
                         box.width() * box.height() * scale * scale < kMostPixels;
    View::Data::Kept kept = mayKeep ? data.picture : View::Data::Kept();
    box = onPixels(mayKeep ? box : needed(box), scale);
    if (kept.image.isNull() || kept.box != box || kept.image.devicePixelRatio() != scale)
        kept = {pictureOf(box, scale, [&](QPainter &, Renderer &renderer) { renderer.drawWhole(view); }), box};
    data.picture = mayKeep ? kept : View::Data::Kept();
    drawImage(box.topLeft(), kept.image, view.shown().alpha);
}

// What lies inside is cut to a rounded shape. The painter's own clipping would leave jagged edges.
void Renderer::drawRounded(const View &view, const Outline &outline, const QColor &back)
{
    const double scale = detail(view);
    const QRectF box = onPixels(needed(aligned(outline.bounds)), scale);
    if (box.isEmpty())
        return;
    const QImage inside = pictureOf(box, scale, [&](QPainter &painter, Renderer &renderer) {
        painter.fillRect(box, back);
        painter.setRenderHint(QPainter::Antialiasing);
        renderer.drawInside(view, outline.bounds);
        outline.clearAround(painter);
    });
    drawImage(box.topLeft(), inside);
}

// The blurred shape of all that the view shows.
void Renderer::drawShadow(const View &view)
{
    View::Data &data = view.data();
    const State shown = view.shown();
    const double reach = shadowReach(view), scale = detail(view);
    QRectF box = QRectF(aligned(contentExtent(view))).adjusted(-reach, -reach, reach, reach);
    if (box.width() * box.height() * scale * scale >= kMostPixels) { // only what shows, and what blurs into that
        const QRectF seen = needed(box.translated(data.shadowOffset)).translated(-data.shadowOffset);
        box &= seen.adjusted(-reach, -reach, reach, reach);
    }
    box = onPixels(box, scale);
    std::optional<Outline> plain;
    if (isPlain(view, shown))
        plain = Outline{shown.bounds, data.corner};
    const bool isRight = plain || (data.isShadowRight && !changesItself(view) && !Motions::isMovingInside(view));
    View::Data::Kept &kept = data.shadow;
    if (!isRight || kept.image.isNull() || kept.box != box || kept.image.devicePixelRatio() != scale ||
        data.shadowOutline != plain) {
        QImage shape = maskedPictureOf(view, box, scale).convertToFormat(QImage::Format_Alpha8);
        shape.setDevicePixelRatio(scale);
        blur(shape, qRound(data.shadowBlur * scale * 0.8));
        kept = {pictureOf(box, scale, [&](QPainter &painter, Renderer &) { painter.drawImage(box.topLeft(), shape); }),
                box};
        data.shadowOutline = plain;
        data.isShadowRight = true;
    }
    drawImage(box.topLeft() + data.shadowOffset, kept.image, data.shadowAlpha);
}

void Renderer::drawImage(QPointF at, const QImage &image, double alpha)
{
    m_painter.save();
    m_painter.setOpacity(m_painter.opacity() * alpha);
    m_painter.setRenderHint(QPainter::Antialiasing, false); // slow for pictures
    m_painter.setRenderHint(QPainter::SmoothPixmapTransform);
    m_painter.drawImage(at, image);
    m_painter.restore();
}

// The part of a box, in the present coordinates, that has to be painted.
QRectF Renderer::needed(const QRectF &box) const
{
    const QTransform transform = m_painter.transform();
    if (!m_region || !transform.isAffine() || !transform.isInvertible())
        return box;
    const QRectF part = transform.inverted().mapRect(QRectF(m_region->boundingRect()).adjusted(-1, -1, 1, 1));
    return box & QRectF(aligned(part)).adjusted(-1, -1, 1, 1);
}

// Pixels for a point of the view's own coordinates. In perspective its middle counts, wherever the painter's origin is.
double Renderer::detail(const View &view) const
{
    const QTransform transform = m_painter.transform();
    const QPointF middle = view.shown().bounds.center();
    const auto stretch = [&](QPointF way) { return transform.map(QLineF(middle, middle + way)).length(); };
    const double exact = std::clamp(std::max(stretch({1, 0}), stretch({0, 1})), 0.1, 4.0);
    const double shown = std::round(exact * 1024) / 1024; // a turned view has the same as an upright one
    const double pixels = m_painter.device()->devicePixelRatio();
    if (!Motions::isMoving(view))
        return std::max(1.0, pixels * shown); // Qt knows no pixels larger than a point
    // While the view grows, one picture serves for several frames.
    return pixels * std::exp2(std::ceil(2 * std::log2(std::max(shown, 1.0))) / 2);
}

} // namespace plat
