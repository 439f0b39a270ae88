#pragma once

#include "platform/view/Run.h"

#include <vector>

namespace plat {

class View;

// All animations that are under way, and the times at which they start and end.
class Motions
{
public:
    static qint64 next();   // when the next animation starts or ends; Run::never: none does
    static void runNext();  // tells the handler of that animation
    static bool anyMoves(); // some view on the screen looks different in the next frame
    static const std::vector<View *> &views();
    static qint64 localTime(const View &view);    // of the present frame
    static bool isMoving(const View &view);       // the view itself
    static bool isMovingInside(const View &view); // views inside, its mask, or a widget that it hosts

    static void add(View &view, Run run);
    static void stop(View &view, const QString &name);
    static void forget(View &view); // the view is being deleted: nobody is told
    static void timesChanged();     // a pause or a new place in the tree

    static void runBlock(const Block &block, const std::function<void()> &changes, std::function<void(bool)> done);
    static void runStill(const std::function<void()> &changes);
    static void changed(View &view, Key key, const Value &shownBefore); // the view's own state has a new value

private:
    struct Event;
    static Event nextEvent();
};

} // namespace plat
