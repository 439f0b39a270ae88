#include "engine/widget/EBookLinkInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookLinkInfo::serialize(CArchiveX &archive)
{
    m_nLinkMediaType = archive.toInt();
    m_strLinkMediaFile = archive.toStringX();
    m_bVisibleIcon = archive.toBoolean();
    m_WaveMemoryStream = archive.toDataInputStream();
}
