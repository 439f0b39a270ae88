/*
 * Loads the array through readObjects, without asking isStored() first.
 */
#include "foundation/CObArray.h"

void CObArray::serialize(CArchiveX &archive)
{
    readObjects(archive);
}
