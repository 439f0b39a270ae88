#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/motion/FlipAnimationAttrib.h"

// A widget turns over once, in half the time that its record names.
class FlipAnimation : public LayerAnimation
{
public:
    explicit FlipAnimation(std::shared_ptr<FlipAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
