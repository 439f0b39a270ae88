/*
 * Runs the store screen, in which m_contentsView holds one content at a time: a list of apps or
 * the member's room. To change it, a new view is made and passed to showContent(), which swaps it
 * in and sets the tabs and the sort control from g_contents; for a list, the request for its apps
 * follows. m_filter and m_sellerID outlive these views, so that a new order can be applied to what
 * is shown. loadView() has to run first, since it makes m_contentsView.
 */
#include "store/screens/StoreViewController.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/market/StoreCategory.h"
#include "store/market/StoreSortOption.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreAppListView.h"
#include "store/screens/StoreLoginDialog.h"
#include "store/screens/StoreMyRoomView.h"

namespace {

using List = StoreAppListView;

// What surrounds one kind of content: the tab to light, whether the order can be changed, and the
// extras of the list.
struct Content
{
    int tab;
    bool canBeSorted;
    int accessory;
};

// Indexed by Menu, so a new menu value needs its row at the same place. Several contents share a
// tab: favourites and purchases both light tab 3.
const Content g_contents[] = {
    // by StoreViewController::Menu
    {0, false, 0},                                    // recommended
    {1, true, List::SubTitle | List::PaidFilter},     // a category
    {2, true, List::SubTitle | List::PaidFilter},     // found
    {3, false, 0},                                    // the member's room
    {3, false, List::SubTitle | List::BottomButtons}, // favourites
    {3, false, List::SubTitle | List::BottomButtons}, // purchases
    {3, false, List::SubTitle | List::MarketInfo},    // a member market
    {3, false, List::SubTitle},                       // test apps
    {2, true, List::SubTitle | List::PaidFilter},     // a seller
};

} // namespace

void StoreViewController::doRecommandApp()
{
    openAppListView(Recommended)
        .refreshAppList({.condition = MarketQuery::firstRecommendedCondition(), .order = MarketQuery::order(0)});
}

void StoreViewController::loadFavoriteAppList()
{
    List &list = openAppListView(Favorites, plat::Bundle::text("Favourite apps"));
    ScreenLook::addBottomButtons(list, {plat::Bundle::text("My Room"), [this] { loadMyRoom(); }},
                                 {plat::Bundle::text("Purchase list"), [this] { loadSaledAppList(); }});
    list.refreshAppList({.condition = MarketQuery::favoriteCondition(m_pMarket->ID()),
                         .order = MarketQuery::order(m_filter.sortOption),
                         .useCursor = true});
}

void StoreViewController::loadSaledAppList()
{
    ScreenLook::addBottomButtons(openAppListView(Purchases, plat::Bundle::text("Bought apps")),
                                 {plat::Bundle::text("Favourites"), [this] { loadFavoriteAppList(); }},
                                 {plat::Bundle::text("My Room"), [this] { loadMyRoom(); }});
    m_filter.category = 0; // this list would not show that it is filtered
    loadAppList(MarketQuery::purchasedCondition(m_pMarket->ID()));
}

void StoreViewController::loadMarketAppList(const MemberMarket &market)
{
    openAppListView(MarketApps, market.name).refreshMarketAppList(market);
}

void StoreViewController::loadTestAppList()
{
    openAppListView(TestApps, plat::Bundle::text("Test Apps")).refreshTestAppList();
}

void StoreViewController::loadSellerAppList(const QString &sellerId)
{
    // Kept so that doSelectSortOption() can list the seller again in another order. Called from
    // there, sellerId is m_sellerID itself, and this changes nothing.
    m_sellerID = sellerId;
    openAppListView(SellerApps, plat::Bundle::text("Apps of seller").arg(sellerId));
    loadAppList(MarketQuery::sellerCondition(sellerId));
}

void StoreViewController::loadMyRoom()
{
    // A reload means a new view, because the room asks the market only in its constructor.
    showContent(MyRoom, new StoreMyRoomView(m_contentsView->bounds(), *m_pMarket, *this));
}

void StoreViewController::logout()
{
    m_pMarket->logout();
    // The recommended apps replace the room, so the member's data does not stay on the screen.
    doRecommandApp();
}

void StoreViewController::close()
{
    if (m_pList)
        m_pList->cancelRequest();
    StoreScreen::close();
}

void StoreViewController::loadView()
{
    StoreScreen::loadView();
    makeTopMenuView(marketLogo());
    // Below the title bar this starts at barTop() + 40. The tabs reach from barTop() + 35 to
    // barTop() + 80, so with them the content starts 40 lower.
    QRectF area = contentArea();
    if (!m_pMarket->isPremiumMarket()) {
        makeTabMenuView();
        makeSortControl();
        area.setTop(m_tabs.first()->frame().bottom());
    }
    area.setBottom(makeBottomView());
    m_contentsView = view()->add(area);
    // Done after the sort control is made, so that it gets its first caption. No content is opened
    // here: didShow() does that, as m_bNeedListRefresh starts as true.
    setFilter({});
}

void StoreViewController::didShow()
{
    // Outside the room, the flag is cleared as it is read, so coming back from another screen
    // keeps the present list unless a refresh was asked for.
    if (m_menu == MyRoom)
        loadMyRoom(); // the cash may have changed
    else if (std::exchange(m_bNeedListRefresh, false))
        doRecommandApp();
}

void StoreViewController::makeTabMenuView()
{
    const double width = view()->bounds().width() / 4;
    // The number of tabs made so far is the column of the next: on a width of 320 they start at 0,
    // 80, 160 and 240. The order of the calls below must match the tab numbers in g_contents.
    const auto addTab = [&](const QString &title, void (StoreViewController::*action)()) {
        auto *tab = view()->add<plat::Button>(QRectF(m_tabs.size() * width, barTop() + 35, width, 45), title);
        tab->setBack(plat::Bundle::image("store_tabmenu_off"));
        tab->setBack(plat::Bundle::image("store_tabmenu_on"), plat::Button::Selected);
        tab->setTitleColour(Qt::white);
        tab->setTitleColour(ScreenLook::green, plat::Button::Selected);
        tab->label().setFont(StoreLook::fittingFont(title, 16, width - 6));
        tab->onTap = [this, action](plat::Button &) {
            m_login.cancel(); // the user has gone on
            (this->*action)();
        };
        m_tabs << tab;
    };
    addTab(plat::Bundle::text("Recommend"), &StoreViewController::doRecommandApp);
    addTab(plat::Bundle::text("Category"), &StoreViewController::doSelectCategory);
    addTab(plat::Bundle::text("Search"), &StoreViewController::doSearchApp);
    addTab(plat::Bundle::text("My Room"), &StoreViewController::doMyRoom);
    m_tabs.first()->setSelected(true);
}

void StoreViewController::makeSortControl()
{
    m_sortOptionControl = ScreenLook::addListButton(*view(), {view()->bounds().width() - 95, barTop() + 7, 90, 20}, "",
                                                    [this](plat::Button &) { doSelectSortOption(); });
    m_sortOptionControl->setBack({plat::Bundle::image("search_atom"), 40});
    m_sortOptionControl->setTitleColour(Qt::black);
    m_sortOptionControl->setHidden(true);
}

double StoreViewController::makeBottomView()
{
    QRectF frame = view()->bounds();
    // The band is 20 high plus the home indicator. With the bottom at 800 and an indicator of 34
    // its top is 746, where the content ends.
    frame.setTop(frame.bottom() - 20 - SystemLib::getHomeIndicatorBottomHeight());
    plat::View *band = view()->add(frame);
    band->setBackground(Qt::black);
    StoreLook::addImage(*band, {(frame.width() - 95) / 2, 5, 95, 10}, plat::Bundle::image("store_bottom_logo"));
    return frame.top();
}

void StoreViewController::doSelectCategory()
{
    StoreSearchDialog::askForCategory(*view(), 240, [this](int row) {
        // The name and the order fall back to their defaults, so an earlier search does not narrow
        // the category.
        setFilter({.category = row});
        openAppListView(Category, StoreCategory::getCategoryString(row));
        loadFilteredAppList();
    });
}

void StoreViewController::doSearchApp()
{
    using Search = StoreSearchDialog::Search;
    // Over search results the dialog starts with the search shown; from elsewhere it starts empty,
    // so a category's filter is not taken over.
    view()->add<StoreSearchDialog>(m_menu == Found ? m_filter : Search(), [this](const Search &search) {
        setFilter(search);
        openAppListView(Found, plat::Bundle::text("Search results").arg(search.name));
        loadFilteredAppList();
    });
}

void StoreViewController::doMyRoom()
{
    // The automatic login runs on m_login. A tap on a tab or a call of showContent() cancels that,
    // so the room does not push aside what the user has opened meanwhile.
    m_pMarket->loginAutomatically(m_login);
    m_login.then([this] { enterMyRoom(); });
}

void StoreViewController::enterMyRoom()
{
    if (m_pMarket->isLogin()) {
        loadMyRoom();
        return;
    }
    // Reached when the automatic login has not logged the member in. After "Cancel" the present
    // content simply stays.
    view()->add<StoreLoginDialog>(m_pMarket, [this](bool success) {
        if (success)
            loadMyRoom();
    });
}

void StoreViewController::doSelectSortOption()
{
    StoreSearchDialog::askForSortOption(*view(), [this](int row) {
        m_filter.sortOption = row;
        ScreenLook::showChoice(*m_sortOptionControl, StoreSortOption::getSortOptionString(row));
        // The sort control shows only for a category, a search and a seller. For a seller the list
        // is opened anew; for the other two the present list is loaded again with m_filter.
        if (m_sellerID.isEmpty())
            loadFilteredAppList();
        else
            loadSellerAppList(m_sellerID);
    });
}

void StoreViewController::showContent(Menu menu, plat::View *content)
{
    m_login.cancel(); // the user has gone on, maybe from an app's page
    // The old view goes before the new one comes, so there is at most one.
    if (!m_contentsView->views().empty())
        m_contentsView->views().front()->remove();
    m_contentsView->insert(content);
    m_pList = dynamic_cast<List *>(content);
    m_menu = menu;
    // On a premium market there are no tabs and no sort control, so neither of these steps does
    // anything.
    for (int i = 0; i < m_tabs.size(); ++i)
        m_tabs[i]->setSelected(i == g_contents[menu].tab);
    if (m_sortOptionControl)
        m_sortOptionControl->setHidden(!g_contents[menu].canBeSorted);
}

StoreAppListView &StoreViewController::openAppListView(Menu menu, const QString &subTitle)
{
    // The table has no premium case: there the recommended apps get a banner instead of their
    // row's accessory.
    const bool hasBanner = menu == Recommended && m_pMarket->isPremiumMarket();
    const int accessory = hasBanner ? List::Banner : g_contents[menu].accessory;
    showContent(menu, new List(m_contentsView->bounds(), m_pMarket, *this, accessory, subTitle));
    // Not null here, as showContent() has just set it to the new list.
    return *m_pList;
}

void StoreViewController::loadAppList(const QString &conditionEx)
{
    // This fills the list opened last, so openAppListView() has to come before it.
    m_pList->refreshAppList(
        {.condition = MarketQuery::withGroup(conditionEx, StoreCategory::getCategoryValue(m_filter.category)),
         .order = MarketQuery::order(m_filter.sortOption),
         .useCursor = true});
}

void StoreViewController::loadFilteredAppList()
{
    loadAppList(MarketQuery::nameCondition(m_filter.name));
}

// A new category or search leaves the seller behind.
void StoreViewController::setFilter(const StoreSearchDialog::Search &filter)
{
    m_filter = filter;
    m_sellerID.clear();
    if (m_sortOptionControl)
        ScreenLook::showChoice(*m_sortOptionControl, StoreSortOption::getSortOptionString(filter.sortOption));
}
