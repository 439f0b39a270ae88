#include "widgets/list/tree/TreeAttrib.h"

#include "foundation/archive/CArchiveX.h"

void TreeAttrib::serialize(CArchiveX &archive)
{
    BrowseAttrib::serialize(archive);
    const int version = archive.getVersion("__CAttrib");
    m_nTreeType = archive.toInt();
    archive.toUInt(); // hot tracking, lines, signs, sorted
    if (version < 101)
        return;
    m_bRootItem = archive.toBoolean();
    m_strRootItemTitle = archive.toStringX();
    if (version < 107)
        return;
    // The view has pictures of its own.
    archive.toBoolean(); // rows have a picture
    archive.toBoolean(); // the selected row has another picture
    archive.toStringX(); // the file of the pictures
    archive.toInt();     // the width of one picture
    archive.toInt();     // the key of the pictures
    if (version == 111) {
        m_bGridLines = archive.toBoolean();
    } else if (version == 115 || version == 116) {
        m_nItemHeight = archive.toInt();
    } else if (version >= 139) {
        archive.toStringX(); // file and key of the picture that expands
        archive.toInt();
        archive.toStringX(); // file and key of the picture that collapses
        archive.toInt();
    }
}
