#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget grows or shrinks.
class SizeAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(SizeAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void updateEBookEmphasis(const EBookEmphasisInfo &info) override;

    int nScalePercent = 0;
    int nApplyDirection = 0; // 0 width, 1 height, else both
};
