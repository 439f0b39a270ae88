/*
 * Reads the base record first, then one integer, the height of the wave.
 */
#include "engine/animation/effects/TextWaveAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void TextWaveAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nWaveHeight = logged("TextWave#nWaveHeight", archive.toInt());
}
