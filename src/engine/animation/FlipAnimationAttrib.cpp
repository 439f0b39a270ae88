/*
 * Reads the base record, then the flip type unless isStored() holds, logging it.
 */
#include "engine/animation/FlipAnimationAttrib.h"

#include "foundation/CArchiveX.h"

void FlipAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    if (archive.isStored())
        return;
    nFlipType = logged("Flip#nFlipType", archive.toInt());
}
