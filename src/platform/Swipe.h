/*
 * Declares a gesture with a choice of directions, Right unless set otherwise.
 */
#pragma once

#include "platform/Gesture.h"

namespace plat {

class Swipe : public Gesture
{
public:
    // Powers of two, so that several fit into the int below: Left | Up is 6.
    enum Way { Right = 1, Left = 2, Up = 4, Down = 8 };
    int way = Right;

protected:
    void fingersChanged(const Fingers &fingers) override;
};

} // namespace plat
