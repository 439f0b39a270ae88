#pragma once

#include "store/market/MarketRows.h"
#include "store/tab/DOZStoreListView.h"

// The apps or books of one member market, below a panel with its facts. A button leads to the member's other markets.
class DOZMembershipStoreListView : public DOZStoreListView
{
public:
    DOZMembershipStoreListView(const QRectF &frame, std::shared_ptr<MarketManager> market,
                               const QList<MemberMarket> &membershipStoreList, int shown);

    void setBackButtonHidden(bool hidden);

    // Lets the member choose one of the markets in a popup; without any it tells him `noMarket`.
    static void askForMarket(QObject &asker, const QList<MemberMarket> &markets, const QString &title,
                             const QString &noMarket, std::function<void(int row)> onChoice);
    static void askForMarket(QObject &asker, const QList<MemberMarket> &markets, std::function<void(int row)> onChoice);

protected:
    AppPages::Request request() const override;

private:
    void addPanel();
    void setMarketInfo(const MemberMarket &market);
    void onActionForList();

    QList<MemberMarket> m_membershipStoreList;
    plat::Label *m_marketAdminLabel, *m_marketUserLabel, *m_marketOpenLabel, *m_marketAppLabel; // belong to the panel
};
