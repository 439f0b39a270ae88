/*
 * Turns a view through a full circle, about Y for flip type 0 and about X for any other, and
 * halves the duration it is given.
 */
#include "engine/animation/motion/FlipAnimation.h"

#include <numbers>

FlipAnimation::FlipAnimation(std::shared_ptr<FlipAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "FlipAnimation", "Flip")
{}

void FlipAnimation::makeMotion(plat::Animation &motion, plat::View &)
{
    motion.key = record<FlipAnimationAttrib>().nFlipType == 0 ? plat::Key::TurnY : plat::Key::TurnX;
    motion.from = 0.0;
    motion.to = 2 * std::numbers::pi;
    motion.duration /= 2;
    motion.keep = plat::Keep::StartAndEnd;
}
