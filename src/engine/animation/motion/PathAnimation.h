#pragma once

#include "engine/animation/LayerAnimation.h"

struct PathLook;

// The kinds that lead the middle of a widget along a path, on which it may fade and change its size. Where the path ends is
// the widget's own place from then on: for scripts, fingers and other motions, too.
class PathAnimation : public LayerAnimation
{
protected:
    using LayerAnimation::LayerAnimation;

    QPointF offsetInGroup(const plat::View &view) const; // each member goes the same way from its own place
    void moveTo(QPointF place);                          // ends the motion of this animation, if it still runs
    void fade(const PathLook &look) const;
    void playPerception(const PathLook &look, double milliseconds);
    static void takeEndLook(plat::View &view, const PathLook &look);
};
