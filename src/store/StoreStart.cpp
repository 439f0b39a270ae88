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

std::shared_ptr<MarketManager> makeClient(const QString &marketUrl, const QString &customerLicense)
{
    auto market = std::make_shared<MarketManager>(customerLicense);
    market->setMarketUrl(marketUrl);
    return market;
}

std::shared_ptr<plat::Controller> makeStore()
{
    const auto [address, customerLicense] = EnginePreferenceManager::getMarketSettingInfo();
    return std::make_shared<StoreViewController>(makeClient(address, customerLicense));
}

void openStorePage(plat::Controller &from, const QString &marketUrl, const QString &customerLicense,
                   const QString &appNumber)
{
    const MarketAppInfo app{.appNumber = appNumber};
    from.present(std::make_shared<StoreDetailViewController>(makeClient(marketUrl, customerLicense), app), true);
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
