/*
 * Keeps the strength of a shake beside the common settings.
 */
#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// A widget shakes.
class ShakeAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(ShakeAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void updateEBookEmphasis(const EBookEmphasisInfo &info) override;

    // Strengths other than 25, 50, 150 and 400 shake by 2 points.
    int ScalePercent = 150; // how strongly
};
