#pragma once

#include "engine/animation/effects/FadeInAnimation.h"

// Despite its name, the widget with the text only fades in.
class TextRotateAnimation : public FadeInAnimation
{
public:
    explicit TextRotateAnimation(std::shared_ptr<AnimationBaseAttrib> attrib)
        : FadeInAnimation(std::move(attrib), "TextRotateAnimation", "TextRotate")
    {}
};
