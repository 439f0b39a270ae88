#pragma once

#include "platform/core/Calls.h"
#include "platform/touch/Gesture.h"

namespace plat {

// One quick touch, or several at the same place.
class Tap : public Gesture
{
public:
    int taps = 1;

protected:
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void fingerUp(const Finger &finger) override;
    void reset() override;
    bool isTap() const override { return true; }

private:
    int m_nDone = 0;
    QPointF m_from;
    Calls m_calls; // the time for the next touch
};

} // namespace plat
