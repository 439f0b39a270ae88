/*
 * Reads the swing's four whole numbers after the base part, in the order in which they are stored.
 */
#include "engine/animation/motion/MetronomeAnimationAttrib.h"

#include "foundation/archive/CArchiveX.h"

void MetronomeAnimationAttrib::serialize(CArchiveX &archive)
{
    AnimationBaseAttrib::serialize(archive);
    m_FromAngle = archive.toInt();
    m_ToAngle = archive.toInt();
    m_Direction = archive.toInt();
    m_ClockDirection = archive.toInt();
}
