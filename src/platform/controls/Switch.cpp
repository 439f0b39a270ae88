#include "platform/controls/Switch.h"

#include "platform/drawing/Colours.h"
#include "platform/touch/LevelStroke.h"

namespace plat {

Switch::Switch() : View(QRectF(0, 0, 51, 31)), m_tint(Colours::on), m_pThumb(add<View>())
{
    keepsTaps = true;
    addGesture<LevelStroke>();
    m_pThumb->takesTouches = false;
    m_pThumb->setBackground(Qt::white);
    m_pThumb->setShadow(0.25, {0, 2}, 4);
    show();
}

void Switch::setOn(bool on, bool animated)
{
    m_bOn = on;
    if (animated)
        plat::animate({.duration = 0.2}, [this] { show(); });
    else
        show();
}

void Switch::setTint(const QColor &colour)
{
    m_tint = colour;
    show();
}

void Switch::layout()
{
    show();
}

void Switch::show()
{
    const QSizeF size = bounds().size();
    const double thumb = size.height() - 4;
    setCorner(size.height() / 2);
    setBackground(m_bOn ? m_tint : Colours::track);
    m_pThumb->setCorner(thumb / 2);
    m_pThumb->setFrame({m_bOn ? size.width() - thumb - 2 : 2, 2, thumb, thumb});
}

void Switch::touchBegan(const Fingers &)
{
    m_bBefore = m_bOn;
    m_bPulled = false;
}

void Switch::touchMoved(const Fingers &fingers)
{
    const double fromMiddle = fingers.first().in(this).x() - bounds().width() / 2;
    if (std::abs(fromMiddle) < bounds().width() / 4 || (fromMiddle > 0) == m_bOn)
        return;
    m_bPulled = true;
    setOn(fromMiddle > 0, true);
}

void Switch::touchEnded(const Fingers &fingers)
{
    if (!m_bPulled && bounds().contains(fingers.first().in(this)))
        setOn(!m_bOn, true);
    if (const auto change = onChange; change && m_bOn != m_bBefore)
        change(*this);
}

void Switch::touchCancelled(const Fingers &)
{
    setOn(m_bBefore, true);
}

} // namespace plat
