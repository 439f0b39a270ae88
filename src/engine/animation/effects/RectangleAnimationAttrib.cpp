/*
 * Reads the base record, then a direction that is read only from version 111 on; before that it
 * stays as it was.
 */
#include "engine/animation/effects/RectangleAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void RectangleAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    const int version = logged("Rectangle#nVersion", archive.getVersion("_Animation"));
    if (version >= 111)
        nApplyDirection = logged("Rectangle#nApplyDirection", archive.toInt());
}
