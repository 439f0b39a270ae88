#pragma once

#include "engine/animation/LayerAnimation.h"

// One widget fades in, and has its own opacity again afterwards. Files know this effect as two kinds.
class FadeInAnimation : public LayerAnimation
{
protected:
    FadeInAnimation(std::shared_ptr<AnimationBaseAttrib> attrib, const char *name, const char *logPrefix);

    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
