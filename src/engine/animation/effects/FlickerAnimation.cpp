/*
 * Runs alpha from 0 to 1, or from 1 to 0 once the appearance flag has been set to false.
 */
#include "engine/animation/effects/FlickerAnimation.h"

FlickerAnimation::FlickerAnimation(std::shared_ptr<AnimationBaseAttrib> attrib)
    : LayerAnimation(std::move(attrib), "FlickerAnimation", "Flicker")
{}

void FlickerAnimation::makeMotion(plat::Animation &motion, plat::View &)
{
    motion.key = plat::Key::Alpha;
    motion.from = m_bAppearance ? 0.0 : 1.0;
    motion.to = m_bAppearance ? 1.0 : 0.0;
}
