#pragma once

#include "engine/app/MarketAppInfo.h"
#include "store/market/PageLoad.h"
#include "store/market/StoreInstall.h"
#include "store/screens/StoreScreen.h"

class StoreViewController;

namespace plat {
class Button;
}

// All about one app, with the buttons that buy and install it and that lead to its reviews, pictures and seller.
class StoreDetailViewController : public StoreScreen
{
public:
    // The record needs its number, and its status if it is not new. `store` is the screen that presents this one; a script
    // has none.
    StoreDetailViewController(std::shared_ptr<MarketManager> market, const MarketAppInfo &app,
                              StoreViewController *store = nullptr);

    void loadView() override;
    void didShow() override { makePurchaseButton(); }

private:
    // Calls with a `y` begin there and answer where they end.
    void makeContentView();
    void addHeading(plat::View &page);
    double addSample(plat::View &page, double y);
    double addFacts(plat::View &page, double y);
    double addPurchaseRow(plat::View &page, double y);
    double addDescriptions(plat::View &page, double y);
    double addFeedbackRows(plat::View &page, double y);
    bool isRated() const; // test apps and those of a premium market have no scores, reviews or inquiries
    void makePurchaseButton();
    void showPurchaseButton(bool mayDownload);

    void askForLogin();
    void showResult(bool isInstalled);
    void doAVIView() const;
    void doReplyApp();
    void doFavorite();
    template <class Dialog> void openDialog();
    void doOpenScreenShot();
    void openSellerAppList();

    MarketAppInfo m_appinfo;
    StoreViewController *m_pStore;
    StoreInstall m_install;
    std::optional<BusyIndicator> m_busy;       // behind the notice of an installation's result
    plat::Button *m_pPurchaseButton = nullptr; // belongs to the view; nullptr until the details have come
    PageLoad m_load, m_favorite;
};
