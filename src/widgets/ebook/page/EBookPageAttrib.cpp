/*
 * Reads the page record in one fixed order without asking for a version; the fields' order in the
 * class is a different one.
 */
#include "widgets/ebook/page/EBookPageAttrib.h"

#include "foundation/archive/CArchiveX.h"

void EBookPageAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    strFilePath = archive.toStringX();
    pageNumber = archive.toInt();
    bScrollBars = archive.toBoolean();
    bAutoSizeable = archive.toBoolean();
    bShowBorders = archive.toBoolean();
    m_oaBoundsStatus.serialize(archive);
}
