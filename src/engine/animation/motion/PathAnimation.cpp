/*
 * Gives path animations their common steps: the offset of a group's members, the fade, the change
 * of size, and the look and place at the end.
 */
#include "engine/animation/motion/PathAnimation.h"

#include "engine/animation/motion/PathLook.h"
#include "engine/animation/motion/SizeAnimation.h"

QPointF PathAnimation::offsetInGroup(const plat::View &view) const
{
    // A member 20 points to the right of the primary view gets (20, 0), so the group keeps its
    // layout on the way.
    const plat::View *group = primaryView();
    return group ? view.state().position - group->state().position : QPointF();
}

void PathAnimation::moveTo(plat::View &view, QPointF place)
{
    view.setPosition(place);
    if (view.shown().position != place) // a straight line that has ended still holds the view
        view.animate("ownPlace", {.key = plat::Key::Position, .from = place, .keep = plat::Keep::End});
}

// Runs once, does not wait for the begin time, and goes on when the animation is stopped.
void PathAnimation::fade(const PathLook &look) const
{
    if (look.nStartOpacity == 100 && look.nEndOpacity == 100)
        return;
    plat::Animation fading;
    fading.key = plat::Key::Alpha;
    fading.from = look.nStartOpacity / 100.0;
    fading.to = look.nEndOpacity / 100.0;
    // The fade takes twice the animation's speed value, turned from milliseconds into seconds:
    // 1000 gives 2.
    fading.duration = 2 * attrib().nAnimationSpeed / 1000;
    fading.keep = plat::Keep::End;
    for (plat::View *view : targetViews())
        view->animate("animateOpacity", fading);
}

void PathAnimation::playPerception(const PathLook &look, double milliseconds)
{
    if (look.nPerception == 0 || look.nPerception == 100)
        return;
    // The change of size is left to a helper animation, which scales both axes in the time given.
    playHelper<SizeAnimation, SizeAnimationAttrib>([&](SizeAnimation &, SizeAnimationAttrib &size) {
        size.nScalePercent = look.nPerception;
        size.nApplyDirection = SizeAnimation::Both;
        size.nAnimationSpeed = milliseconds;
    });
}

void PathAnimation::takeEndLook(plat::View &view, const PathLook &look)
{
    if (look.nPerception > 0) {
        plat::Pose pose = view.state().pose;
        // Changing a copy of the pose keeps its other parts, such as the turn; 150 gives a scale
        // of 1.5.
        pose.scaleX = pose.scaleY = look.nPerception / 100.0;
        view.setPose(pose);
    }
    if (look.nEndOpacity > 0)
        view.setAlpha(look.nEndOpacity / 100.0);
}
