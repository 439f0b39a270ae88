#pragma once

#include "foundation/containers/CMapStringToStringX.h"
#include "widgets/list/base/BrowseAttrib.h"

// The record of a grid: its header rows and fixed columns, its lines, what a tap selects, and whether it is saved.
class DBGridExAttrib : public BrowseAttrib
{
    STORED_CLASS(DBGridExAttrib, BrowseAttrib)
public:
    enum SelectType { SelectsCell, SelectsRow, SelectsColumn };  // any other number: nothing
    enum CellLine { HorizontalLines, VerticalLines, BothLines }; // any other number: none

    void serialize(CArchiveX &archive) override;

    bool readOnly() const { return m_bReadOnly; }
    bool canSave() const { return m_bCanSave; }
    bool sortEnable() const { return m_bSortEnable; } // the header shows the order of its columns
    int selectType() const { return m_nSelectType; }
    int cellLine() const { return m_nCellLine; }
    int fixedColumn() const { return m_nFixedCol; }
    int fixedRow() const { return m_nFixedRow; }   // the rows of the header
    int rowHeight() const { return m_nRowHeight; } // percent by which a row is higher than its text
    Color colorGridLine() const { return m_colorGridLine; }
    Color colorCellBgColor() const { return m_colorCellBack; }

private:
    void readOldLayout(CArchiveX &archive);
    void readLayout(CArchiveX &archive, int version);
    void readGridFlags(CArchiveX &archive);

    CObArray m_palAttrib;
    CObArray m_palDateAttrib;
    CObArray m_plistGridItems;
    CObArray m_plistPopInitItems;
    CObArray m_plistPopInfo;
    bool m_bReadOnly = false;
    bool m_bCanSave = false;
    bool m_bSortEnable = false;
    int m_nSelectType = SelectsCell;
    int m_nCellLine = HorizontalLines;
    int m_nFixedCol = 0;
    int m_nFixedRow = 0;
    int m_nRowHeight = 0;
    Color m_colorGridLine{0};
    Color m_colorCellBack{0};
    CObArray m_oaBrowseImage;
    CObArray m_oaHeaderImage;
    CMapStringToStringX m_mapComboItems;
};
