#include "engine/animation/effects/SpreadAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SpreadAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    if (archive.isStored())
        return;
    nSpreadDirection = logged("Spread#nSpreadDirection", archive.toInt());
}
