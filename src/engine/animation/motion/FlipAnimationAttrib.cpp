/*
 * Reads the base record first, then one integer, the flip type.
 */
#include "engine/animation/motion/FlipAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void FlipAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nFlipType = logged("Flip#nFlipType", archive.toInt());
}
