/*
 * Animates alpha from 0 to 1 and keeps nothing of it, so that the view's own alpha counts again
 * afterwards.
 */
#include "engine/animation/effects/FadeInAnimation.h"

FadeInAnimation::FadeInAnimation(std::shared_ptr<AnimationBaseAttrib> attrib, const char *name, const char *logPrefix)
    : LayerAnimation(std::move(attrib), name, logPrefix, Reach::OneWidget)
{}

void FadeInAnimation::makeMotion(plat::Animation &motion, plat::View &)
{
    motion.key = plat::Key::Alpha;
    motion.from = 0.0;
    motion.to = 1.0;
    motion.keep = plat::Keep::Nothing;
}
