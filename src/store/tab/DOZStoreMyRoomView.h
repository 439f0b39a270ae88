#pragma once

#include "launcher/VeltraToolbarView.h"
#include "store/market/MarketRows.h"
#include "store/market/PageLoad.h"

class DOZStoreView;
class MarketManager;

// The page of a member who is logged in: his data and cash, his markets, and the ways to his lists of apps.
class DOZStoreMyRoomView : public VeltraToolbarView
{
public:
    // `tab` holds this page.
    DOZStoreMyRoomView(const QRectF &frame, std::shared_ptr<MarketManager> market, DOZStoreView &tab);

private:
    void makeContentView();
    void addLabel(const QString &key, const QString &value, const QString &iconImageName);
    void addBar(const QString &key);
    QRectF besideRow() const; // the row that was added last
    void addDetailButton(std::function<void()> onTap);
    void cashCharge();
    void showMarketList(const QList<MemberMarket> &markets, const QString &titleKey, const QString &noMarketKey);

    std::shared_ptr<MarketManager> m_marketManager;
    DOZStoreView &m_tab;
    QList<MemberMarket> m_joinMarketList, m_mineMarketList;
    MarketMember m_member;
    PageLoad m_load;
};
