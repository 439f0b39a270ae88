#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget fades in or out.
class FadeInOutAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(FadeInOutAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int m_nFadeInOut = 0; // 1 in, 2 out
};
