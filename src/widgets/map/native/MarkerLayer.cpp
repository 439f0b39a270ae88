/*
 * Paints markers or a path over a map and finds the marker at a point. Positions are kept in map
 * points and converted with m_area at painting and hit testing, so a moved map needs just
 * showArea. setMarkers clears the old content through setPath, and drop then lets the visible
 * markers fall into place.
 */
#include "widgets/map/native/MarkerLayer.h"

#include "engine/app/AppManager.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

#include <QEasingCurve>
#include <QFile>
#include <QPainter>

namespace {

constexpr double TallestImage = 70;
constexpr double DropSeconds = 0.3;
constexpr double DropStep = 0.05;
constexpr double LongestDropDelay = 2; // a crowd of markers does not take minutes to come
constexpr double LeastTouchSize = 36;

// The picture in the pixels of the screen, so that painting only copies it. Null: no such picture.
QImage markerImage(const QString &file, const QString &appId)
{
    QFile source(file.isEmpty() ? QString() : AppManager::getModelPath(file, appId));
    const bool isOpen = !source.fileName().isEmpty() && source.open(QFile::ReadOnly);
    const QImage image = isOpen ? plat::decoded(source.readAll()) : QImage();
    if (image.isNull())
        return {};
    // Height alone decides: a 100 by 140 picture becomes 70 by 70, while a 200 by 50 one keeps its
    // size.
    const QRectF box({}, image.height() > TallestImage ? QSizeF(TallestImage, TallestImage) : QSizeF(image.size()));
    return plat::drawn(box.size(), [&](QPainter &painter) {
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(box, image);
    });
}

} // namespace

MarkerLayer::MarkerLayer()
{
    takesTouches = false;
}

void MarkerLayer::showArea(const MapArea &area)
{
    m_area = area;
    redraw();
}

void MarkerLayer::setMarkers(const QList<VxMarker> &markers, const QString &appId)
{
    // An empty path also removes the old markers and cancels a running drop.
    setPath({});
    const QImage pin = plat::Bundle::image("map_pin");
    QHash<QString, QImage> images;
    for (const VxMarker &marker : markers) {
        // A file is loaded once for all markers that name it. A failed load stays here as a null
        // image, so it is not tried again.
        if (!images.contains(marker.markerImage))
            images.insert(marker.markerImage, markerImage(marker.markerImage, appId));
        const QImage own = images[marker.markerImage];
        const QImage &image = own.isNull() ? pin : own;
        const QSizeF size = image.deviceIndependentSize();
        // The pin points at the marker's place, while a picture lies on the place.
        const QPointF corner(-size.width() / 2, own.isNull() ? -size.height() : -size.height() / 2);
        // The negative drop time stands for a fall that is already over, so markers rest in place
        // until drop gives them a time.
        m_annotation.append(
            {marker, Mercator::mapPoint(marker.place), image, {corner, size}, !own.isNull(), -DropSeconds});
    }
}

void MarkerLayer::setPath(const QList<VxMarker> &points)
{
    m_calls.cancelAll();
    m_annotation.clear();
    m_linePath.clear();
    for (const VxMarker &point : points)
        m_linePath.append(Mercator::mapPoint(point.place));
    redraw();
}

void MarkerLayer::drop(const MapArea &area)
{
    double delay = 0;
    for (VxMKAnnotation &each : m_annotation) {
        // Markers out of view take no turn, so the visible ones start 0.05 seconds apart without
        // gaps. From about the 40th on, they start together at 2 seconds.
        if (!each.box.translated(area.inView(each.mapPoint)).intersects(bounds()))
            continue;
        delay = std::min(delay + DropStep, LongestDropDelay);
        each.dropsAt = plat::Clock::now() + delay;
    }
    m_calls.every(
        1 / 60.0, [this] { redraw(); }, "drop");
    // The last marker lands DropSeconds after its start. The repeated redraw is then stopped by
    // its name, and one more redraw shows the markers at rest.
    m_calls.after(delay + DropSeconds, [this] {
        m_calls.cancel("drop");
        redraw();
    });
}

int MarkerLayer::indexAt(QPointF point) const
{
    // Later markers are painted over earlier ones, so the search runs backwards to find the
    // topmost.
    for (int index = int(m_annotation.size()) - 1; index >= 0; --index) {
        const QRectF frame = frameOf(index);
        // Small markers get a larger target around the same centre: a 20 by 50 frame answers as 36
        // by 50.
        QRectF touchable({}, frame.size().expandedTo({LeastTouchSize, LeastTouchSize}));
        touchable.moveCenter(frame.center());
        if (touchable.contains(point))
            return index;
    }
    return -1;
}

QRectF MarkerLayer::frameOf(int index) const
{
    return m_annotation[index].box.translated(m_area.inView(m_annotation[index].mapPoint));
}

void MarkerLayer::paint(QPainter &painter)
{
    QPolygonF line;
    for (QPointF point : std::as_const(m_linePath))
        line.append(m_area.inView(point));
    painter.setPen(QPen(QColor(0, 164, 255, 204), 8, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(line);

    const QEasingCurve fall(QEasingCurve::InOutQuad);
    const double now = plat::Clock::now();
    const double pixels = plat::Device::current().scale;
    const QRectF room = bounds();
    for (int index = 0; index < m_annotation.size(); ++index) {
        const VxMKAnnotation &each = m_annotation.at(index);
        QRectF frame = frameOf(index);
        // This tests the resting place, before the fall shifts the frame.
        if (!frame.intersects(room))
            continue;
        // Before a marker's turn share is negative, which the curve treats as 0, so the marker
        // waits just above the top edge. Halfway through, one that rests with its bottom at 300
        // has it at 150.
        if (const double share = (now - each.dropsAt) / DropSeconds; share < 1)
            frame.moveBottom(frame.bottom() * fall.valueForProgress(share));
        // The corner is rounded to whole screen pixels so that the picture is copied without
        // blurring: at scale 2, 10.3 becomes 20.6, then 21, and is drawn at 10.5.
        painter.drawImage(QPointF((frame.topLeft() * pixels).toPoint()) / pixels, each.image);
    }
}
