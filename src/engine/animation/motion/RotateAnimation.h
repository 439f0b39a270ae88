#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/motion/RotateAnimationAttrib.h"

// A widget turns on from the angle at which it stands.
class RotateAnimation : public LayerAnimation
{
public:
    explicit RotateAnimation(std::shared_ptr<RotateAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void jumpToEnd(plat::View &view) override;
};
