#include "platform/controls/Slider.h"

#include "platform/drawing/Colours.h"
#include "platform/touch/LevelStroke.h"

#include <QPainter>

namespace plat {

namespace {

constexpr double kThumb = 28;
constexpr double kLine = 4;

} // namespace

Slider::Slider(const QRectF &frame)
    : View(frame), m_before(Colours::accent), m_after(Colours::track), m_pThumb(add<View>())
{
    keepsTaps = true;
    addGesture<LevelStroke>();
    m_pThumb->takesTouches = false;
    m_pThumb->setBackground(Qt::white);
    m_pThumb->setCorner(kThumb / 2);
    m_pThumb->setShadow(0.25, {0, 2}, 4);
}

void Slider::setRange(double least, double most)
{
    m_dLeast = least;
    m_dMost = std::max(least, most);
    setValue(m_dValue);
}

void Slider::setValue(double value)
{
    m_dValue = qBound(m_dLeast, value, m_dMost);
    relayout();
    redraw();
}

void Slider::setTints(const QColor &before, const QColor &after, const QColor &thumb)
{
    m_before = before;
    m_after = after;
    m_pThumb->setBackground(thumb);
    redraw();
}

double Slider::thumbX() const
{
    const double share = m_dMost > m_dLeast ? (m_dValue - m_dLeast) / (m_dMost - m_dLeast) : 0;
    return kThumb / 2 + share * std::max(0.0, bounds().width() - kThumb);
}

void Slider::layout()
{
    m_pThumb->setFrame({thumbX() - kThumb / 2, (bounds().height() - kThumb) / 2, kThumb, kThumb});
}

void Slider::paint(QPainter &painter)
{
    const double top = (bounds().height() - kLine) / 2;
    painter.setPen(Qt::NoPen);
    painter.setBrush(m_after);
    painter.drawRoundedRect(QRectF(2, top, bounds().width() - 4, kLine), kLine / 2, kLine / 2);
    painter.setBrush(m_before);
    painter.drawRoundedRect(QRectF(2, top, thumbX(), kLine), kLine / 2, kLine / 2);
}

void Slider::follow(double x)
{
    const double room = bounds().width() - kThumb;
    const double before = m_dValue;
    if (room > 0)
        setValue(m_dLeast + (x - kThumb / 2) / room * (m_dMost - m_dLeast));
    if (const auto change = onChange; change && m_dValue != before)
        change(*this);
}

void Slider::touchBegan(const Fingers &fingers)
{
    const double x = fingers.first().in(this).x();
    const bool onThumb = std::abs(x - thumbX()) <= kThumb / 2;
    m_dGrip = onThumb ? x - thumbX() : 0;
    if (!onThumb)
        follow(x);
}

void Slider::touchMoved(const Fingers &fingers)
{
    follow(fingers.first().in(this).x() - m_dGrip);
}

void Slider::touchEnded(const Fingers &) {}

void Slider::touchCancelled(const Fingers &) {}

} // namespace plat
