#pragma once

#include "foundation/dialogs/BusyIndicator.h"
#include "platform/core/Calls.h"
#include "store/market/MarketManager.h"
#include "store/market/PageLoad.h"

#include <memory>
#include <optional>

// What follows "Purchase", "Download" and "Update" on a detail screen, up to the installed app.
// A QObject for QPointer alone: questions and the purchase page may outlive it.
class StoreInstall : public QObject
{
public:
    enum Generation { FirstGeneration, Launcher };

    // The record belongs to the screen, which keeps it as long as this object. It gets the number of its app if need be.
    StoreInstall(Generation generation, std::shared_ptr<MarketManager> market, MarketAppInfo &app);

    bool isLogin(); // false: asks for the login, after which the member begins again
    bool checkDVTool() const;
    // Asks the market, since any page or program can claim a payment. The app is downloaded if one has just done so.
    void checkPurchase(const std::function<void(bool isPurchased)> &answer);
    // What the member has paid for already is installed instead. The presenter outlives this object.
    void doPurchaseApp(plat::Controller &presenter);
    void doDownloadApp();
    void installAction();
    void setBuyingApp(bool on) { m_bBuyingApp = on; } // by the purchase page, in the first generation

    std::function<void()> onNeedsLogin;
    std::function<void()> onPaid;                   // in the launcher: the purchase page says so
    std::function<void(bool isInstalled)> onResult; // the busy indicator has gone; the screen tells the member

private:
    using Question = void (MarketManager::*)(PageLoad &, const MarketAppInfo &, const MarketManager::Answer &) const;
    void ask(Question question, const MarketManager::Answer &answer);
    void openPaymentPage(plat::Controller &presenter);
    bool checkPlatform() const;
    void confirm();
    void startDownload();
    void callLazy();
    void finish(const QString &path);
    bool installApp(const QString &path) const;

    Generation m_generation;
    std::shared_ptr<MarketManager> m_pMarket;
    MarketAppInfo &m_app;
    bool m_bBuyingApp = false;
    std::optional<BusyIndicator> m_busy; // before the download, and while the app is installed
    PageLoad m_load;
    plat::Calls m_calls;
};
