#include "engine/document/processing/CBaseExpr.h"

#include "foundation/archive/CArchiveX.h"

void CBaseExpr::serialize(CArchiveX &archive)
{
    if (!archive.isStored())
        m_nCJKind = archive.toInt();
}
