#pragma once

#include "store/market/MarketRows.h"
#include "store/market/PageLoad.h"

#include <QObject>

class MarketManager;
class VeltraViewController;

// Opens the store tab and the membership tab of a launcher home. They share one client, so one login serves both.
class LauncherStore : public QObject
{
public:
    static LauncherStore &of(VeltraViewController &home); // made at first use; it ends with the home's view

    void openStore();
    void openMembership();

private:
    explicit LauncherStore(VeltraViewController &home);
    void prepareMarket();
    void goOnWith(void (LauncherStore::*step)()); // after m_load, unless the user has opened an app meanwhile
    void enterMembership();                       // once the member is logged in
    void loadMarkets();
    void chooseMarket();
    void showMarket(int row);

    VeltraViewController &m_home;
    std::shared_ptr<MarketManager> m_pMarket;
    QList<MemberMarket> m_markets; // markets that the member has joined
    PageLoad m_load;
};
