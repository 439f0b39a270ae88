#include "engine/document/CBaseExpr.h"

#include "foundation/CArchiveX.h"

void CBaseExpr::serialize(CArchiveX &archive)
{
    if (!archive.isStored())
        m_nCJKind = archive.toInt();
}
