#pragma once

#include "foundation/archive/CObjectX.h"
#include "foundation/containers/CMapX.h"
#include "foundation/containers/CObArrayX.h"
#include "foundation/graphics/Color.h"
#include "foundation/graphics/Font.h"

#include <QSizeF>

// The pieces of a table that was pasted from an office document. Alignments are 0 near, 1 centre and 2 far.

// A piece of text in one font and colour.
class RunElement : public CObjectX
{
    STORED_CLASS(RunElement, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nFontKey = 0; // in the FontTable
    QString m_strText;
    Color m_nForeColor;
    QSizeF m_textSize; // as it was measured last
};

// Runs side by side. Of its settings only the horizontal alignment is drawn.
class ParagraghData : public CObjectX
{
    STORED_CLASS(ParagraghData, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nFontKey = 0;
    int m_nHorzAlign = 0, m_nVertAlign = 0;
    int m_nLineSpacing = 0, m_nLineBefore = 0, m_nLineAfter = 0;
    int m_nFirstLineIndent = 0, m_nHangingIndent = 0, m_nLeftIndent = 0, m_nRightIndent = 0;
    bool m_bWordWrap = false;
    QString m_strContent;
    CObArrayX m_oaRunElement;
    QSizeF m_dataSize; // as it was measured last
};

// One edge of a cell. It is only read and kept, like the margins and the grid columns.
class TableCellBorder : public CObjectX
{
    STORED_CLASS(TableCellBorder, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nStyle = 0, m_nSize = 0;
    Color m_Color;
};

// The four edges of a cell.
class TableCellBorders : public CObjectX
{
    STORED_CLASS(TableCellBorders, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    TableCellBorder m_pTopBorder, m_pLeftBorder, m_pBottomBorder, m_pRightBorder;
};

// The room around a cell's text.
class TableCellMargin : public CObjectX
{
    STORED_CLASS(TableCellMargin, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nLeft = 0, m_nRight = 0, m_nTop = 0, m_nBottom = 0;
};

// One cell with its paragraphs. Its sizes are points.
class TableCell : public CObjectX
{
    STORED_CLASS(TableCell, CObjectX)
public:
    void serialize(CArchiveX &archive) override;
    bool isCovered() const { return m_nRowSpan == -1; } // by a merged cell above it

    int m_nHorzAlign = 0, m_nVertAlign = 0;
    int m_nColSpan = 0, m_nRowSpan = 0;
    int m_nWidth = 0, m_nHeight = 0;
    Color m_nBackColor;
    int m_nMergeHeight = 0; // of all rows that the cell spans; 0 in older forms
    bool m_bBrushFill = false;
    TableCellMargin m_pTableCellMargin;
    TableCellBorders m_pTableCellBorders;
    CObArrayX m_oaParagraphData;
};

// Cells from left to right. The last one says how high the row is drawn.
class TableRow : public CObjectX
{
    STORED_CLASS(TableRow, CObjectX)
public:
    void serialize(CArchiveX &archive) override;
    int drawnHeight() const;

    int m_nHeight = 0;
    CObArrayX m_oaTableCell;
};

// The width of one column.
class GridColumn : public CObjectX
{
    STORED_CLASS(GridColumn, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nWidth = 0;
};

// The fonts that runs name by key.
class FontTable : public CObjectX
{
    STORED_CLASS(FontTable, CObjectX)
public:
    void serialize(CArchiveX &archive) override;
    const Font *getFont(int key) const { return m_mapFont.at<Font>(key); } // nullptr: there is none

private:
    CMapX m_mapFont;
};
