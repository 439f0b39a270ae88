#include "engine/document/processing/CBaseExpr.h"

#include "foundation/archive/CArchiveX.h"

void CBaseExpr::serialize(CArchiveX &archive)
{
    m_nCJKind = archive.toInt();
}
