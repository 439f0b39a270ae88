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
    if (!m_pMarket->isValidMarketUrl())
        StoreLook::showNotice(plat::Bundle::text("No market"));
    else if (m_pMarket->isLogin())
        chooseMarket();
    else
        DOZStoreLoginView::ask(*this, m_pMarket, "이메일과 비밀번호를 확인하세요", [this] { chooseMarket(); });
}

LauncherStore::LauncherStore(VeltraViewController &home) : QObject(home.view()), m_home(home) {}

void LauncherStore::prepareMarket()
{
    if (m_pMarket)
        m_pMarket->loginAutomatically();
    else
        m_pMarket = std::make_shared<MarketManager>();
    m_pMarket->setCustomerLicenseString(EnginePreferenceManager::getMarketSettingInfo().customerCode);
}

void LauncherStore::chooseMarket()
{
    const QList<MemberMarket> markets = m_pMarket->getJoinMemberMarketList();
    if (markets.size() == 1)
        showMarket(markets, 0);
    else
        DOZMembershipStoreListView::askForMarket(*this, markets,
                                                 [this, markets](int row) { showMarket(markets, row); });
}

void LauncherStore::showMarket(const QList<MemberMarket> &markets, int row)
{
    auto list = std::make_unique<DOZMembershipStoreListView>(m_home.mainArea(), m_pMarket, markets, row);
    list->setBackButtonHidden(true);
    list->refreshAppList();
    m_home.showTab(VeltraViewController::Membership, std::move(list));
}
