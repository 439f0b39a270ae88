#pragma once

#include "widgets/list/base/BrowseAttrib.h"

// The record of a report list: its lines and stripes, word wrap and fixed columns.
class ReportBrowseAttrib : public BrowseAttrib
{
    STORED_CLASS(ReportBrowseAttrib, BrowseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    bool showLines() const { return m_bShowLines; } // under the rows
    void setShowLines(bool shown) { m_bShowLines = shown; }
    bool verticalLine() const { return m_bVerticalLine; }
    void setVerticalLine(bool shown) { m_bVerticalLine = shown; }
    bool showSeparate() const { return m_bShowSeparate; } // stripes
    bool autoWrap() const { return m_bAutoWrap; }
    int rowHeight() const { return m_nRowHeight; } // percent by which the header is higher than its text
    int fixedColumn() const { return m_nFixedColumn; }

private:
    bool m_bShowLines = false;
    bool m_bVerticalLine = false;
    bool m_bShowSeparate = false;
    bool m_bHotTracking = false;
    bool m_bEnableFrame = false;
    bool m_bAutoWrap = false;
    QByteArray m_imageBackground;
    QString m_strBackgroundFile;
    int m_nBorderType = 0;
    int m_nFrameType = 0;
    Color m_clrBorderColor;
    int m_nRowHeight = 0;
    int m_nFixedColumn = 0;
    CObArray m_oaBoardCondition;
    CObArray m_oaHeaderImage;
};
