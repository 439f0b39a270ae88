#pragma once

#include "store/market/PageLoad.h"
#include "store/screens/StoreScreen.h"
#include "store/screens/StoreSearchDialog.h"

class StoreAppListView;
struct MemberMarket;

namespace plat {
class Button;
}

// The store that an app's menu opens: four tabs over a list of apps or the member's room. A premium market has no tabs.
class StoreViewController : public StoreScreen
{
public:
    using StoreScreen::StoreScreen;

    void setNeedListRefresh(bool on) { m_bNeedListRefresh = on; } // the recommended apps come when it shows again

    void doRecommandApp();
    void loadFavoriteAppList();
    void loadSaledAppList();
    void loadMarketAppList(const MemberMarket &market);
    void loadTestAppList();
    void loadSellerAppList(const QString &sellerId);
    void loadMyRoom();
    void logout();

    void close() override;
    void loadView() override;
    void didShow() override;

private:
    enum Menu { Recommended, Category, Found, MyRoom, Favorites, Purchases, MarketApps, TestApps, SellerApps };

    void makeTabMenuView();
    void makeSortControl();
    double makeBottomView(); // answers its top

    void doSelectCategory();
    void doSearchApp();
    void doMyRoom();
    void enterMyRoom(); // once the member is logged in
    void doSelectSortOption();

    void showContent(Menu menu, plat::View *content);
    StoreAppListView &openAppListView(Menu menu, const QString &subTitle = {});
    void loadAppList(const QString &conditionEx); // within the category and in the order of m_filter
    void loadFilteredAppList();
    void setFilter(const StoreSearchDialog::Search &filter);

    Menu m_menu = Recommended;
    StoreSearchDialog::Search m_filter;
    QString m_sellerID; // the seller whose apps were listed last
    bool m_bNeedListRefresh = true;
    plat::View *m_contentsView = nullptr; // all from here on belong to the view
    QPointer<StoreAppListView> m_pList;   // nullptr in the member's room
    plat::Button *m_sortOptionControl = nullptr;
    QList<plat::Button *> m_tabs;
    PageLoad m_login; // for the member's room
};
