/*
 * Reads the pieces of a table, from the row down to the run of text, with each owner reading its
 * parts in turn. The archive is read in sequence, so values that nothing draws must still be
 * taken, and in this order, or what follows would be read from the wrong place.
 */
#include "widgets/web/table/TableRecords.h"

#include "foundation/archive/CArchiveX.h"

void RunElement::serialize(CArchiveX &archive)
{
    m_nFontKey = archive.toInt();
    m_strText = archive.toStringX();
    m_nForeColor = Color(archive.toInt());
}

void ParagraghData::serialize(CArchiveX &archive)
{
    m_nFontKey = archive.toInt();
    m_nHorzAlign = archive.toInt();
    m_nVertAlign = archive.toInt();
    m_nLineSpacing = archive.toInt();
    m_nLineBefore = archive.toInt();
    m_nLineAfter = archive.toInt();
    m_nFirstLineIndent = archive.toInt();
    m_nHangingIndent = archive.toInt();
    m_nLeftIndent = archive.toInt();
    m_nRightIndent = archive.toInt();
    m_bWordWrap = archive.toBoolean();
    m_strContent = archive.toStringX();
    m_oaRunElement.serialize(archive);
}

void TableCellBorder::serialize(CArchiveX &archive)
{
    m_nStyle = archive.toInt();
    m_nSize = archive.toInt();
    m_Color = Color(archive.toInt());
}

void TableCellBorders::serialize(CArchiveX &archive)
{
    m_pTopBorder.serialize(archive);
    m_pLeftBorder.serialize(archive);
    m_pBottomBorder.serialize(archive);
    m_pRightBorder.serialize(archive);
}

void TableCellMargin::serialize(CArchiveX &archive)
{
    m_nLeft = archive.toInt();
    m_nRight = archive.toInt();
    m_nTop = archive.toInt();
    m_nBottom = archive.toInt();
}

void TableCell::serialize(CArchiveX &archive)
{
    constexpr int twipsPerPoint = 15;
    const int version = archive.getVersion("__CTableCore");
    m_nHorzAlign = archive.toInt();
    m_nVertAlign = archive.toInt();
    m_nColSpan = archive.toInt();
    m_nRowSpan = archive.toInt();
    // The division drops the remainder: 1500 and 1510 both become 100 points.
    m_nWidth = archive.toInt() / twipsPerPoint;
    m_nHeight = archive.toInt() / twipsPerPoint;
    m_nBackColor = Color(archive.toInt());
    // Forms below version 101 do not contain this value. Reading it there would take the one that
    // follows, so the height stays 0 and the drawing adds up the rows instead.
    if (version >= 101)
        m_nMergeHeight = archive.toInt() / twipsPerPoint;
    // Before version 102 there is no flag, and a cell counts as filled when its colour is not
    // white.
    m_bBrushFill = version >= 102 ? archive.toBoolean() : m_nBackColor != Color(255, 255, 255);
    m_pTableCellMargin.serialize(archive);
    m_pTableCellBorders.serialize(archive);
    m_oaParagraphData.serialize(archive);
}

void TableRow::serialize(CArchiveX &archive)
{
    m_nHeight = archive.toInt();
    m_oaTableCell.serialize(archive);
}

int TableRow::drawnHeight() const
{
    // The row's own m_nHeight plays no part here and, unlike the sizes of a cell, is not converted
    // to points. A row without cells has no height.
    const std::vector<TableCell *> cells = m_oaTableCell.all<TableCell>();
    return cells.empty() ? 0 : cells.back()->m_nHeight;
}

void GridColumn::serialize(CArchiveX &archive)
{
    m_nWidth = archive.toInt();
}

void FontTable::serialize(CArchiveX &archive)
{
    m_mapFont.serialize(archive);
}
