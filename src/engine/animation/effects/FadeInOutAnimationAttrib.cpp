/*
 * Reads the base record first, then one integer, the fade number.
 */
#include "engine/animation/effects/FadeInOutAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void FadeInOutAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    m_nFadeInOut = archive.toInt();
}
