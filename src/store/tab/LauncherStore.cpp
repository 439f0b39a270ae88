#include "store/tab/LauncherStore.h"

#include "engine/app/EnginePreferenceManager.h"
#include "foundation/dialogs/BusyIndicator.h"
#include "launcher/VeltraViewController.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"
#include "store/market/MarketManager.h"
#include "store/tab/DOZMembershipStoreListView.h"
#include "store/tab/DOZStoreLoginView.h"
#include "store/tab/DOZStoreView.h"

LauncherStore &LauncherStore::of(VeltraViewController &home)
{
    for (QObject *child : home.view()->children()) {
        if (auto *store = dynamic_cast<LauncherStore *>(child))
            return *store;
    }
    return *new LauncherStore(home);
}

void LauncherStore::openStore()
{
    const BusyIndicator busy;
    prepareMarket();
    auto tab = std::make_unique<DOZStoreView>(m_home.mainArea(), m_pMarket);
    tab->refreshAppList();
    m_home.showTab(VeltraViewController::Store, std::move(tab));
}

void LauncherStore::openMembership()
{
    prepareMarket();
    if (!m_pMarket->isValidMarketUrl()) {
        StoreLook::showNotice(plat::Bundle::text("No market"));
        return;
    }
    m_load.cancel(); // of an earlier tap
    // The user may go to another tab meanwhile. The present tab lies below the bar.
    connect(m_home.view()->views().front(), &QObject::destroyed, this, [this] { m_load.cancel(); });
    m_pMarket->loginAutomatically(m_load);
    goOnWith(&LauncherStore::enterMembership);
}

LauncherStore::LauncherStore(VeltraViewController &home) : QObject(home.view()), m_home(home) {}

void LauncherStore::prepareMarket()
{
    if (!m_pMarket)
        m_pMarket = std::make_shared<MarketManager>();
    m_pMarket->setCustomerLicenseString(EnginePreferenceManager::getMarketSettingInfo().customerCode);
}

void LauncherStore::goOnWith(void (LauncherStore::*step)())
{
    m_load.then([this, step] {
        if (plat::Controller::top() == &m_home)
            (this->*step)();
    });
}

void LauncherStore::enterMembership()
{
    if (m_pMarket->isLogin())
        loadMarkets();
    else
        DOZStoreLoginView::ask(*this, m_pMarket, StoreLook::wrongLogin(), [this] { loadMarkets(); });
}

void LauncherStore::loadMarkets()
{
    m_pMarket->getJoinMemberMarketList(m_load, m_markets);
    goOnWith(&LauncherStore::chooseMarket);
}

void LauncherStore::chooseMarket()
{
    if (m_markets.size() == 1)
        showMarket(0);
    else
        DOZMembershipStoreListView::askForMarket(*this, m_markets, [this](int row) { showMarket(row); });
}

void LauncherStore::showMarket(int row)
{
    auto list = std::make_unique<DOZMembershipStoreListView>(m_home.mainArea(), m_pMarket, m_markets, row);
    list->setBackButtonHidden(true);
    list->refreshAppList();
    m_home.showTab(VeltraViewController::Membership, std::move(list));
}
