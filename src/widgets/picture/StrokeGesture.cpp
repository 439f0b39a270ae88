#include "widgets/picture/StrokeGesture.h"

#include "platform/core/Handler.h"
#include "platform/touch/LongPress.h"

StrokeGesture::StrokeGesture()
{
    mayJoin = [](const Gesture &other) { return dynamic_cast<const plat::LongPress *>(&other) != nullptr; };
    onChange = [this](Gesture &) {
        if (phase == Cancelled)
            view->touchCancelled({});
    };
}

void StrokeGesture::fingerDown(const plat::Finger &finger)
{
    if (phase == Possible)
        turn(Began);
    tell(&plat::View::touchBegan, finger);
}

void StrokeGesture::fingerMoved(const plat::Finger &finger)
{
    tell(&plat::View::touchMoved, finger);
}

void StrokeGesture::fingerUp(const plat::Finger &finger)
{
    tell(&plat::View::touchEnded, finger);
    if (m_fingers.size() == 1)
        turn(Ended);
}

void StrokeGesture::tell(void (plat::View::*touch)(const plat::Fingers &), const plat::Finger &finger)
{
    if (phase == Began && !plat::isRemoved(*view))
        (view->*touch)({finger});
}
