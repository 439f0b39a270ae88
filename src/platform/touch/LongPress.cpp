#include "platform/touch/LongPress.h"

#include "platform/touch/Touches.h"

namespace plat {

void LongPress::fingerDown(const Finger &finger)
{
    if (m_fingers.size() > 1)
        return;
    m_from = finger.at;
    m_calls.after(seconds, [this] {
        if (phase == Possible)
            turn(Began);
    });
}

void LongPress::fingerMoved(const Finger &finger)
{
    if (phase != Possible) {
        turn(Changed);
    } else if (!Touches::isNear(m_from, finger.at, Touches::slack)) {
        m_calls.cancelAll();
        turn(Failed);
    }
}

void LongPress::fingerUp(const Finger &)
{
    if (m_fingers.size() > 1)
        return;
    m_calls.cancelAll();
    turn(phase == Possible ? Failed : Ended);
}

} // namespace plat
