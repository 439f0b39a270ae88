/*
 * Reads six values in a fixed order, the delay as a double among ints; reordering would misread
 * them.
 */
#include "engine/animation/EBookEmphasisInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookEmphasisInfo::serialize(CArchiveX &archive)
{
    m_nEmphasisTrigger = archive.toInt();
    m_nEmphasisType = archive.toInt();
    m_nEmphasisSubType = archive.toInt();
    m_fEmphasisDelay = archive.toDouble();
    m_nEmphasisSpeed = archive.toInt();
    m_nEmphasisRepeat = archive.toInt();
}
