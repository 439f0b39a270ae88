#include "platform/touch/StrokeGesture.h"

#include "platform/core/Handler.h"
#include "platform/touch/LongPress.h"

namespace plat {

StrokeGesture::StrokeGesture()
{
    mayJoin = isLongPress;
    onChange = [this](Gesture &) {
        if (phase == Cancelled)
            view->touchCancelled({});
    };
}

bool StrokeGesture::isLongPress(const Gesture &other)
{
    return dynamic_cast<const LongPress *>(&other) != nullptr;
}

void StrokeGesture::fingerDown(const Finger &finger)
{
    if (phase == Possible)
        turn(Began);
    tell(&View::touchBegan, finger);
}

void StrokeGesture::fingerMoved(const Finger &finger)
{
    tell(&View::touchMoved, finger);
}

void StrokeGesture::fingerUp(const Finger &finger)
{
    tell(&View::touchEnded, finger);
    if (m_fingers.size() == 1)
        turn(Ended);
}

void StrokeGesture::tell(void (View::*touch)(const Fingers &), const Finger &finger)
{
    if (phase == Began && !isRemoved(*view))
        (view->*touch)({finger});
}

} // namespace plat
