/*
 * Keeps each gesture in Touches::known() from construction to destruction, so that no dead pointer
 * stays there, and leaves changes of phase to Touches::turn().
 */
#include "platform/Gesture.h"

#include "platform/Screen.h"
#include "platform/Touches.h"

namespace plat {

Gesture::Gesture()
{
    Touches::known().insert(this);
}

Gesture::~Gesture()
{
    Touches::known().erase(this);
}

QPointF Gesture::at(const View *in) const
{
    // The stored point is in window coordinates.
    return in ? Screen::root().map(m_at, in) : m_at;
}

void Gesture::turn(Phase next)
{
    Touches::turn(*this, next);
}

} // namespace plat
