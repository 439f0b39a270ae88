#pragma once

#include "platform/touch/Gesture.h"

// Hands fingers to the touch calls of its view from their first point on. No scroll view around may delay or take them.
class StrokeGesture : public plat::Gesture
{
public:
    StrokeGesture();

protected:
    void fingerDown(const plat::Finger &finger) override;
    void fingerMoved(const plat::Finger &finger) override;
    void fingerUp(const plat::Finger &finger) override;

private:
    void tell(void (plat::View::*touch)(const plat::Fingers &), const plat::Finger &finger);
};
