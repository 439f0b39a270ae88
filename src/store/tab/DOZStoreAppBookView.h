#pragma once

#include "launcher/VeltraToolbarView.h"
#include "store/market/AppPages.h"
#include "store/tab/AppDetailOpener.h"
#include "store/tab/StoreListContent.h"

// The store's front page for apps or for books: a banner, the categories, the newest and the recommended ones.
class DOZStoreAppBookView : public VeltraToolbarView
{
public:
    // `listType` is AppTag or BookTag. Details are laid over `tab`, which holds this page.
    DOZStoreAppBookView(const QRectF &frame, int listType, std::shared_ptr<MarketManager> market, plat::View &tab);

    void loadAppList(); // does nothing once the apps show

    std::function<void(const StoreListContent &)> onOpenList;

private:
    void addCategoryBar();
    void displayData();
    void addSection(const QList<MarketAppInfo> &apps, const StoreListContent &more);

    bool m_bBooks;
    std::shared_ptr<MarketManager> m_pMarket;
    AppPages m_newest, m_favorites;
    bool m_bDisplayed = false;
    AppDetailOpener m_details;
};
