#pragma once

#include "widgets/list/base/Browse.h"
#include "widgets/list/report/UIReportBrowseDelegate.h"

class UIReportBrowse;

// The base of lists that a UIReportBrowse shows: what touches on their rows do, their events, their detail form and
// their table for charts. A subclass answers design() and gets the rows.
class RowBrowse : public Browse, public UIReportBrowseDelegate
{
    STORED_CLASS(RowBrowse, Browse)
public:
    void showDataOnControl(const VxDataTable *table) override; // always shows the list's own table
    void setRunmode() override;
    void initControl() override;
    void drawItem() override;

    bool openDetailForm(const QString &formName) override;
    int getTotalCount() const override { return m_bShowsRows ? dataRowCount() : 0; }
    void reloadDataTable() override;

    void clear() override;
    void reloadTableView() override;
    void refreshHeaderColumn() override { reloadTableView(); }
    void resetSelectedRow(int row) override;
    void didSelectedRowByScript(int row) override;
    void removeAllUIControl() override; // drops the marks, and hides the rows until they are shown again

    bool showsRows() const override { return m_bShowsRows; }
    void onRowPress(int row, ListFrame::Press press) override;
    void checkButtonTapped(int row) override;
    void checkButtonHeaderTapped() override;
    void onHeaderTap(int column) override;
    void doLineBreak() override;
    void onLastRowBuilt() override;

    virtual void getMoreData() = 0;
    virtual void sortFieldItem(int column) = 0;

protected:
    virtual void makeView();          // must use makeControl()
    virtual QRectF viewFrame() const; // at first the widget's rectangle
    UIReportBrowse *view() const;
    bool isWrapSwitched() const { return m_bWrapSwitched; } // the user wants the opposite of what the record says

    // Takes the rows of a new search, and hands the first one to the form. Null: there is no statement, or the search
    // has failed, and the old rows stay.
    void takeRows(const std::shared_ptr<VxDataTable> &rows, bool hasStatement);
    void reDBIOWithSelection(); // with the highest selected row, else with the first row
    // Raises an event that a form follows, whatever its handler answers. False: it was cancelled, or the list has gone.
    bool raiseBeforeForm(int eventId, const CVarArrayX &args);
    virtual void doProcessMangerForSelectItemEvent();
    virtual void doProcessMangerForClick();
    virtual void doProcessMangerForDBLClick();
    virtual void doProcessMangerForLongClick(int row);
    void doProcessMangerForCheckClick(int row, bool isChecked);   // -1: the box of the header
    std::vector<std::shared_ptr<CAtom>> collectRefColumn() const; // carriers of the current row's load fields
    virtual bool namesDetailFormFirst() const { return false; }   // in the pairs of the reference variable

private:
    QString nameInDetailForm(const QString &column) const;
    void limitWidth();
    void restartView();
    void handlePress(int row, ListFrame::Press press);
    void selectRow(int row);
    void setSelectedRowMapAtRowIndex(int row);
    int highestSelectedRow() const;

    bool m_bShowsRows = false;
    bool m_bWrapSwitched = false;
    bool m_bSelectedRow = false; // a tap is being handled: no other row is selected meanwhile
};
