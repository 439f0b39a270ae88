#pragma once

#include "engine/widget/WeakPointer.h"
#include "widgets/input/lookup/PopupAtomView.h"
#include "widgets/list/search/ListDialog.h"
#include "widgets/list/search/SearchRow.h"

// The dialog that edits the units of a search row: operator, value and connector. Changes go straight into the row.
class SearchRowView : public ListDialog, private PopupAtomViewDelegate
{
public:
    // `onClosed` is called after OK and after Cancel.
    SearchRowView(const QRectF &frame, CAtom &search, std::shared_ptr<SearchRow> row, std::function<void()> onClosed);

    void touchEnded(const plat::Fingers &fingers) override;

private:
    class UnitCell;

    void confirm() override { close(); }
    void close() override;
    int rowCount(plat::Table &) override { return int(m_searchRow->aryUnit.size()); }
    plat::Cell *cell(plat::Table &table, int index) override;
    void popupDataShouldReturn(const QString &row) override;

    void showSetFlag(int index);
    void showSetExpand(int index);
    void addSearchUnitWithIndex(int index, int connector);
    void removeSearchUnitWithIndex(int index);
    void addToolbar(plat::TextBox &field, int index);
    void moveViewPostion(const plat::View &field);
    void restoreViewPostion();
    void openPopup(int index);

    WeakPointer<CAtom> m_callbackAtom;
    std::shared_ptr<SearchRow> m_searchRow;
    std::function<void()> m_onClosed;
    plat::Table *m_unitTableView = nullptr; // belongs to the box
    QPointer<PopupAtomView> m_pPopup;
    int m_nPopupUnit = 0; // the unit that gets the chosen row
};
