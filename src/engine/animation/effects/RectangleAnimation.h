#pragma once

#include "engine/animation/effects/MaskAnimation.h"
#include "engine/animation/effects/RectangleAnimationAttrib.h"

// A widget opens from its middle as a growing rectangle, or closes to it.
class RectangleAnimation : public MaskAnimation
{
public:
    explicit RectangleAnimation(std::shared_ptr<RectangleAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
