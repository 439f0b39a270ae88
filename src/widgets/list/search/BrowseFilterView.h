#pragma once

#include "engine/widget/WeakPointer.h"
#include "widgets/list/base/BrowseAttrib.h"
#include "widgets/list/search/ListDialog.h"
#include "widgets/list/search/SearchCondition.h"

class Browse;

// The dialog that filters a list by one column: the column, a kind of match, and a value.
class BrowseFilterView : public ListDialog
{
public:
    explicit BrowseFilterView(Browse &list);

private:
    void confirm() override;
    int rowCount(plat::Table &) override { return int(m_columns.size()); }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &, int row) override;

    void setItemName(const QString &name);
    void selectCondition();

    WeakPointer<Browse> m_callbackAtom;
    BrowseColumns m_columns;
    SearchCondition::Match m_match = SearchCondition::Equal;
    plat::Label *m_itemName; // all belong to the box
    plat::Button *m_conditionButton;
    plat::TextBox *m_textField;
};
