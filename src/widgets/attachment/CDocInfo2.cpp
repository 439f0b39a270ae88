#include "widgets/attachment/CDocInfo2.h"

#include "foundation/archive/CArchiveX.h"

void CDocInfo2::serialize(CArchiveX &archive)
{
    CDocInfo1::serialize(archive);
    if (archive.isStored() || archive.getVersion(VersionKey) >= Version)
        serializeText(archive, m_strFileFormat);
    if (!archive.isStored())
        m_longData.clear();
}
