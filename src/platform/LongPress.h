/*
 * A gesture with a duration in seconds, half a second unless set otherwise.
 */
#pragma once

#include "platform/Gesture.h"

namespace plat {

class LongPress : public Gesture
{
public:
    double seconds = 0.5;

protected:
    void fingersChanged(const Fingers &fingers) override;
    void timeOut();
};

} // namespace plat
