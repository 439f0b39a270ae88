#include "engine/animation/effects/TextWaveAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void TextWaveAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    if (archive.isStored())
        return;
    nWaveHeight = logged("TextWave#nWaveHeight", archive.toInt());
}
