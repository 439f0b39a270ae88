#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget turns by an angle.
class RotateAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(RotateAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void updateEBookEmphasis(const EBookEmphasisInfo &info) override;

    int nRotateAngle = 0; // degrees
};
