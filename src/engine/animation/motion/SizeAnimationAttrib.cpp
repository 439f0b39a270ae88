/*
 * Reads percentage and direction from the archive; an e-book emphasis sets the percentage from its
 * subtype and leaves the direction as it was.
 */
#include "engine/animation/motion/SizeAnimationAttrib.h"

#include "engine/animation/EBookEmphasisInfo.h"
#include "foundation/archive/CArchiveX.h"

void SizeAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nScalePercent = logged("Size#nScalePercent", archive.toInt());
    nApplyDirection = logged("Size#nApplyDirection", archive.toInt());
}

void SizeAnimationAttrib::updateEBookEmphasis(const EBookEmphasisInfo &info)
{
    AnimationBaseAttrib::updateEBookEmphasis(info);
    nScalePercent = info.m_nEmphasisSubType;
}
