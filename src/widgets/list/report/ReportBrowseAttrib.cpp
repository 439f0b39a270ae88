/*
 * Reads the record of a report list from an archive. The values have no names there, so the order
 * of the reads is the format and must not change.
 */
#include "widgets/list/report/ReportBrowseAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ReportBrowseAttrib::serialize(CArchiveX &archive)
{
    BrowseAttrib::serialize(archive);
    const int version = archive.getVersion("__ReportBrowse");
    // Without a stored version the fields keep their defaults.
    if (version == -1)
        return;
    m_bShowLines = archive.toBoolean();
    m_bVerticalLine = archive.toBoolean();
    m_bShowSeparate = archive.toBoolean();
    m_bHotTracking = archive.toBoolean();
    m_bEnableFrame = archive.toBoolean();
    m_bAutoWrap = archive.toBoolean();
    m_imageBackground = archive.toImage();
    m_strBackgroundFile = archive.toStringX();
    m_nBorderType = archive.toInt();
    m_nFrameType = archive.toInt();
    m_clrBorderColor = Color(archive.toInt());
    m_nRowHeight = archive.toInt();
    // The stored height is read even when it is replaced, to keep the archive in step.
    if (version <= 100)
        m_nRowHeight = m_nItemHeight;
    // At version 101 no column is fixed.
    if (version >= 102)
        m_nFixedColumn = archive.toInt();
    m_oaBoardCondition.serialize(archive);
    m_oaHeaderImage.serialize(archive);
}
