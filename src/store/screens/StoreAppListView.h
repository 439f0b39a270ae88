#pragma once

#include "platform/scroll/TableOwner.h"
#include "platform/view/View.h"
#include "store/market/AppPages.h"
#include "store/market/PageLoad.h"

class StoreViewController;
struct MemberMarket;

namespace plat {
class Button;
}

// A list of apps in the store's content area, with the bands that its accessory asks for. A row opens its details.
class StoreAppListView : public plat::View, private plat::TableOwner
{
public:
    enum Accessory {
        Banner = 1,
        SubTitle = 2,
        MarketInfo = 4,    // refreshMarketAppList() fills it
        BottomButtons = 8, // room for them
        PaidFilter = 16,   // beside the subtitle
    };

    StoreAppListView(const QRectF &frame, std::shared_ptr<MarketManager> market, StoreViewController &store,
                     int accessory, const QString &subTitle);

    void refreshAppList(const AppPages::Request &request); // the paid filter is added
    void refreshMarketAppList(const MemberMarket &market);
    void refreshTestAppList() { refreshAppList({.source = AppPages::Request::TestApps}); }
    void cancelRequest() { m_pages.cancelRequest(); }

private:
    double makeBanner(); // answers its height
    void makePaidRadioView(double y);
    void setMarketInfo(const MemberMarket &market);
    void addState(plat::View &row, const MarketAppInfo &app) const;

    void paidSelect(const plat::Button &chosen);
    void didGetAppList();
    void swipeApp(plat::View &content, int row);
    void deleteApp(int row);
    void removeDeleteButton();

    int rowCount(plat::Table &) override { return m_pages.cursor(); }
    double rowHeight(plat::Table &, int) override { return 50; }
    plat::Cell *cell(plat::Table &, int row) override;
    void rowTapped(plat::Table &, int row) override;

    std::shared_ptr<MarketManager> m_pMarket;
    StoreViewController &m_store;
    AppPages m_pages;
    AppPages::Request m_request;
    PageLoad m_load;                       // of the banner, and a deletion
    QString m_strPaid;                     // as it is sent; "": there is no filter
    plat::Table *m_appTableView;           // all from here on belong to this view
    plat::View *m_pMarketInfo = nullptr;   // nullptr without that accessory
    QList<plat::Button *> m_paidRadios;    // the tag is the value that is sent
    QPointer<plat::Button> m_deleteButton; // in the row of a swiped test app, which is its tag
};
