#pragma once

#include "launcher/VeltraToolbarView.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/TableOwner.h"
#include "store/market/AppPages.h"
#include "store/market/PageLoad.h"
#include "store/tab/AppDetailOpener.h"
#include "store/tab/StoreListContent.h"

class StoreComboButton;
class StoreSearchBox;

// A list of the market's apps or books, which comes page by page, with a search and filters above it.
class DOZStoreListView : public VeltraToolbarView, public plat::BackKeyTaker, private plat::TableOwner
{
public:
    static constexpr int PlainList = 103; // a list type beside AppTag and BookTag: apps, without filters

    DOZStoreListView(const QRectF &frame, int listType, std::shared_ptr<MarketManager> market,
                     const StoreListContent &content);
    // Lays a list over the whole of `host`, and loads it.
    static DOZStoreListView *open(plat::View &host, int listType, std::shared_ptr<MarketManager> market,
                                  const StoreListContent &content);

    void refreshAppList();
    void onAppBookButtonClick(plat::Button &button) override;
    void backKeyPressed() override;

protected:
    virtual AppPages::Request request() const;
    void loadAppList(); // from the first page
    void addSortCombo(QPointF at);
    void addSearchBox(const QRectF &frame);

    StoreListContent m_content;
    plat::View *m_appBookButtonView; // these and the views below belong to this view
    plat::Table *m_appTableView;
    StoreSearchBox *m_searchView = nullptr; // nullptr in a list without it, like the filters

private:
    void addFilterBar();
    void showFilters();
    void showTitleOrSearch();
    QList<int> offeredCategories() const;
    void choose(int &setting, int value);
    void onActionForChangeMode();
    void onActionForSearch();
    void didGetAppList();
    bool isTestApp() const;
    void longPress(int row);
    void deleteTestApp(const MarketAppInfo &app);

    int rowCount(plat::Table &) override { return m_pages.cursor(); }
    double rowHeight(plat::Table &, int) override;
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &table, int row) override;

    std::shared_ptr<MarketManager> m_pMarket;
    AppPages m_pages;
    AppDetailOpener m_details;
    PageLoad m_load; // of a deletion
    int m_nListType;
    int m_nPaidType = -1; // all; 0: free, 1: charged
    int m_nSortOption = 0;
    plat::Button *m_searchButton = nullptr;
    StoreComboButton *m_categoryCombo = nullptr, *m_paidCombo = nullptr, *m_sortCombo = nullptr;
};
