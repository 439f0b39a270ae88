#include "engine/document/CTextInfo.h"

#include "foundation/CArchiveX.h"

void CTextInfo::serialize(CArchiveX &archive)
{
    if (archive.isStored())
        return;
    m_nKind = archive.toInt();
    m_strData = archive.toStringX();
}
