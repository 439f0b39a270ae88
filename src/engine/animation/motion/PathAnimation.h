#pragma once

#include "engine/animation/LayerAnimation.h"

struct PathLook;

// The kinds that lead the middle of a widget along a path, on which it may fade and change its size.
class PathAnimation : public LayerAnimation
{
public:
    static void moveTo(plat::View &view, QPointF place); // for good, also where a path that has ended holds the view

protected:
    using LayerAnimation::LayerAnimation;

    QPointF offsetInGroup(const plat::View &view) const; // each member goes the same way from its own place
    void fade(const PathLook &look) const;
    void playPerception(const PathLook &look, double milliseconds);
    static void takeEndLook(plat::View &view, const PathLook &look);
};
