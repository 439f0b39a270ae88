#pragma once

#include "store/market/MarketRows.h"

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
    void chooseMarket();
    void showMarket(const QList<MemberMarket> &markets, int row);

    VeltraViewController &m_home;
    std::shared_ptr<MarketManager> m_pMarket;
};
