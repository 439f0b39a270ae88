#pragma once

#include "platform/core/Calls.h"
#include "platform/touch/Gesture.h"

namespace plat {

// A finger that rests; from then on it may move.
class LongPress : public Gesture
{
public:
    double seconds = 0.5;

protected:
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void fingerUp(const Finger &finger) override;
    void reset() override { m_calls.cancelAll(); }

private:
    QPointF m_from;
    Calls m_calls;
};

} // namespace plat
