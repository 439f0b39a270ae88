#include "widgets/list/search/SearchFilterView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "platform/scroll/Table.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/search/Search.h"
#include "widgets/list/search/SearchAttrib.h"
#include "widgets/list/search/SearchCondition.h"
#include "widgets/list/search/SearchRowView.h"

SearchFilterView::SearchFilterView(Search &search, std::shared_ptr<SearchAttrib> attrib)
    : ListDialog(Search::getDialogViewDefaultRect(), search.getUIInterfaceOrientation(),
                 plat::Bundle::text("Search Condition Setting")),
      m_callbackAtom(&search),
      m_searchAttrib(std::move(attrib))
{
    m_showTableView = addTable({});
    m_selectTableView = addTable({});
    m_selectTableTitle =
        addCaption({}, plat::Bundle::text("Searchable Keys"), plat::systemFont(getFontSize()), QColor(170, 170, 170));
    loadData();
}

void SearchFilterView::modifyLayout()
{
    const double width = m_dialogView->bounds().width() - 30;
    m_showTableView->setFrame({15, 60, width, getShowTableHeight()});
    const double bottom = m_showTableView->frame().bottom();
    m_selectTableTitle->setFrame({QPointF(15, bottom + 10), m_selectTableTitle->frame().size()});
    m_selectTableView->setFrame({15, bottom + 35, width, getSelectTableHeight()});
    m_showTableView->reload();
    m_selectTableView->reload();
    ListDialog::modifyLayout();
}

void SearchFilterView::touchEnded(const plat::Fingers &fingers)
{
    if (isBesideControls(fingers))
        dismiss();
}

void SearchFilterView::confirm()
{
    dismiss(); // the search raises events, which may close the form
    if (Browse *list = m_callbackAtom ? m_callbackAtom->targetList() : nullptr)
        list->browseStartWithWhere(m_callbackAtom->getCondition(), false);
}

int SearchFilterView::rowCount(plat::Table &table)
{
    return &table == m_showTableView ? int(m_showTableArray.size()) : int(m_selectTableArray.size());
}

plat::Cell *SearchFilterView::cell(plat::Table &table, int row)
{
    const double line = getDialogViewTableRowHeight();
    const bool isCondition = &table == m_showTableView;
    const double left = isCondition ? 15 : line + 1;
    auto *cell = new plat::Cell;
    auto *label = cell->content->add<plat::Label>(QRectF(left, 0, table.bounds().width() - left, line));
    label->setFont(plat::systemFont(getFontSize()));
    if (isCondition) {
        label->setText(m_showTableArray[row]);
        label->setColour(QColor(128, 128, 128));
    } else {
        const SearchRow &searchRow = *m_selectTableArray[row];
        label->setText(searchRow.strLabel);
        const char *check = searchRow.isValidSearchRow() ? "button_check_on" : "button_check_off";
        cell->content->add<plat::ImageView>(QRectF(2, 2, line - 4, line - 4), plat::Bundle::image(check));
    }
    return cell;
}

void SearchFilterView::rowTapped(plat::Table &table, int row)
{
    if (&table == m_showTableView) {
        plat::toast(m_showTableArray.value(row));
    } else if (m_callbackAtom) {
        const QRectF frame = m_userInterfaceIdiom == 1 ? QRectF(0, 0, 384, 502) : QRectF(0, 0, 260, 300);
        const std::shared_ptr<SearchRow> edited(m_searchAttrib, m_selectTableArray[row]);
        showOnTop(new SearchRowView(frame, *m_callbackAtom, edited, [this] { loadData(); }));
    }
}

void SearchFilterView::loadData()
{
    m_selectTableArray.clear();
    m_showTableArray.clear();
    for (SearchRow &row : m_searchAttrib->oaSearchRow()) {
        m_selectTableArray.push_back(&row);
        if (const QString clause = SearchCondition::shownClause(row); !clause.isEmpty())
            m_showTableArray.append(clause);
    }
    std::stable_partition(m_selectTableArray.begin(), m_selectTableArray.end(),
                          std::mem_fn(&SearchRow::isValidSearchRow));
    modifyLayout();
}

// A row that shows in part tells that there are more.
double SearchFilterView::getShowTableHeight() const
{
    const double most = m_userInterfaceIdiom == 1 ? 3 : 2.6;
    return getDialogViewTableRowHeight() * std::min(double(m_showTableArray.size()), most);
}

double SearchFilterView::getSelectTableHeight() const
{
    const bool isTablet = m_userInterfaceIdiom == 1;
    const auto conditions = double(m_showTableArray.size());
    const double rows = conditions > (isTablet ? 3 : 2)
                            ? (isTablet ? 5.6 : 3)
                            : std::min(double(m_selectTableArray.size()), (isTablet ? 8.6 : 5.6) - conditions);
    return getDialogViewTableRowHeight() * rows;
}
