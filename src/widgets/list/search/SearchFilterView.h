#pragma once

#include "engine/widget/WeakPointer.h"
#include "widgets/list/search/ListDialog.h"

class Search;
class SearchAttrib;
struct SearchRow;

// The dialog of a search widget: the conditions so far, and the rows that can be searched. A row opens its editor.
class SearchFilterView : public ListDialog
{
public:
    SearchFilterView(Search &search, std::shared_ptr<SearchAttrib> attrib);

    void modifyLayout() override;
    void touchEnded(const plat::Fingers &fingers) override;

private:
    void confirm() override;
    int rowCount(plat::Table &table) override;
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &table, int row) override;

    void loadData();
    double getShowTableHeight() const;
    double getSelectTableHeight() const;

    WeakPointer<Search> m_callbackAtom;
    std::shared_ptr<SearchAttrib> m_searchAttrib;
    QStringList m_showTableArray;
    std::vector<SearchRow *> m_selectTableArray; // the rows of the record; those with a value first
    plat::Table *m_showTableView = nullptr;      // all belong to the box
    plat::Table *m_selectTableView = nullptr;
    plat::Label *m_selectTableTitle = nullptr;
};
