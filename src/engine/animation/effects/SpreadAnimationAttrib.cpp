/*
 * Reads the base record first, then one integer, the edge of the wipe.
 */
#include "engine/animation/effects/SpreadAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SpreadAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nSpreadDirection = logged("Spread#nSpreadDirection", archive.toInt());
}
