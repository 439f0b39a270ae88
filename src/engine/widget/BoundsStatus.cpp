/*
 * Reads an entry: first the follower's name, then what it does.
 */
#include "engine/widget/BoundsStatus.h"

#include "foundation/archive/CArchiveX.h"

void BoundsStatus::serialize(CArchiveX &archive)
{
    CObjectX::serialize(archive);
    m_strProperVar = archive.toStringX();
    m_nBoundStatus = archive.toInt();
}
