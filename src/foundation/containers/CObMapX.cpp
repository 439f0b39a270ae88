/*
 * Reads the pairs through the inherited readObjects(), which takes keys with toObject() but values
 * with readObject().
 */
#include "foundation/containers/CObMapX.h"

#include "foundation/archive/CArchiveX.h"

void CObMapX::serialize(CArchiveX &archive)
{
    readObjects(archive);
}
