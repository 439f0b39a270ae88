#pragma once

#include "platform/touch/Gesture.h"

#include <map>
#include <set>

namespace plat {

// The fingers on the screen: hands them to gestures and views, and decides which gesture has them.
class Touches
{
public:
    static constexpr double slack = 10;     // points that a resting finger may stray
    static constexpr double tapReach = 30;  // points between two quick taps
    static constexpr double tapPause = 0.3; // seconds between two quick taps
    static bool isNear(QPointF a, QPointF b, double distance);

    static void press(QPointF at, int id);
    static void move(QPointF at, int id);
    static void release(int id);
    static void cancel();

    static std::set<const Gesture *> &known(); // all gestures that exist: the one that another waits for may have gone
    static void turn(Gesture &gesture, Gesture::Phase next);
    static void forget(Gesture &gesture); // the gesture is going to be deleted

private:
    // A gesture that waits until the one before it has failed.
    struct Waiting
    {
        Gesture *gesture;
        Gesture::Phase next;
    };
    struct Track;
    using Tracks = std::map<int, std::shared_ptr<Track>>; // shared, since a handler may cancel all fingers

    static void hand(Track &track, void (Gesture::*tell)(const Finger &));
    static void begin(Track &track);
    static void lose(Track &track);
    static void count();
    static std::vector<std::shared_ptr<Track>> tracksOf(const Gesture &gesture);
    static bool mayBegin(Gesture &gesture, Gesture::Phase next);
    static bool isStrokeInside(const Gesture &drag, const std::vector<std::shared_ptr<Track>> &tracks);
    static void takeFingers(Gesture &gesture);
    static void decided(Gesture &gesture, bool hasFailed);

    static Tracks s_tracks;
    static std::vector<Waiting> s_waiting;
};

} // namespace plat
