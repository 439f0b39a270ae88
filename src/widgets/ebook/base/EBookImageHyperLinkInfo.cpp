/*
 * Reads the link of a picture: two texts, then its type.
 */
#include "widgets/ebook/base/EBookImageHyperLinkInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookImageHyperLinkInfo::serialize(CArchiveX &archive)
{
    modelName = archive.toStringX();
    refProperVar = archive.toStringX();
    linkType = archive.toInt();
}
