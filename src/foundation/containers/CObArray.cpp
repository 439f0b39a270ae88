/*
 * Hands the archive to readObjects(), so that the elements are read as objects.
 */
#include "foundation/containers/CObArray.h"

void CObArray::serialize(CArchiveX &archive)
{
    readObjects(archive);
}
