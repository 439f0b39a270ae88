#pragma once

#include "platform/touch/Gesture.h"

namespace plat {

// Hands fingers to the touch calls of its view from their first point on. No scroll view around may delay or take them.
class StrokeGesture : public Gesture
{
public:
    StrokeGesture();
    static bool isLongPress(const Gesture &other); // for `mayJoin`: a finger may rest before it moves

protected:
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void fingerUp(const Finger &finger) override;

private:
    void tell(void (View::*touch)(const Fingers &), const Finger &finger);
};

} // namespace plat
