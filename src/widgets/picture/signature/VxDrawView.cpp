/*
 * Turns the moves of one finger into ink on an image. Each move adds a curve between the midpoints
 * of successive touch points, so the pieces join smoothly, and a tap without a move leaves a dot.
 * addPiece() creates the image with the first piece and asks for a repaint of the inked area
 * alone. The extent of the strokes grows alongside and serves getCropImage().
 */
#include "widgets/picture/signature/VxDrawView.h"

#include "platform/drawing/Drawing.h"
#include "platform/touch/StrokeGesture.h"

#include <QPainter>

namespace {

constexpr double kMargin = 5;

} // namespace

VxDrawView::VxDrawView(const QRectF &frame) : View(frame)
{
    addGesture<plat::StrokeGesture>();
    deleteImage();
}

QImage VxDrawView::getCropImage() const
{
    const QRectF extent = QRectF(m_minPoint, m_maxPoint).adjusted(-kMargin, -kMargin, kMargin, kMargin);
    // A stroke that starts at x = 2 has an extent from x = -3; the intersection cuts it to 0,
    // since copy() would add blank pixels for the part outside the image.
    return m_drawImage.copy(extent.toAlignedRect() & m_drawImage.rect());
}

void VxDrawView::deleteImage()
{
    m_drawImage = {};
    // The extent starts inside out, so the first point within the view becomes both its smallest
    // and its largest.
    m_minPoint = bounds().bottomRight();
    m_maxPoint = {0, 0};
    redraw();
}

void VxDrawView::paint(QPainter &painter)
{
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(QPointF(0, 0), m_drawImage);
}

void VxDrawView::touchBegan(const plat::Fingers &fingers)
{
    if (m_finger)
        return;
    m_finger = fingers.first().id;
    m_mouseSwiped = false;
    m_lastPoint = fingers.first().in(this);
}

void VxDrawView::touchMoved(const plat::Fingers &fingers)
{
    const plat::Finger &finger = fingers.first();
    if (m_finger != finger.id || finger.at == finger.before)
        return;
    m_mouseSwiped = true;
    // With touch points at x = 0, 10 and 30 the first move draws from 0 to 5, the second from 5 to
    // 20 with 10 as the control point.
    const QPointF previous = std::exchange(m_lastPoint, finger.beforeIn(this));
    const QPointF end = (m_lastPoint + finger.in(this)) / 2;
    QPainterPath piece((previous + m_lastPoint) / 2);
    piece.quadTo(m_lastPoint, end);
    addPiece(piece);
    widenExtent(end); // a quick stroke ends far beyond its last point
}

void VxDrawView::touchEnded(const plat::Fingers &fingers)
{
    if (m_finger != fingers.first().id)
        return;
    m_finger.reset();
    if (m_mouseSwiped)
        return;
    QPainterPath dot(m_lastPoint);
    dot.lineTo(m_lastPoint + QPointF(0.01, 0)); // a line without length is not painted
    addPiece(dot);
}

void VxDrawView::touchCancelled(const plat::Fingers &)
{
    // Pieces already painted stay, and unlike a lifted finger a cancelled one leaves no dot.
    m_finger.reset();
}

void VxDrawView::addPiece(const QPainterPath &piece)
{
    if (m_drawImage.isNull())
        m_drawImage = plat::drawn(
            bounds().size(), [](QPainter &) {}, 1);
    if (m_drawImage.isNull())
        return;
    QPainter painter(&m_drawImage);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.strokePath(piece, QPen(m_lineColor, m_lineWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    // The control points enclose the curve, but not the pen: a width of 5 needs 2.5 more on each
    // side, and 2 for the soft edge.
    const double reach = m_lineWidth / 2 + 2;
    redraw(piece.controlPointRect().adjusted(-reach, -reach, reach, reach));
    widenExtent(m_lastPoint);
}

void VxDrawView::widenExtent(QPointF point)
{
    m_minPoint = {std::min(m_minPoint.x(), point.x()), std::min(m_minPoint.y(), point.y())};
    m_maxPoint = {std::max(m_maxPoint.x(), point.x()), std::max(m_maxPoint.y(), point.y())};
}
