#include "platform/scroll/ScrollDrag.h"

#include "platform/scroll/ScrollView.h"
#include "platform/touch/Touches.h"

#include <cmath>

namespace plat {

bool ScrollDrag::wants(QPointF moved)
{
    return m_scroll.takes(moved);
}

double ScrollDrag::holdsBack() const
{
    const double patience = 0.15; // seconds
    return m_scroll.delaysTouches && m_scroll.takesDrags() ? patience : 0;
}

void ScrollDrag::fingerDown(const Finger &finger)
{
    Pan::fingerDown(finger);
    m_nSpread = 1;
    if (phase == Possible && m_scroll.isHeldByTouch())
        turn(Began);
}

void ScrollDrag::fingerMoved(const Finger &finger)
{
    const bool isFirst = finger.id == m_fingers.first().id;
    m_nGrowth = growthBy(finger);
    m_nSpread *= m_nGrowth;
    m_way = (finger.at - finger.before) / m_fingers.size();
    if (phase == Possible && isFirst) {
        // What it took to tell a drag from a resting finger does not move the content.
        const QPointF all = moved(nullptr) + finger.at - finger.before;
        m_way = all * std::max(0.0, 1 - Touches::slack / std::max(std::hypot(all.x(), all.y()), 1e-6));
    }
    Pan::fingerMoved(finger);
    if (phase == Possible && m_scroll.canZoom() && std::abs(std::log(m_nSpread)) > 0.05)
        turn(Began);
    else if (phase != Possible && !isFirst)
        turn(Changed);
}

void ScrollDrag::reset()
{
    Pan::reset();
    m_way = {};
    m_nGrowth = m_nSpread = 1;
}

double ScrollDrag::growthBy(const Finger &finger) const
{
    if (m_fingers.size() < 2)
        return 1;
    const auto before = [&](const Finger &other) { return other.id == finger.id ? finger.before : other.at; };
    const QPointF now = m_fingers[1].at - m_fingers[0].at, then = before(m_fingers[1]) - before(m_fingers[0]);
    const double least = 10; // points; nearer fingers tell nothing
    return std::max(std::hypot(now.x(), now.y()), least) / std::max(std::hypot(then.x(), then.y()), least);
}

} // namespace plat
