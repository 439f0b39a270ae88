/*
 * Loads the list through readObjects, without asking isStored() first.
 */
#include "foundation/CObList.h"

void CObList::serialize(CArchiveX &archive)
{
    readObjects(archive);
}
