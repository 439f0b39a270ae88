#include "platform/touch/Swipe.h"

#include <cmath>

namespace plat {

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
    const double across = std::abs(moved.x()), down = std::abs(moved.y());
    if (finger.time - m_from.time > longest) {
        turn(Failed);
    } else if (std::hypot(across, down) > least) {
        const int gone = across > down ? (moved.x() > 0 ? Right : Left) : (moved.y() > 0 ? Down : Up);
        const bool isStraight = std::max(across, down) > 1.5 * std::min(across, down);
        turn(isStraight && (way & gone) ? Ended : Failed);
    }
}

void Swipe::fingerUp(const Finger &)
{
    turn(Failed);
}

} // namespace plat
