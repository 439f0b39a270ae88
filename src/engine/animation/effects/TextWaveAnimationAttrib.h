#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// The letters of a text rise one after another.
class TextWaveAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(TextWaveAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int nWaveHeight = 0; // points
};
