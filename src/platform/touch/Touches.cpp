#include "platform/touch/Touches.h"

#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Handler.h"
#include "platform/core/Turn.h"
#include "platform/screen/Keys.h"
#include "platform/screen/Screen.h"
#include "platform/touch/Swipe.h"
#include "platform/view/ViewData.h"

#include <algorithm>
#include <cmath>

namespace plat {

// One finger, from its touch to its lifting.
struct Touches::Track
{
    Finger finger;
    double begin = 0;                // seconds
    std::vector<Gesture *> watchers; // the gestures of the innermost view first
    bool isTold = false;             // the view knows of it
    bool isLost = false;             // a gesture has taken it from the view
    bool isLifted = false;
    Calls calls;

    bool isWatchedBy(const Gesture &gesture) const
    {
        return std::find(watchers.begin(), watchers.end(), &gesture) != watchers.end();
    }
    void tell(void (View::*touch)(const Fingers &)) const
    {
        if (finger.view && !isRemoved(*finger.view))
            (finger.view->*touch)({finger});
    }
};

Touches::Tracks Touches::s_tracks;
std::vector<Touches::Waiting> Touches::s_waiting;

namespace {

Finger g_last{.taps = 0}; // the one that was lifted last
QPointer<View> g_layer;   // in which the last finger came down

// The screen, alert or dialog that holds a view.
View *layerOf(View *view)
{
    View *around = view->parentView();
    const bool isLayer = !around || around == &Screen::root() || dynamic_cast<BackKeyTaker *>(view);
    return isLayer ? view : layerOf(around);
}

bool hasBegun(const Gesture &gesture)
{
    return gesture.phase == Gesture::Began || gesture.phase == Gesture::Changed;
}

bool join(const Gesture &a, const Gesture &b)
{
    return (a.mayJoin && a.mayJoin(b)) || (b.mayJoin && b.mayJoin(a));
}

} // namespace

bool Touches::isNear(QPointF a, QPointF b, double distance)
{
    return std::hypot(a.x() - b.x(), a.y() - b.y()) <= distance;
}

std::set<const Gesture *> &Touches::known()
{
    static auto *known = new std::set<const Gesture *>; // outlives the static objects that hold views
    return *known;
}

void Touches::press(QPointF at, int id)
{
    const Turn turn;
    if (s_tracks.count(id))
        cancel(); // the lifting of the former finger was lost
    View *view = Screen::root().hit(at);
    if (!view)
        return;
    const auto track = std::make_shared<Track>();
    track->begin = Clock::now();
    track->finger = {.id = id, .at = at, .before = at, .time = track->begin, .view = view};
    if (g_last.taps && track->begin - g_last.time <= tapPause && isNear(g_last.at, at, tapReach))
        track->finger.taps = g_last.taps + 1;
    View *layer = layerOf(view);
    if (track->finger.taps > 1 && layer != g_layer)
        return; // the first tap has opened or closed something: the second one was not meant for what lies here now
    g_layer = layer;
    s_tracks[id] = track;
    count();

    bool tapsCount = true;
    for (const View *v = view; v; v = v->parentView()) {
        for (const auto &gesture : v->data().gestures)
            if (tapsCount || !gesture->isTap())
                track->watchers.push_back(gesture.get());
        tapsCount &= !v->keepsTaps;
    }
    for (Gesture *gesture : std::vector(track->watchers)) {
        const auto mayWatch = track->isWatchedBy(*gesture) ? gesture->mayWatch : nullptr;
        if (mayWatch && (isRemoved(*gesture->view) || !mayWatch(track->finger)))
            std::erase(track->watchers, gesture);
    }
    hand(*track, &Gesture::fingerDown);
    begin(*track);
}

void Touches::move(QPointF at, int id)
{
    const Turn turn;
    const auto found = s_tracks.find(id);
    if (found == s_tracks.end())
        return;
    const auto track = found->second;
    track->finger.before = std::exchange(track->finger.at, at);
    track->finger.time = Clock::now();
    hand(*track, &Gesture::fingerMoved);
    if (track->isTold && !track->isLost)
        track->tell(&View::touchMoved);
}

void Touches::release(int id)
{
    const Turn turn;
    const auto found = s_tracks.find(id);
    if (found == s_tracks.end())
        return;
    const auto track = found->second;
    track->finger.before = track->finger.at;
    track->finger.time = Clock::now();
    track->isLifted = true;
    g_last = track->finger;
    hand(*track, &Gesture::fingerUp);
    begin(*track);
    s_tracks.erase(id);
    if (track->isTold && !track->isLost)
        track->tell(&View::touchEnded);
    count();
}

void Touches::cancel()
{
    const Turn turn;
    for (const auto &[id, track] : std::exchange(s_tracks, {})) {
        lose(*track);
        if (track->isLifted)
            continue; // the gestures are just hearing of that: a second tap on the view fires, too
        for (Gesture *gesture : std::vector(track->watchers)) {
            if (!track->isWatchedBy(*gesture))
                continue; // removed by the handler of another gesture
            gesture->m_fingers.clear();
            Touches::turn(*gesture, hasBegun(*gesture) ? Gesture::Cancelled : Gesture::Failed);
        }
        track->watchers.clear(); // one of them may be calling: the others must not hear of this finger afterwards
    }
    g_last.taps = 0;
}

void Touches::count()
{
    for (const auto &[id, track] : s_tracks)
        track->finger.together = int(s_tracks.size());
}

void Touches::hand(Track &track, void (Gesture::*tell)(const Finger &))
{
    const Finger &finger = track.finger;
    const auto isThis = [&](const Finger &other) { return other.id == finger.id; };
    for (Gesture *gesture : std::vector(track.watchers)) {
        if (!track.isWatchedBy(*gesture))
            continue; // removed by the handler of another gesture
        Fingers &fingers = gesture->m_fingers;
        if (fingers.isEmpty() && !gesture->m_bTrying) {
            gesture->phase = Gesture::Possible;
            gesture->m_bTrying = true;
            gesture->reset();
        }
        const auto known = std::find_if(fingers.begin(), fingers.end(), isThis);
        if (known == fingers.end())
            fingers << finger;
        else
            *known = finger;
        QPointF sum;
        for (const Finger &other : fingers)
            sum += other.at;
        gesture->m_at = sum / fingers.size();
        if (gesture->m_bTrying)
            (gesture->*tell)(finger);
        if (tell == &Gesture::fingerUp)
            fingers.removeIf(isThis);
    }
}

// Tells the view of its finger, as soon as no gesture holds it back.
void Touches::begin(Track &track)
{
    if (track.isTold || track.isLost)
        return;
    double wait = 0;
    for (const Gesture *gesture : track.watchers) {
        if (hasBegun(*gesture) && gesture->cancelsTouches) {
            track.isLost = true; // another finger of a drag that is under way
            return;
        }
        if (!gesture->m_bTrying || gesture->phase != Gesture::Possible || track.isLifted)
            continue;
        if (gesture->delaysTouches)
            return;
        wait = std::max(wait, gesture->holdsBack());
    }
    const double left = track.begin + wait - Clock::now();
    if (left > 1e-6) {
        track.calls.cancelAll();
        track.calls.after(left, [&track] { begin(track); });
        return;
    }
    track.isTold = true;
    track.tell(&View::touchBegan);
}

void Touches::lose(Track &track)
{
    if (std::exchange(track.isLost, true))
        return;
    if (track.isTold)
        track.tell(&View::touchCancelled);
}

std::vector<std::shared_ptr<Touches::Track>> Touches::tracksOf(const Gesture &gesture)
{
    std::vector<std::shared_ptr<Track>> tracks;
    for (const auto &[id, track] : s_tracks)
        if (track->isWatchedBy(gesture))
            tracks.push_back(track);
    return tracks;
}

void Touches::turn(Gesture &gesture, Gesture::Phase next)
{
    if (!gesture.m_bTrying)
        return;
    if (next == Gesture::Failed) {
        gesture.phase = next;
        gesture.m_bTrying = false;
        decided(gesture, true);
        return;
    }
    const bool isNew = gesture.phase == Gesture::Possible;
    if (isNew && !mayBegin(gesture, next))
        return;
    gesture.phase = next;
    gesture.m_bTrying = hasBegun(gesture);
    if (isNew) {
        takeFingers(gesture);
        decided(gesture, false);
    }
    if (const auto tell = gesture.onChange; tell && !isRemoved(*gesture.view))
        tell(gesture);
}

bool Touches::mayBegin(Gesture &gesture, Gesture::Phase next)
{
    const auto tracks = tracksOf(gesture);
    if (const Gesture *first = gesture.after; known().count(first)) {
        if (first->m_bTrying && first->phase == Gesture::Possible) {
            const bool isWaiting = std::any_of(s_waiting.begin(), s_waiting.end(),
                                               [&](const Waiting &waiting) { return waiting.gesture == &gesture; });
            if (!isWaiting)
                s_waiting.push_back({&gesture, next});
            return false;
        }
        const bool hadThisFinger =
            std::any_of(tracks.begin(), tracks.end(), [&](const auto &track) { return track->isWatchedBy(*first); });
        if (hasBegun(*first) || (first->phase == Gesture::Ended && hadThisFinger)) {
            turn(gesture, Gesture::Failed);
            return false;
        }
    }
    for (const auto &track : tracks) {
        for (const Gesture *other : track->watchers) {
            if (other != &gesture && hasBegun(*other) && !join(gesture, *other)) {
                turn(gesture, Gesture::Failed);
                return false;
            }
        }
    }
    return next != Gesture::Began || !isStrokeInside(gesture, tracks);
}

// A drag waits for the strokes of the views inside its own, which need a longer way than it does.
bool Touches::isStrokeInside(const Gesture &drag, const std::vector<std::shared_ptr<Track>> &tracks)
{
    return std::any_of(tracks.begin(), tracks.end(), [&](const auto &track) {
        const auto own = std::find_if(track->watchers.begin(), track->watchers.end(),
                                      [&](const Gesture *other) { return other->view == drag.view; });
        return std::any_of(track->watchers.begin(), own, [&](const Gesture *other) {
            const auto *swipe = dynamic_cast<const Swipe *>(other);
            return swipe && swipe->isUnderWay();
        });
    });
}

void Touches::takeFingers(Gesture &gesture)
{
    for (const auto &track : tracksOf(gesture)) {
        for (Gesture *other : std::vector(track->watchers))
            if (!gesture.isTap() && other != &gesture && other->phase == Gesture::Possible && !join(gesture, *other))
                turn(*other, Gesture::Failed);
        if (gesture.cancelsTouches)
            lose(*track);
    }
}

void Touches::decided(Gesture &gesture, bool hasFailed)
{
    std::erase_if(s_waiting, [&](const Waiting &waiting) { return waiting.gesture == &gesture; });
    std::vector<Waiting> released;
    std::erase_if(s_waiting, [&](const Waiting &waiting) {
        if (waiting.gesture->after != &gesture)
            return false;
        released.push_back(waiting);
        return true;
    });
    for (const Waiting &waiting : released)
        turn(*waiting.gesture, hasFailed ? waiting.next : Gesture::Failed);
    if (hasFailed && gesture.delaysTouches)
        for (const auto &track : tracksOf(gesture))
            begin(*track);
}

void Touches::forget(Gesture &gesture)
{
    for (const auto &[id, track] : s_tracks)
        std::erase(track->watchers, &gesture);
    std::erase_if(s_waiting, [&](const Waiting &waiting) {
        return waiting.gesture == &gesture || waiting.gesture->after == &gesture;
    });
}

} // namespace plat
