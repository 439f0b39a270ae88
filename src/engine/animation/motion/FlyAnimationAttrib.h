#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget flies in or out.
class FlyAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(FlyAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    enum Position { Outside = -2, HalfWay = -3 };

    int nFlyDirection = 0;      // 0 below, 1 left, 2 right, 3 above, 4 to 7 the corners
    int nFlyPosition = Outside; // Outside, HalfWay or a distance in points
    bool bFadeInOut = false;
};
