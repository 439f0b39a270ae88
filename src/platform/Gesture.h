#pragma once

#include "platform/View.h"

namespace plat {

// Watches the fingers that begin in its view or in a view inside it.
class Gesture
{
public:
    enum Phase { Possible, Began, Changed, Ended, Cancelled, Failed };
    virtual ~Gesture() = default;
    std::function<void(Gesture &)> onChange;      // tap and swipe: once, with Ended
    std::function<bool(const Finger &)> mayWatch; // false: this finger does not count
    std::function<bool(const Gesture &)> mayJoin; // true: goes on beside that other gesture
    Gesture *after = nullptr;                     // acts only when that one has failed
    bool cancelsTouches = true;                   // the view gets touchCancelled() when this begins
    bool delaysTouches = false;                   // the view gets touchBegan() only when this has failed
    Phase phase = Possible;
    View *view = nullptr;
    QPointF at(const View *in) const; // nullptr: the window

protected:
    virtual void fingersChanged(const Fingers &fingers) = 0; // answers through turn()
    void turn(Phase next);
    Fingers m_fingers;
    friend class Screen;
};

} // namespace plat
