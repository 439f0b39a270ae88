/*
 * Fills in the angle from the archive or from the subtype of an e-book emphasis.
 */
#include "engine/animation/motion/RotateAnimationAttrib.h"

#include "engine/animation/EBookEmphasisInfo.h"
#include "foundation/archive/CArchiveX.h"

void RotateAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    nRotateAngle = logged("Rotate#nRotateAngle", archive.toInt());
}

void RotateAnimationAttrib::updateEBookEmphasis(const EBookEmphasisInfo &info)
{
    AnimationBaseAttrib::updateEBookEmphasis(info);
    // The subtype is taken as degrees: 90 means a quarter turn.
    nRotateAngle = info.m_nEmphasisSubType;
}
