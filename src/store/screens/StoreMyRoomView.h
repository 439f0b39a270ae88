#pragma once

#include "platform/view/View.h"
#include "store/market/MarketRows.h"
#include "store/market/PageLoad.h"
#include "store/screens/ScreenLook.h"

class MarketManager;
class StoreViewController;

// What the market knows of the member, with the ways to his lists. It asks the market once, when it is made.
class StoreMyRoomView : public plat::View
{
public:
    StoreMyRoomView(const QRectF &frame, const MarketManager &market, StoreViewController &store);

private:
    void makeContentView(const MarketManager &market);
    void addGreeting();
    void addBar(double height, const QString &title);
    void addLabel(double height, const QString &title, const QString &value, const QColor &valueColour = {51, 51, 51});
    void addButton(const QString &title, ScreenLook::Fill fill, std::function<void()> onTap); // of the next line
    void addMarkets(double height, const QString &title, int count, const QList<MemberMarket> &markets,
                    const QString &noMarket);
    void cashCharge(const QString &address);

    StoreViewController &m_store;
    MarketMember m_member;
    QList<MemberMarket> m_joinedMarkets, m_openedMarkets;
    double m_dYPos = 5;
    PageLoad m_load;
};
