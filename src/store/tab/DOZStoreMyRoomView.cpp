/*
 * Fetches a member's data and markets, then builds his page row by row. The constructor starts
 * three loads on m_load, for m_joinMarketList, m_mineMarketList and m_member, and
 * makeContentView() follows through m_load.then(). m_nYPos marks how far down the page has been
 * built; the helpers move it on or place themselves by it. Logging out and the lists of apps are
 * left to m_tab, which has to outlive this page.
 */
#include "store/tab/DOZStoreMyRoomView.h"

#include "foundation/text/StringLib.h"
#include "foundation/values/LeadingNumber.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/market/PaymentViewController.h"
#include "store/tab/DOZMembershipStoreListView.h"
#include "store/tab/DOZStoreView.h"

namespace {

constexpr int kRowHeight = 34;

} // namespace

DOZStoreMyRoomView::DOZStoreMyRoomView(const QRectF &frame, std::shared_ptr<MarketManager> market, DOZStoreView &tab)
    : VeltraToolbarView(frame, true), m_marketManager(market), m_tab(tab)
{
    const QString id = market->ID(), order = MarketQuery::marketOrder();
    market->getMembershipStoreList(m_load, MarketQuery::joinedMarketCondition(id), order, m_joinMarketList);
    market->getMembershipStoreList(m_load, MarketQuery::openedMarketCondition(id), order, m_mineMarketList);
    market->getUserInfo(m_load, m_member);
    m_load.then([this] { makeContentView(); });
}

void DOZStoreMyRoomView::makeContentView()
{
    const MarketCounts counts = m_marketManager->getMarketCount();
    const double width = frame().width();
    StoreLook::addOutlinedButton(*this, {width - 95, 20, 80, 30}, plat::Bundle::text("Logout"), 12,
                                 [this] { m_tab.logout(); });
    // Without a name the greeting is left out altogether.
    const QString greeting =
        m_member.name.isEmpty() ? QString() : m_member.name + "   " + plat::Bundle::text("Welcome.");
    StoreLook::addLabel(*this, {15, 20, width - 110, 30}, greeting, 17, Qt::black);
    m_nYPos = 52;
    addLabel("Test Apps", QString::number(counts.testApps), "myroom_testapp");
    // Has to follow its addLabel() directly, since besideRow() finds the row through m_nYPos.
    addDetailButton([this] { m_tab.loadTestAppList(); });

    addBar("User Information");
    addLabel("Email", m_member.email, "myroom_email");
    addLabel("Phone", m_member.tel, "myroom_tel");
    addLabel("Point", StringLib::insertComma(m_member.point), "myroom_point");
    addLabel("Cash", QString::number(LeadingNumber(m_member.cash).toInt64()), "myroom_cash");
    StoreLook::addFilledButton(*this, besideRow(), plat::Bundle::text("Get Cash"), 12, StoreLook::blue, StoreLook::blue,
                               [this] { cashCharge(); });

    addBar("Membership Store");
    addLabel("Joined", QString::number(counts.joinedMarkets), "myroom_joinstore");
    addDetailButton([this] { showMarketList(m_joinMarketList, "Joined", "There is no joined market"); });
    addLabel("Opened", QString::number(counts.createdMarkets), "myroom_minestore");
    addDetailButton([this] { showMarketList(m_mineMarketList, "Opened", "There is no opened market"); });

    m_nYPos += 30;
    StoreLook::addOutlinedButton(*this, QRectF(width / 2 - 85, m_nYPos, 80, 40), plat::Bundle::text("Interested"), 13,
                                 [this] { m_tab.loadFavoriteAppList(); });
    StoreLook::addOutlinedButton(*this, QRectF(width / 2 + 5, m_nYPos, 80, 40), plat::Bundle::text("Purchases"), 13,
                                 [this] { m_tab.loadPurchasedAppList(); });
    m_nYPos += 70;
    // The height is known only now: from 52, the rows, bars and gaps add up to 538, which leaves
    // 30 below the last buttons.
    setContent(QSizeF(width, m_nYPos));
}

void DOZStoreMyRoomView::addLabel(const QString &key, const QString &value, const QString &iconImageName)
{
    StoreLook::addImage(*this, QRectF(25, m_nYPos + 7, 20, 20), plat::Bundle::image(iconImageName));
    StoreLook::addLabel(*this, QRectF(55, m_nYPos, 90, kRowHeight), plat::Bundle::text(key), 13, Qt::black);
    StoreLook::addLabel(*this, QRectF(145, m_nYPos, frame().width() - 145, kRowHeight), value, 13, StoreLook::darkGrey);
    m_nYPos += kRowHeight;
}

// A bar takes up 74 in all: 20 above, 34 for itself and 20 below. It reaches 1 beyond the page on
// both sides, so that only its upper and lower border lines show.
void DOZStoreMyRoomView::addBar(const QString &key)
{
    m_nYPos += 20;
    plat::Label *bar = StoreLook::addLabel(*this, QRectF(-1, m_nYPos, frame().width() + 2, kRowHeight),
                                           "    " + plat::Bundle::text(key), 15, Qt::black);
    bar->setBackground(StoreLook::bar);
    bar->setBorder(1, StoreLook::line);
    m_nYPos += kRowHeight + 20;
}

// Reaches back into the row that addLabel() has just passed: for a row from 52 to 86, the button
// lies from 54 to 84.
QRectF DOZStoreMyRoomView::besideRow() const
{
    return QRectF(frame().width() - 95, m_nYPos - 32, 80, 30);
}

void DOZStoreMyRoomView::addDetailButton(std::function<void()> onTap)
{
    StoreLook::addFilledButton(*this, besideRow(), plat::Bundle::text("In Detail"), 12, StoreLook::grey,
                               StoreLook::darkGrey, std::move(onTap));
}

void DOZStoreMyRoomView::cashCharge()
{
    auto page = std::make_shared<PaymentViewController>();
    page->setUrl(m_marketManager->getChargeCashUrl());
    // The payment page is presented by the top controller and may outlast this page, so the
    // callback holds the tab instead, and only weakly.
    page->setCalbackView([tab = QPointer(&m_tab)] {
        if (tab)
            tab->refreshMyRoom(); // the room shows the cash
    });
    plat::Controller::top()->present(page, true);
}

// Callers pass untranslated keys, as the translation happens here. The handler keeps its own copy
// of the markets, which it hands on together with the chosen row. The new list is laid over the
// whole tab, not into this page, and refreshAppList() loads it.
void DOZStoreMyRoomView::showMarketList(const QList<MemberMarket> &markets, const QString &titleKey,
                                        const QString &noMarketKey)
{
    DOZMembershipStoreListView::askForMarket(
        *this, markets, plat::Bundle::text(titleKey), plat::Bundle::text(noMarketKey), [this, markets](int row) {
            m_tab.add<DOZMembershipStoreListView>(m_tab.bounds(), m_marketManager, markets, row)->refreshAppList();
        });
}
