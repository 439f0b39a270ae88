#include "foundation/containers/CMapEntry.h"

#include "foundation/archive/CArchiveX.h"

void CMapEntry::serialize(CArchiveX &archive)
{
    m_key = archive.toObject();
    m_value = archive.toObject();
}
