/*
 * Hands the archive to readObjects(), so that the elements are read as objects.
 */
#include "foundation/containers/CObList.h"

void CObList::serialize(CArchiveX &archive)
{
    readObjects(archive);
}
