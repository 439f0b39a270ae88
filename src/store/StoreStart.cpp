/*
 * Hooks the store into the launcher, the screens and the scripts by filling in their function
 * fields. startStore() itself builds nothing: market managers and controllers are made when one of
 * those functions is called.
 */
#include "store/StoreStart.h"

#include "engine/app/EnginePreferenceManager.h"
#include "engine/roles/ScriptParts.h"
#include "host/ScreenParts.h"
#include "launcher/LauncherParts.h"
#include "store/market/MarketManager.h"
#include "store/screens/StoreDetailViewController.h"
#include "store/screens/StoreViewController.h"
#include "store/tab/LauncherStore.h"

namespace {

// The licence is read at each call, so a store made after the setting has changed uses the new
// one.
std::shared_ptr<plat::Controller> makeStore()
{
    const QString customerLicense = EnginePreferenceManager::getMarketSettingInfo().customerCode;
    return std::make_shared<StoreViewController>(std::make_shared<MarketManager>(customerLicense));
}

// The market that a script names is not asked: it would learn the member's ID, and could replace any installed app.
void openStorePage(plat::Controller &from, const QString &, const QString &customerLicense, const QString &appNumber)
{
    // This manager belongs to the one page and uses the licence that the script passed, not the
    // one in the settings. Of the app only the number is known here; the other fields keep their
    // defaults.
    const auto market = std::make_shared<MarketManager>(customerLicense);
    from.present(std::make_shared<StoreDetailViewController>(market, MarketAppInfo{.appNumber = appNumber}), true);
}

} // namespace

void startStore()
{
    LauncherParts &parts = LauncherParts::instance();
    parts.openStore = [](VeltraViewController &home) { LauncherStore::of(home).openStore(); };
    parts.openMembership = [](VeltraViewController &home) { LauncherStore::of(home).openMembership(); };
    ScreenParts::instance().makeStore = makeStore;
    ScriptParts::instance().openStorePage = openStorePage;
}
