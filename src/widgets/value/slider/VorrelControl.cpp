#include "widgets/value/slider/VorrelControl.h"

#include "platform/touch/StrokeGesture.h"

#include <QPainter>
#include <QPainterPath>

#include <numbers>

namespace {

constexpr double MarkerRadius = 15;
constexpr double FullTurn = 2 * std::numbers::pi;

} // namespace

VorrelControl::VorrelControl(const QColor &colour)
{
    sector.color = colour;
    keepsTaps = true;
    auto *stroke = addGesture<plat::StrokeGesture>(); // nothing takes the finger from a marker
    stroke->mayWatch = [this](const plat::Finger &finger) { return markerAt(finger.in(this)) != Marker::None; };
}

void VorrelControl::paint(QPainter &painter)
{
    const QPointF start = markerCenter(sector.startValue), end = markerCenter(sector.endValue);
    const double radius = sectorsRadius();
    const QRectF ring(bounds().center() - QPointF(radius, radius), QSizeF(2 * radius, 2 * radius));
    const auto drawArc = [&](double from, double to, const QColor &colour) {
        QPainterPath arc;
        arc.arcMoveTo(ring, 90 - 360 * from);
        arc.arcTo(ring, 90 - 360 * from, -360 * (to - from));
        painter.strokePath(arc, QPen(colour, 2, Qt::SolidLine, Qt::FlatCap));
    };
    const double from = sector.share(sector.startValue), to = std::max(from, sector.share(sector.endValue));

    painter.save();
    if (!isNotRange) { // the ring does not show through a marker that fades
        QPainterPath outside;
        outside.addRect(bounds());
        outside.addEllipse(start, MarkerRadius - 1, MarkerRadius - 1);
        painter.setClipPath(outside, Qt::IntersectClip);
    }
    drawArc(0, from, trackColour(sector.color));
    drawArc(from, to, sector.color);
    drawArc(to, 1, trackColour(sector.color));
    painter.restore();

    const auto drawMarker = [&](QPointF centre, double alpha) {
        QColor colour = sector.color;
        colour.setAlphaF(float(alpha));
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour);
        painter.drawEllipse(centre, MarkerRadius, MarkerRadius);
    };
    if (!isNotRange)
        drawMarker(start, std::min(1.0, QLineF(start, end).length() / (2 * MarkerRadius)));
    drawMarker(end, 1);
}

void VorrelControl::touchBegan(const plat::Fingers &fingers)
{
    m_tracking = markerAt(fingers.first().in(this));
}

// A marker that is carried across the top stops there.
void VorrelControl::touchMoved(const plat::Fingers &fingers)
{
    if (m_tracking == Marker::None)
        return;
    const double value = valueAt(fingers.first().in(this));
    const double half = sector.length() / 2;
    if (m_tracking == Marker::End || isNotRange)
        sector.endValue = sector.endValue - value > half ? sector.maxValue : std::max(value, sector.startValue);
    else
        sector.startValue = value - sector.startValue > half ? sector.minValue : std::min(value, sector.endValue);
    redraw();
    if (const auto change = onChange)
        change();
}

void VorrelControl::touchEnded(const plat::Fingers &)
{
    m_tracking = Marker::None;
}

void VorrelControl::touchCancelled(const plat::Fingers &)
{
    m_tracking = Marker::None;
}

double VorrelControl::sectorsRadius() const
{
    return std::max(0.0, std::floor(bounds().width() / 2) - MarkerRadius - 1);
}

QPointF VorrelControl::markerCenter(double value) const
{
    const double angle = sector.share(value) * FullTurn;
    return bounds().center() + sectorsRadius() * QPointF(std::sin(angle), -std::cos(angle));
}

VorrelControl::Marker VorrelControl::markerAt(QPointF point) const
{
    const auto isNear = [&](double value) { return QLineF(point, markerCenter(value)).length() < sectorsRadius() / 2; };
    return isNear(sector.endValue) ? Marker::End : isNear(sector.startValue) ? Marker::Start : Marker::None;
}

double VorrelControl::valueAt(QPointF point) const
{
    const QPointF way = point - bounds().center();
    const double turns = std::atan2(way.x(), -way.y()) / FullTurn;
    return sector.minValue + (turns < 0 ? turns + 1 : turns) * sector.length();
}
