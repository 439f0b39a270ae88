/*
 * Turns a view by the recorded angle, counted from the angle at which it is shown.
 */
#include "engine/animation/motion/RotateAnimation.h"

#include <QtMath>

RotateAnimation::RotateAnimation(std::shared_ptr<RotateAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "RotateAnimation", "Rotate")
{}

void RotateAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    // The view's own state may lack a turn that an animation still holds, so the shown pose
    // counts: from 90 degrees, 45 more lead to 135.
    const double angle = view.shown().pose.turnZ;
    motion.key = plat::Key::TurnZ;
    motion.from = angle;
    motion.to = angle + qDegreesToRadians(double(record<RotateAnimationAttrib>().nRotateAngle));
    motion.keep = plat::Keep::StartAndEnd;
}

void RotateAnimation::jumpToEnd(plat::View &view)
{
    const double degrees = record<RotateAnimationAttrib>().nRotateAngle;
    if (degrees > 0)
        view.setPose({.turnZ = view.shown().pose.turnZ + qDegreesToRadians(degrees)});
}
