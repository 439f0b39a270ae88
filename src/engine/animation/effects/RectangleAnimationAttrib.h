#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget opens from its middle or closes to it.
class RectangleAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(RectangleAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int nApplyDirection = 0;
};
