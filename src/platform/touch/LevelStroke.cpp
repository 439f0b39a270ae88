#include "platform/touch/LevelStroke.h"

#include "platform/touch/Touches.h"

#include <cmath>

namespace plat {

void LevelStroke::fingerDown(const Finger &finger)
{
    constexpr double patience = 0.15; // seconds, as with all that scrolls
    m_first = finger;
    m_calls.cancelAll();
    m_calls.after(patience, [this] { begin(); });
}

void LevelStroke::fingerMoved(const Finger &finger)
{
    const QPointF way = finger.at - m_first.at;
    const QPointF line = view->map({1, 0}, nullptr) - view->map({}, nullptr); // upright in a control that is turned
    const bool isAcross = (std::abs(way.y()) > std::abs(way.x())) != (std::abs(line.y()) > std::abs(line.x()));
    if (!isAcross && !Touches::isNear({}, way, Touches::slack))
        begin();
    StrokeGesture::fingerMoved(finger);
}

void LevelStroke::fingerUp(const Finger &finger)
{
    begin();
    StrokeGesture::fingerUp(finger);
}

void LevelStroke::begin()
{
    m_calls.cancelAll();
    if (phase == Possible)
        StrokeGesture::fingerDown(m_first);
}

} // namespace plat
