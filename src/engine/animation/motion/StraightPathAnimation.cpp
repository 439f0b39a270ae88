/*
 * Moves views along the line between two recorded points. The fade begins in animationDidRun() and
 * the change of size in animationDidStart(), while jumpToEnd() sets the end look and place
 * directly.
 */
#include "engine/animation/motion/StraightPathAnimation.h"

StraightPathAnimation::StraightPathAnimation(std::shared_ptr<StraightPathAnimationAttrib> attrib)
    : PathAnimation(std::move(attrib), "StraightPathAnimation", "StraightPath")
{}

void StraightPathAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const auto &path = record<StraightPathAnimationAttrib>();
    motion.key = plat::Key::Position;
    // The points hold for the primary view: a member with the offset (20, 0) goes from (0, 0) to
    // (100, 0) as from (20, 0) to (120, 0).
    motion.from = path.startPoint + offsetInGroup(view);
    motion.to = path.endPoint + offsetInGroup(view);
}

void StraightPathAnimation::animationDidRun()
{
    fade(record<StraightPathAnimationAttrib>());
}

void StraightPathAnimation::animationDidStart()
{
    playPerception(record<StraightPathAnimationAttrib>(), attrib().nAnimationSpeed);
}

// Of a group only its own view moves.
void StraightPathAnimation::jumpToEnd(plat::View &)
{
    const auto &path = record<StraightPathAnimationAttrib>();
    if (plat::View *view = primaryView()) {
        takeEndLook(*view, path);
        moveTo(*view, path.endPoint);
    }
}
