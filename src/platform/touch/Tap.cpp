#include "platform/touch/Tap.h"

#include "platform/touch/Touches.h"

namespace plat {

void Tap::fingerDown(const Finger &finger)
{
    m_calls.cancelAll();
    if (m_fingers.size() > 1 || (m_nDone && !Touches::isNear(m_from, finger.at, Touches::tapReach)))
        turn(Failed);
    m_from = finger.at;
}

void Tap::fingerMoved(const Finger &finger)
{
    if (!Touches::isNear(m_from, finger.at, Touches::slack))
        turn(Failed);
}

void Tap::fingerUp(const Finger &)
{
    if (++m_nDone >= taps)
        turn(Ended);
    else
        m_calls.after(Touches::tapPause, [this] { turn(Failed); });
}

void Tap::reset()
{
    m_nDone = 0;
    m_calls.cancelAll();
}

} // namespace plat
