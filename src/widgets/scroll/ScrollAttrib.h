#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of a row scroll. Its table and field are those of the rows' serial number.
class ScrollAttrib : public InputScndAttrib
{
    STORED_CLASS(ScrollAttrib, InputScndAttrib)
public:
    static constexpr int MaxRows = 1'000'000;
    static constexpr int MaxColumns = 100;

    void serialize(CArchiveX &archive) override;

    int allRow() const { return m_nAllRow; }
    [[nodiscard]] bool setAllRow(qint64 count); // an absurd count is refused, with a line in the log
    int pageRow() const { return m_nPageRow; }  // visible at once
    void setPageRow(int count) { m_nPageRow = count; }
    int allColumn() const { return m_nAllColumn; }   // items in a line
    int pageColumn() const { return m_nPageColumn; } // the items of a line that are visible at once
    int getColumnCount() const { return m_nColumnCount; }
    int CurrentColumn() const { return m_nCurrentColumn; }
    void setCurrentColumn(int count) { m_nCurrentColumn = count; }

    bool updateSerialNum() const { return m_bUpdateSerialNum; } // a save numbers the rows anew
    bool addRow() const { return m_bAddRow; }
    bool removeRow() const { return m_bRemoveRow; }
    bool selectedRowBG() const { return m_bSelectedRowBG; } // also switches on the click of a row
    bool VertScroll() const { return m_bVertScroll; }
    bool HorzScroll() const { return m_bHorzScroll; }
    bool ExpandScroll() const { return m_bExpandScroll; }
    bool Wrappanel() const { return m_bWrappanel; }
    bool VisibleScrollBar() const { return m_bVisibelScrollBar; }
    bool readOnly() const { return m_bReadOnly; }

protected:
    void setColumns(int all, int page); // absurd counts leave none

    int m_nColumnCount = 1;
    bool m_bReadOnly = false;

private:
    void setOptions(int word);

    int m_nAllRow = 10;
    int m_nPageRow = 5;
    bool m_bUpdateSerialNum = true;
    bool m_bAddRow = true;
    bool m_bRemoveRow = true;
    bool m_bSelectedRowBG = false;
    bool m_bVertScroll = false;
    bool m_bHorzScroll = false;
    bool m_bExpandScroll = false;
    bool m_bWrappanel = false;
    int m_nCurrentColumn = 1;
    int m_nAllColumn = 1;
    int m_nPageColumn = 1;
    bool m_bVisibelScrollBar = false;
};
