/*
 * Reads the base record, then the spread direction unless isStored() holds, logging it.
 */
#include "engine/animation/SpreadAnimationAttrib.h"

#include "foundation/CArchiveX.h"

void SpreadAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    if (archive.isStored())
        return;
    nSpreadDirection = logged("Spread#nSpreadDirection", archive.toInt());
}
