#include "engine/document/processing/CTextInfo.h"

#include "foundation/archive/CArchiveX.h"

void CTextInfo::serialize(CArchiveX &archive)
{
    m_nKind = archive.toInt();
    m_strData = archive.toStringX();
}
