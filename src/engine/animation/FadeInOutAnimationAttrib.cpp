/*
 * Reads the base record, then one number of its own unless isStored() holds.
 */
#include "engine/animation/FadeInOutAnimationAttrib.h"

#include "foundation/CArchiveX.h"

void FadeInOutAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    if (archive.isStored())
        return;
    m_nFadeInOut = archive.toInt();
}
