#pragma once

#include "platform/touch/Gesture.h"

namespace plat {

// A quick stroke in one direction.
class Swipe : public Gesture
{
public:
    enum Way { Right = 1, Left = 2, Up = 4, Down = 8 };
    int way = Right;         // one or more of them
    bool isUnderWay() const; // so far the finger does what the gesture waits for

protected:
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void fingerUp(const Finger &finger) override;

private:
    bool isStroke(QPointF moved) const;

    Finger m_from;
};

} // namespace plat
