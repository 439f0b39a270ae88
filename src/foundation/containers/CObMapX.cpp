#include "foundation/containers/CObMapX.h"

#include "foundation/archive/CArchiveX.h"

void CObMapX::serialize(CArchiveX &archive)
{
    if (!archive.isStored())
        readObjects(archive);
}
