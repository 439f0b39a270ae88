#pragma once

#include "engine/animation/effects/MaskAnimation.h"
#include "engine/animation/effects/SpreadAnimationAttrib.h"

// A widget is wiped in or out, beginning at one of its edges.
class SpreadAnimation : public MaskAnimation
{
public:
    explicit SpreadAnimation(std::shared_ptr<SpreadAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
