#pragma once

#include "store/market/AppPages.h"
#include "store/tab/AppDetailOpener.h"
#include "store/tab/StoreListContent.h"

// The page of an app's details with the apps of its seller. It has no height until they have come.
class RelatedAppsPage : public plat::View
{
public:
    // Further details and the whole list are laid over `host`, which holds this page.
    RelatedAppsPage(int width, std::shared_ptr<MarketManager> market, const QString &sellerId, plat::View &host);

    std::function<void()> onGrown;

private:
    void displayReleateContentData();

    std::shared_ptr<MarketManager> m_pMarket;
    plat::View &m_host;
    bool m_bBooks; // as in the list that was asked for last
    StoreListContent m_wholeList;
    AppPages m_sellerAppList;
    AppDetailOpener m_details;
};
