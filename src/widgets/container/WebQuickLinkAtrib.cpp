/*
 * Reads past the group's own fields and keeps none of them. The reads still have to match the
 * stored fields in number, order and type, or whatever is read next would start at the wrong
 * place.
 */
#include "widgets/container/WebQuickLinkAtrib.h"

#include "foundation/archive/CArchiveX.h"

void WebQuickLinkAtrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    archive.toInt();     // horizontalPosition
    archive.toInt();     // VerticalPosition
    archive.toBoolean(); // smoothMove
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toInt();
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toStringX();
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toBoolean();
}
