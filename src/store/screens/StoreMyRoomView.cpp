/*
 * Shows the member's data and markets as rows laid out from top to bottom. The constructor starts
 * three market requests on one page load, and makeContentView() builds the rows once that is
 * through. m_dYPos is the shared cursor: bars and labels are drawn at it and move it down, while a
 * button is drawn at it and leaves it, so a row's button must be added before its label. The list
 * buttons and the logout go to StoreViewController, which puts another view in this one's place.
 */
#include "store/screens/StoreMyRoomView.h"

#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "store/market/MarketManager.h"
#include "store/market/PaymentViewController.h"
#include "store/screens/StoreComboDialog.h"
#include "store/screens/StoreViewController.h"

namespace {

constexpr QColor kCaption(89, 89, 89);

} // namespace

StoreMyRoomView::StoreMyRoomView(const QRectF &frame, const MarketManager &market, StoreViewController &store)
    : View(frame), m_store(store)
{
    setBackground(ScreenLook::background);
    market.getJoinMemberMarketList(m_load, m_joinedMarkets);
    market.getMineMemberMarketList(m_load, m_openedMarkets);
    market.getUserInfo(m_load, m_member);
    // The market is held by reference until the load is through, so it has to live that long.
    m_load.then([this, &market] { makeContentView(market); });
}

void StoreMyRoomView::makeContentView(const MarketManager &market)
{
    const MarketCounts counts = market.getMarketCount();
    addGreeting();
    // Without test apps the whole row is left out and the bar below starts at 37 instead of 67.
    if (counts.testApps != 0) {
        addButton(plat::Bundle::text("In Detail"), ScreenLook::Grey, [this] { m_store.loadTestAppList(); });
        addLabel(30, plat::Bundle::text("Test Apps"), QString::number(counts.testApps));
    }
    addBar(25, plat::Bundle::text("User Information"));
    addLabel(27, plat::Bundle::text("Email"), m_member.email);
    addLabel(27, plat::Bundle::text("Phone"), m_member.tel);
    addLabel(27, plat::Bundle::text("Point"), m_member.point, {51, 102, 0});
    // The address is fetched now and kept in the button, so a later tap needs no market.
    addButton(plat::Bundle::text("Charge cash"), ScreenLook::Orange,
              [this, address = market.getChargeCashUrl()] { cashCharge(address); });
    addLabel(30, plat::Bundle::text("Cash balance"), m_member.cash, {255, 102, 0});
    addBar(30, plat::Bundle::text("Membership markets"));
    addMarkets(32, plat::Bundle::text("Joined markets"), counts.joinedMarkets, m_joinedMarkets,
               plat::Bundle::text("There is no joined market"));
    addMarkets(30, plat::Bundle::text("Opened markets"), counts.createdMarkets, m_openedMarkets,
               plat::Bundle::text("There is no opened market"));
    ScreenLook::addBottomButtons(*this, {plat::Bundle::text("Favourites"), [this] { m_store.loadFavoriteAppList(); }},
                                 {plat::Bundle::text("Purchase list"), [this] { m_store.loadSaledAppList(); }});
}

void StoreMyRoomView::addGreeting()
{
    // Measured in the size the label below uses, so that the welcome starts right behind the name:
    // a name 60 wide puts it at 75.
    const double nameWidth = plat::textSize(m_member.name, plat::systemFont(16)).width();
    StoreLook::addLabel(*this, {15, m_dYPos, nameWidth, 30}, m_member.name, 16, {51, 143, 199});
    StoreLook::addLabel(*this, {nameWidth + 15, m_dYPos, qMax(0.0, bounds().width() - nameWidth - 40), 30},
                        "   " + plat::Bundle::text("Welcome."), 16, kCaption);
    addButton(plat::Bundle::text("Logout"), ScreenLook::Blue, [this] { m_store.logout(); });
    // Set, not added: the first row starts at 5 and is 30 high, which leaves a gap of 2.
    m_dYPos = 37;
}

void StoreMyRoomView::addBar(double height, const QString &title)
{
    ScreenLook::addBand(*this, m_dYPos, title, kCaption);
    m_dYPos += height;
}

void StoreMyRoomView::addLabel(double height, const QString &title, const QString &value, const QColor &valueColour)
{
    ScreenLook::addCaption(*this, {10, m_dYPos, 70, 30}, title, 14, kCaption);
    StoreLook::addLabel(*this, {80, m_dYPos, bounds().width() - 90, 30}, value, 14, valueColour);
    m_dYPos += height;
}

void StoreMyRoomView::addButton(const QString &title, ScreenLook::Fill fill, std::function<void()> onTap)
{
    ScreenLook::addButton(*this, {bounds().width() - 90, m_dYPos, 80, 30}, title, fill, std::move(onTap), 14);
}

void StoreMyRoomView::addMarkets(double height, const QString &title, int count, const QList<MemberMarket> &markets,
                                 const QString &noMarket)
{
    QStringList names;
    for (const MemberMarket &market : markets)
        names << market.name;
    if (names.isEmpty())
        names << noMarket;
    // It holds the store and a copy of the list rather than this view, because loadMarketAppList()
    // takes this view off the screen. The row of the "no market" text is 0, which is not below an
    // empty list's size, so tapping it loads nothing.
    const auto didSelectRow = [&store = m_store, markets](int row) {
        if (row < markets.size())
            store.loadMarketAppList(markets[row]);
    };
    addButton(plat::Bundle::text("In Detail"), ScreenLook::Grey,
              [=, this] { m_store.view()->add<StoreComboDialog>(QSizeF(250, 210), title, names, didSelectRow); });
    addLabel(height, title, QString::number(count));
}

void StoreMyRoomView::cashCharge(const QString &address)
{
    // When the store shows again after the payment, its didShow() builds a new room, and so the
    // balance is asked for anew.
    const auto page = std::make_shared<PaymentViewController>();
    page->setUrl(address);
    m_store.present(page, true);
}
