/*
 * Takes the strength of a shake from the archive or from the subtype of an e-book emphasis, after
 * the base part.
 */
#include "engine/animation/motion/ShakeAnimationAttrib.h"

#include "engine/animation/EBookEmphasisInfo.h"
#include "foundation/archive/CArchiveX.h"

void ShakeAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    ScalePercent = archive.toInt();
}

void ShakeAnimationAttrib::updateEBookEmphasis(const EBookEmphasisInfo &info)
{
    AnimationBaseAttrib::updateEBookEmphasis(info);
    ScalePercent = info.m_nEmphasisSubType;
}
