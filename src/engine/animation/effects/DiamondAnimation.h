#pragma once

#include "engine/animation/effects/FadeInAnimation.h"

// Despite its name, a widget only fades in.
class DiamondAnimation : public FadeInAnimation
{
public:
    explicit DiamondAnimation(std::shared_ptr<AnimationBaseAttrib> attrib)
        : FadeInAnimation(std::move(attrib), "DiamondAnimation", "Diamond")
    {}
};
