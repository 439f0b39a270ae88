#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget is wiped in or out from one of its edges.
class SpreadAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(SpreadAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int nSpreadDirection = 0; // 0 left, 1 top, 2 right, 3 bottom
};
