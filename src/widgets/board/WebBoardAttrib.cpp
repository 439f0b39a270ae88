/*
 * Reads the stored record of a board from an archive. Values are told apart by their position
 * alone, so the order and type of the reads must stay as they are, and a value nobody needs must
 * still be read. The base class reads first, then the look, then the parts that depend on the
 * version; a part the record lacks keeps its default or gets one made.
 */
#include "widgets/board/WebBoardAttrib.h"

#include "foundation/archive/CArchiveX.h"

#include <algorithm>

namespace {

// Keeps picture sizes usable: -5 becomes 0 and 20000 becomes 10000.
int boundedLength(int points)
{
    return std::clamp(points, 0, 10000);
}

} // namespace

void CPagerImageInfo::serialize(CArchiveX &archive)
{
    // The four names come before the four pictures, both in the order first, previous, next, last.
    // Changing a list would put values into the wrong buttons.
    for (QString *file : {&fileFirst, &filePrev, &fileNext, &fileLast})
        *file = archive.toStringX();
    for (QByteArray *image : {&imageFirst, &imagePrev, &imageNext, &imageLast})
        *image = archive.toImage();
}

void CBoardSearchInfo::serialize(CArchiveX &archive)
{
    buttonFile = archive.toStringX();
    rolloverFile = archive.toStringX();
    imageButton = archive.toImage();
    imageRollover = archive.toImage();
    iaSearchItem.serialize(archive);
}

void WebBoardAttrib::serialize(CArchiveX &archive)
{
    BrowseAttrib::serialize(archive);
    const int version = archive.getVersion("__WebBoard");
    readLook(archive);
    if (version >= 100) {
        // The dropped numbers stand on both sides of the wrap flag. Without these reads the later
        // values would shift.
        archive.toInt();
        m_bAutoWrap = archive.toBoolean();
        archive.toInt();
    }
    if (version >= 102) {
        m_strReferenceItem = archive.toStringX();
        m_strReferenceWhere = archive.toStringX();
    }
    // A record of version 102 has the view count but no search bar, so m_bShowSearch stays false.
    if (version >= 103) {
        m_bShowSearch = archive.toBoolean();
        m_fontSearch = archive.toFont();
        m_clrSearch = Color(archive.toInt());
    }
    m_oaBoardCondition.serialize(archive);
    m_pagerImageInfo.serialize(archive);
    m_oaBoardBoundsStatus.serialize(archive);
    if (version >= 100)
        m_oaColumParameter.serialize(archive);
    // Below version 101 the record holds no tracking list, and one is made from the columns.
    if (version >= 101)
        m_iaColumnTracking.serialize(archive);
    else
        initDefaultColumnTracking();
    if (version >= 103)
        m_boardSearchInfo.serialize(archive);
}

bool WebBoardAttrib::isGalleryMode() const
{
    // A gallery needs both a picture and a caption column. If either name is empty the board stays
    // a table, even with type 1.
    return m_nPictureType == 1 && !m_strPictureItem.isEmpty() && !m_strPictureText.isEmpty();
}

// Values that are read and dropped are the designer's own.
void WebBoardAttrib::readLook(CArchiveX &archive)
{
    m_nVisibleRow = archive.toInt();
    m_nPageUnit = archive.toInt();
    m_bShowHeader = archive.toBoolean();
    m_bShowPager = archive.toBoolean();
    m_bShowSeparate = archive.toBoolean();
    archive.toBoolean();
    archive.toInt();
    archive.toBoolean();
    m_bOneClick = archive.toBoolean();
    m_bTransparent = archive.toBoolean();
    m_bAutoSizeble = archive.toBoolean();
    archive.toBoolean();
    m_strPrimaryItem = archive.toStringX();
    m_strReplyItem = archive.toStringX();
    m_strReplyFilter = archive.toStringX();
    m_strReplyContent = archive.toStringX();
    m_strPictureItem = archive.toStringX();
    // The sizes are bounded on reading, so the views can use them without a test of their own.
    m_nPictureWidth = boundedLength(archive.toInt());
    m_nPictureHeight = boundedLength(archive.toInt());
    m_nPictureType = archive.toInt();
    m_strPictureText = archive.toStringX();
    m_nRowHeight = archive.toInt();
    archive.toFont();
    archive.toInt();
    archive.toInt();
    m_fontPageNum = archive.toFont();
    m_clrPageNum = Color(archive.toInt());
}

void WebBoardAttrib::initDefaultColumnTracking()
{
    // Clearing first keeps a second read from adding the columns twice. Three columns give 0, 1,
    // 2.
    m_iaColumnTracking.clear();
    for (int column = 0; column < int(getColumnList().size()); ++column)
        m_iaColumnTracking.add(column);
}
