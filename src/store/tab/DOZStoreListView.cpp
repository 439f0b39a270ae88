/*
 * Shows apps or books in a table and turns the user's choices into requests for pages. The choices
 * live in m_content, m_nListType, m_nPaidType and m_nSortOption; loadAppList() shows them in the
 * filters and hands request() to m_pages. The answer comes back through didGetAppList(), and the
 * table reads its rows from m_pages. The constructor loads nothing, so refreshAppList() has to
 * follow, as it does in open().
 */
#include "store/tab/DOZStoreListView.h"

#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/scroll/Table.h"
#include "platform/touch/LongPress.h"
#include "store/look/StoreComboButton.h"
#include "store/look/StoreLook.h"
#include "store/look/StoreSearchBox.h"
#include "store/market/DOZStoreHelper.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/tab/DOZStoreListCell.h"

// A plain list becomes AppTag in m_nListType, since refreshAppList() looks up a button by that
// tag; listType itself still decides about the filter bar. Loading calls the virtual request(),
// and a subclass's override could not be reached from this constructor.
DOZStoreListView::DOZStoreListView(const QRectF &frame, int listType, std::shared_ptr<MarketManager> market,
                                   const StoreListContent &content)
    : VeltraToolbarView(frame),
      m_content(content),
      m_pMarket(market),
      m_pages(market),
      m_details(*this, market),
      m_nListType(listType == PlainList ? AppTag : listType)
{
    m_nYPos += 7;
    if (listType != PlainList)
        addFilterBar();
    m_appBookButtonView = getAppBookButtonView();
    m_appBookButtonView->setFrame(m_appBookButtonView->frame().translated(0, m_nYPos - 2));
    insert(m_appBookButtonView);
    m_nYPos += 35;

    m_appTableView = add<plat::Table>(bounds().adjusted(10, m_nYPos, -10, 0));
    m_appTableView->lines = true;
    m_appTableView->setOwner(this);
    m_pages.onAnswer = [this] { didGetAppList(); };
}

DOZStoreListView *DOZStoreListView::open(plat::View &host, int listType, std::shared_ptr<MarketManager> market,
                                         const StoreListContent &content)
{
    auto *list = host.add<DOZStoreListView>(host.bounds(), listType, std::move(market), content);
    list->refreshAppList();
    return list;
}

// Loads by way of the current type's button, so that the base class handles it like a tap. A title
// that starts with "New" puts the order back to newest at each refresh, whatever was chosen in
// between.
void DOZStoreListView::refreshAppList()
{
    showTitleOrSearch();
    if (m_content.title.startsWith(plat::Bundle::text("New")))
        m_nSortOption = StoreSortOption::Newest;
    onAppBookButtonClick(*static_cast<plat::Button *>(m_appBookButtonView->tagged(m_nListType)));
}

void DOZStoreListView::onAppBookButtonClick(plat::Button &button)
{
    VeltraToolbarView::onAppBookButtonClick(button);
    m_nListType = button.tag;
    loadAppList();
}

void DOZStoreListView::backKeyPressed()
{
    if (!m_backButton->isHidden())
        onBack();
}

// With useConditionExOnly the condition goes out as it is, and the chosen category has no effect
// on it.
AppPages::Request DOZStoreListView::request() const
{
    const QString group = DOZStoreHelper::getCategoryCode(m_content.category);
    return {.source = isTestApp() ? AppPages::Request::TestApps : AppPages::Request::Products,
            .condition = m_content.useConditionExOnly ? m_content.conditionEx
                                                      : MarketQuery::withGroup(m_content.conditionEx, group),
            .order = MarketQuery::order(m_nSortOption),
            .paid = QString::number(m_nPaidType),
            .isBook = m_nListType == BookTag,
            .useCursor = m_content.useCursor};
}

void DOZStoreListView::loadAppList()
{
    if (!m_content.searchKeyword.isEmpty())
        m_content.conditionEx = MarketQuery::nameCondition(m_content.searchKeyword);
    setToolbarTitle(m_content.shownTitle(m_nListType == BookTag));
    showFilters();
    // reload() asks for the row count, which comes from m_pages, so the refresh goes first.
    // didGetAppList() reloads once more when the answer is in.
    m_pages.refresh(request());
    m_appTableView->reload();
    m_appTableView->setOffset({});
}

void DOZStoreListView::addSortCombo(QPointF at)
{
    m_sortCombo = add<StoreComboButton>(QRectF(at, QSizeF(80, 25)));
    // The row number is taken as the sort option itself, and showFilters() picks the text by the
    // option, so the order here has to match the options' values.
    for (int option : {StoreSortOption::Popular, StoreSortOption::Name, StoreSortOption::Newest})
        m_sortCombo->texts << StoreSortOption::getSortOptionString(option);
    m_sortCombo->onChoice = [this](int row) { choose(m_nSortOption, row); };
}

void DOZStoreListView::addSearchBox(const QRectF &frame)
{
    m_searchView = add<StoreSearchBox>(frame, [this] { onActionForSearch(); });
}

// With a view 360 wide and a back button of 40, left is 50 and half 145: the combo runs from 50 to
// 195 and the search box from 205 to 350. The search button lies over the box's right end, and
// showTitleOrSearch() shows only one of them. The paid combo is placed by the sort combo's frame,
// so that one comes first.
void DOZStoreListView::addFilterBar()
{
    const double width = frame().width();
    m_searchButton = add<plat::Button>(QRectF(width - 40, 10, 25, 25));
    m_searchButton->setBack(plat::Bundle::image("ic_store_search_blue"));
    m_searchButton->onTap = [this](plat::Button &) { onActionForChangeMode(); };

    const double left = m_backButton->frame().width() + 10, half = (width - left - 20) / 2;
    m_categoryCombo = add<StoreComboButton>(QRectF(left, 7, half, 30), "spinner_launcher_store_round_rect_pink");
    m_categoryCombo->onChoice = [this](int row) { choose(m_content.category, offeredCategories().value(row)); };
    addSearchBox({left + 10 + half, 7, half, 30});

    addSortCombo(QPointF(width - 90, m_nYPos));
    m_paidCombo = add<StoreComboButton>(m_sortCombo->frame().translated(-90, 0));
    m_paidCombo->texts = {plat::Bundle::text("All"), plat::Bundle::text("Free"), plat::Bundle::text("Charged")};
    m_paidCombo->onChoice = [this](int row) { choose(m_nPaidType, row - 1); };
}

// Each control is checked by itself, as a subclass can add just the sort combo or the search box.
// The category texts are rebuilt because apps and books offer different ones.
void DOZStoreListView::showFilters()
{
    if (m_searchView)
        m_searchView->setText(m_content.searchKeyword);
    if (m_sortCombo)
        m_sortCombo->showChoice(m_sortCombo->texts.value(m_nSortOption));
    if (m_paidCombo)
        m_paidCombo->showChoice(m_paidCombo->texts.value(m_nPaidType + 1));
    if (m_categoryCombo) {
        m_categoryCombo->showChoice(DOZStoreHelper::getCategoryName(m_content.category));
        m_categoryCombo->texts.clear();
        for (int category : offeredCategories())
            m_categoryCombo->texts << DOZStoreHelper::getCategoryName(category);
    }
}

void DOZStoreListView::showTitleOrSearch()
{
    if (!m_searchButton)
        return;
    const bool hasTitle = !m_content.title.isEmpty();
    setToolbarTitle(m_content.shownTitle(m_nListType == BookTag));
    m_searchButton->setHidden(!hasTitle);
    m_searchView->setHidden(hasTitle);
    m_categoryCombo->setHidden(hasTitle);
}

QList<int> DOZStoreListView::offeredCategories() const
{
    return m_nListType == BookTag ? QList<int>{0, 5, 6} : QList<int>{0, 1, 2, 3, 4};
}

// `setting` is one of this view's own values, which request() reads. Choosing the same again loads
// nothing: with m_nPaidType at -1, row 0 of the paid combo has no effect, while row 2 sets 1 and
// loads.
void DOZStoreListView::choose(int &setting, int value)
{
    if (std::exchange(setting, value) != value)
        loadAppList();
}

// Loads nothing itself: the rows stay until a search or another choice. Clearing the title also
// makes isTestApp() false, so the next request asks for products.
void DOZStoreListView::onActionForChangeMode()
{
    m_content.title.clear();
    m_content.useCursor = true;
    if (std::exchange(m_content.useConditionExOnly, false))
        m_content.conditionEx.clear(); // the condition would leave out the category that can be chosen now
    showTitleOrSearch();
}

void DOZStoreListView::onActionForSearch()
{
    m_content.searchKeyword = m_searchView->text();
    // Without this, an emptied search would go on with the last name condition, because
    // loadAppList() replaces it only when there is a keyword.
    m_content.conditionEx.clear();
    loadAppList();
}

void DOZStoreListView::didGetAppList()
{
    if (m_pages.apps().isEmpty())
        StoreLook::showNotice(m_pages.emptyText());
    m_appTableView->reload();
}

bool DOZStoreListView::isTestApp() const
{
    return m_content.title.startsWith(plat::Bundle::text("Test Apps"));
}

void DOZStoreListView::longPress(int row)
{
    if (row < 0 || row >= m_pages.cursor())
        return;
    const MarketAppInfo &app = m_pages.apps()[row];
    plat::Alert alert{.title = app.appName,
                      .text = plat::Bundle::text("Delete this app?"),
                      .buttons = {plat::Bundle::text("Cancel"), plat::Bundle::text("Delete")}};
    // The alert may outlast this view, hence the QPointer, and m_pages may have been refilled by
    // then, hence the copy of the app. Button 1 is "Delete".
    alert.answered = [self = QPointer<DOZStoreListView>(this), app](int button, const QString &) {
        if (self && button == 1)
            self->deleteTestApp(app);
    };
    plat::show(alert);
}

void DOZStoreListView::deleteTestApp(const MarketAppInfo &app)
{
    m_pMarket->deleteTestApp(m_load, app, [this](const MarketReply &reply) {
        if (reply.text.isEmpty() || reply.isYes())
            StoreLook::showNotice(reply.message(StoreLook::noConnection()));
        if (!reply.text.isEmpty())
            refreshAppList();
    });
}

double DOZStoreListView::rowHeight(plat::Table &, int)
{
    return DOZStoreListCell::Height;
}

plat::Cell *DOZStoreListView::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<DOZStoreListCell *>(table.used(DOZStoreListCell::Kind));
    if (!cell) {
        cell = new DOZStoreListCell(table.frame().width());
        // Added only to a new cell, or each reuse would add another gesture. The row is read at
        // the press, because the same cell serves other rows later.
        cell->addGesture<plat::LongPress>()->onChange = [this, cell](plat::Gesture &press) {
            if (press.phase == plat::Gesture::Began)
                longPress(cell->row);
        };
    }
    cell->loadCell(m_pages.apps().value(row), *m_pMarket);
    m_pages.rowShown(row);
    return cell;
}

void DOZStoreListView::rowTapped(plat::Table &table, int row)
{
    const auto *cell = static_cast<DOZStoreListCell *>(table.cellAt(row));
    // Asks request() rather than isTestApp(), so that a subclass's override decides about the
    // source here too.
    if (cell && row < m_pages.cursor())
        m_details.open(m_pages.apps()[row], cell->getIconImage(), request().source == AppPages::Request::TestApps);
}
