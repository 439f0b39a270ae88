#include "platform/touch/Gesture.h"

#include "platform/screen/Screen.h"
#include "platform/touch/Touches.h"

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
    return in ? Screen::root().map(m_at, in) : m_at;
}

void Gesture::turn(Phase next)
{
    Touches::turn(*this, next);
}

} // namespace plat
