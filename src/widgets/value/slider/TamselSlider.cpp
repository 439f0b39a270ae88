#include "widgets/value/slider/TamselSlider.h"

#include "platform/touch/Pan.h"
#include "platform/touch/StrokeGesture.h"

#include <QPainter>

namespace {

constexpr double ThumbSize = 28;
constexpr double TrackWidth = 4;

} // namespace

TamselSlider::TamselSlider(Qt::Orientation direction)
    : m_direction(direction), m_pHighThumb(addThumb()), m_pLowThumb(addThumb())
{}

void TamselSlider::setScale(const Scale &scale)
{
    m_scale = scale;
    setValues(m_dLow, m_dHigh);
}

void TamselSlider::setValues(double low, double high)
{
    m_dLow = m_scale.clamp(low);
    m_dHigh = std::max(m_dLow, m_scale.clamp(high));
    // Of two thumbs at one end, the one that can leave lies on top.
    if (m_dHigh == m_scale.minValue)
        m_pHighThumb->toFront();
    else if (m_dLow == m_scale.maxValue)
        m_pLowThumb->toFront();
    relayout();
    redraw();
}

void TamselSlider::setColours(const QColor &range, const QColor &thumbs)
{
    m_colour = range;
    m_pLowThumb->setBackground(thumbs);
    m_pHighThumb->setBackground(thumbs);
    redraw();
}

void TamselSlider::layout()
{
    const auto around = [this](double middle) {
        return band(middle - ThumbSize / 2, middle + ThumbSize / 2, ThumbSize);
    };
    m_pLowThumb->setFrame(around(position(m_dLow)));
    m_pHighThumb->setFrame(around(position(m_dHigh)));
}

void TamselSlider::paint(QPainter &painter)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(trackColour(m_colour));
    painter.drawRoundedRect(band(1, length() - 1, TrackWidth), TrackWidth / 2, TrackWidth / 2);
    painter.fillRect(band(position(m_dLow), position(m_dHigh), TrackWidth), m_colour);
}

plat::View *TamselSlider::addThumb()
{
    plat::View *thumb = add();
    thumb->keepsTaps = true;
    thumb->setCorner(ThumbSize / 2);
    thumb->setShadow(0.5, {2, 2}, 2);
    auto *pan = thumb->addGesture<plat::Pan>();
    pan->mayJoin = plat::StrokeGesture::isLongPress;
    pan->onChange = [this, thumb, pan](plat::Gesture &) {
        if (pan->phase != plat::Gesture::Began && pan->phase != plat::Gesture::Changed)
            return;
        const QPointF way = pan->moved(this);
        pan->setMoved({}, this);
        drag(thumb, way);
    };
    return thumb;
}

void TamselSlider::drag(plat::View *thumb, QPointF way)
{
    const double travel = length() - ThumbSize;
    if (travel <= 0)
        return;
    const double by = m_scale.length() * (m_direction == Qt::Horizontal ? way.x() : way.y()) / travel;
    thumb->toFront();
    if (thumb == m_pLowThumb)
        setValues(std::min(m_dLow + by, m_dHigh), m_dHigh);
    else
        setValues(m_dLow, m_dHigh + by);
    if (const auto change = onChange)
        change();
}

double TamselSlider::length() const
{
    return m_direction == Qt::Horizontal ? bounds().width() : bounds().height();
}

double TamselSlider::position(double value) const
{
    return ThumbSize / 2 + std::floor(float(m_scale.share(value) * std::max(0.0, length() - ThumbSize)));
}

QRectF TamselSlider::band(double from, double to, double thickness) const
{
    const QPointF side = bounds().center() - QPointF(thickness, thickness) / 2;
    return m_direction == Qt::Horizontal ? QRectF(from, side.y(), to - from, thickness)
                                         : QRectF(side.x(), from, thickness, to - from);
}
