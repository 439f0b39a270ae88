#pragma once

#include "platform/core/Calls.h"
#include "platform/touch/StrokeGesture.h"

namespace plat {

// Hands a control its taps, the drags along its line, and a finger that rests on it. A quick drag across the line is left
// to what scrolls around the control.
class LevelStroke : public StrokeGesture
{
public:
    LevelStroke() { delaysTouches = true; }

protected:
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void fingerUp(const Finger &finger) override;

private:
    void begin();

    Finger m_first;
    Calls m_calls;
};

} // namespace plat
