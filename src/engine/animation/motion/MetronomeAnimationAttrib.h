#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget swings about a pivot.
class MetronomeAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(MetronomeAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int m_FromAngle = 0; // degrees
    int m_ToAngle = 90;  // the sweep
    int m_Direction = 0; // the pivot: 0 top left, 1 top centre ... 8 bottom right
    int m_ClockDirection = 0;
};
