#pragma once

#include "platform/view/View.h"

namespace plat {

// Watches the fingers that begin in its view or in a view inside it.
class Gesture
{
public:
    enum Phase { Possible, Began, Changed, Ended, Cancelled, Failed };
    Gesture();
    virtual ~Gesture();
    Q_DISABLE_COPY(Gesture)
    std::function<void(Gesture &)> onChange;      // tap and swipe: once, with Ended
    std::function<bool(const Finger &)> mayWatch; // false: this finger does not count
    std::function<bool(const Gesture &)> mayJoin; // true: goes on beside that other gesture
    Gesture *after = nullptr;                     // acts only when that gesture has failed
    bool cancelsTouches = true;                   // the view gets touchCancelled() when this begins
    bool delaysTouches = false;                   // the view gets touchBegan() only when this has failed
    Phase phase = Possible;
    View *view = nullptr;
    QPointF at(const View *in) const; // the middle of its fingers; nullptr: the window

protected:
    // What the fingers do. These calls come until the gesture has ended or failed, and answer through turn().
    virtual void fingerDown(const Finger &finger) = 0;
    virtual void fingerMoved(const Finger &finger) = 0;
    virtual void fingerUp(const Finger &finger) = 0;
    virtual void reset() {} // a new try begins

    // Began, then Changed and Ended; or Ended alone. Others may forbid the beginning.
    void turn(Phase next);
    // Seconds for which the views inside don't hear of a new finger, as long as this may still begin.
    virtual double holdsBack() const { return 0; }
    // Taps stand beside all others; everything else has its fingers for itself.
    virtual bool isTap() const { return false; }

    Fingers m_fingers; // on the screen now, the first one first

private:
    friend class Touches;
    bool m_bTrying = false;
    QPointF m_at;
};

} // namespace plat
