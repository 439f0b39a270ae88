/*
 * Loads the map through readObjects, unless isStored() holds for the archive.
 */
#include "foundation/CObMapX.h"

#include "foundation/CArchiveX.h"

void CObMapX::serialize(CArchiveX &archive)
{
    if (!archive.isStored())
        readObjects(archive);
}
