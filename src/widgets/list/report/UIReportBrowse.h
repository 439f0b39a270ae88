#pragma once

#include "widgets/list/report/ColumnLayout.h"
#include "widgets/list/report/RowStyle.h"
#include "widgets/list/report/UIReportBrowseDelegate.h"

class Browse;
class UIReportBrowseTableCell;

namespace plat {
class Button;
class Label;
} // namespace plat

// The view of a list whose rows are only read. It keeps nothing: rows and marks are the list's, and the delegate
// decides what a touch does.
class UIReportBrowse : public ListFrame
{
public:
    UIReportBrowse(const Browse &list, UIReportBrowseDelegate &delegate);

    void reloadTableView(); // header and rows, once at the next layout
    void repaintRows();     // the rows on the screen, after a change of marks or colours
    void setHeaderChecked(bool isChecked);

    void layout() override;
    int rowCount(plat::Table &) override;
    plat::Cell *cell(plat::Table &rows, int row) override;

protected:
    const UIReportBrowseDelegate::Design &design() const { return m_design; }
    const ColumnLayout &columnLayout() const { return m_columns; }
    // For a subclass that shows more than values. Rows are view rows; cells and labels have served other rows before.
    virtual void fillCell(UIReportBrowseTableCell &cell, int row, bool isFixed);
    virtual void fillLabel(plat::Label &label, int row, int column); // text and alignment

    const Browse &m_list;

private:
    void rebuild();
    void makeHeader();
    void watchHeader(plat::View *titles);
    void onHeaderLongPress();
    void fillCheckBox(UIReportBrowseTableCell &cell, int dataRow);

    UIReportBrowseDelegate &m_delegate;
    UIReportBrowseDelegate::Design m_design;
    ColumnLayout m_columns;
    RowStyle m_style;
    QPointer<plat::Button> m_pHeaderBox;
    std::optional<double> m_builtWidth; // nothing: header and measures are out of date
};
