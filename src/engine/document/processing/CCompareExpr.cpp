#include "engine/document/processing/CCompareExpr.h"

#include "foundation/archive/CArchiveX.h"

void CCompareExpr::serialize(CArchiveX &archive)
{
    CBaseExpr::serialize(archive);
    m_LeftInfo = archive.readObject<CObjectX>();
    m_strOper = archive.toStringX();
    if (m_strOper.isEmpty())
        m_RightInfo = archive.readObject<CObjectX>();
}
