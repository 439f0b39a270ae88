/*
 * Reads the base record, then the wave height unless isStored() holds, logging it.
 */
#include "engine/animation/TextWaveAnimationAttrib.h"

#include "foundation/CArchiveX.h"

void TextWaveAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    if (archive.isStored())
        return;
    nWaveHeight = logged("TextWave#nWaveHeight", archive.toInt());
}
