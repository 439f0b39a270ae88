#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget turns over once.
class FlipAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(FlipAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int nFlipType = 0; // 0: about its upright axis, else about the level one
};
