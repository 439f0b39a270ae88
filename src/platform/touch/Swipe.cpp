#include "platform/touch/Swipe.h"

#include <cmath>

namespace plat {

bool Swipe::isUnderWay() const
{
    return phase == Possible && !m_fingers.isEmpty() && isStroke(m_fingers.first().at - m_from.at);
}

void Swipe::fingerDown(const Finger &finger)
{
    if (m_fingers.size() > 1)
        turn(Failed);
    m_from = finger;
}

void Swipe::fingerMoved(const Finger &finger)
{
    const double longest = 0.5; // seconds
    const double least = 40;    // points
    const QPointF moved = finger.at - m_from.at;
    if (finger.time - m_from.time > longest)
        turn(Failed);
    else if (std::hypot(moved.x(), moved.y()) > least)
        turn(isStroke(moved) ? Ended : Failed);
}

void Swipe::fingerUp(const Finger &)
{
    turn(Failed);
}

bool Swipe::isStroke(QPointF moved) const
{
    const double across = std::abs(moved.x()), down = std::abs(moved.y());
    const int gone = across > down ? (moved.x() > 0 ? Right : Left) : (moved.y() > 0 ? Down : Up);
    const bool isStraight = std::max(across, down) > 1.5 * std::min(across, down);
    return isStraight && (way & gone);
}

} // namespace plat
