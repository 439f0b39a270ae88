/*
 * Extends the store's list by a panel with the facts of one member market and a button to change
 * to another. The market's name is kept in m_content.title, and request() reads it from there, so
 * setMarketInfo() has to come before loadAppList(). The constructor sets the first market but
 * leaves the loading to its caller. The static askForMarket() works without such a list, for
 * callers that just need a choice.
 */
#include "store/tab/DOZMembershipStoreListView.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "store/look/DOZStoreComboPopupView.h"
#include "store/look/StoreLook.h"

DOZMembershipStoreListView::DOZMembershipStoreListView(const QRectF &frame, std::shared_ptr<MarketManager> market,
                                                       const QList<MemberMarket> &membershipStoreList, int shown)
    : DOZStoreListView(frame, PlainList, std::move(market), {.useConditionExOnly = true}),
      m_membershipStoreList(membershipStoreList)
{
    auto *marketButton = add<plat::Button>(QRectF(frame.width() - 50, 7, 30, 30));
    marketButton->setBack(plat::Bundle::image("ic_membership_list"));
    marketButton->onTap = [this](plat::Button &) { onActionForList(); };
    addPanel();
    // The panel reaches from 46 to 46 + 50 = 96, and the line follows right below it.
    m_nYPos = 96;
    addLine();

    m_appBookButtonView->setFrame({QPointF(0, 103), m_appBookButtonView->frame().size()});
    const QPointF sortPlace(frame.width() - 90, 106);
    addSortCombo(sortPlace);
    // The box fills the gap between the book button and the sort combo. In a frame 400 wide the
    // combo stands at 310, so the box ends at 303, and at 106 + 25 = 131 below.
    addSearchBox({QPointF(m_appBookButtonView->frame().right() + 3, 106), sortPlace + QPointF(-7, 25)});
    // Moves the top edge down by the height of the panel; the bottom edge stays.
    m_appTableView->setFrame(m_appTableView->frame().adjusted(0, 50, 0, 0));
    // Needs the labels that addPanel() made. An index outside the list gives an empty market, and
    // so blank facts.
    setMarketInfo(membershipStoreList.value(shown));
}

void DOZMembershipStoreListView::setBackButtonHidden(bool hidden)
{
    m_backButton->setHidden(hidden);
}

void DOZMembershipStoreListView::askForMarket(QObject &asker, const QList<MemberMarket> &markets, const QString &title,
                                              const QString &noMarket, std::function<void(int)> onChoice)
{
    // Here the notice is the whole answer: `onChoice` is not called.
    if (markets.isEmpty()) {
        StoreLook::showNotice(noMarket);
        return;
    }
    // The names keep the order of `markets`, so the chosen row is also the index of the market.
    QStringList names;
    for (const MemberMarket &market : markets)
        names << market.name;
    DOZStoreComboPopupView::ask(asker, {.title = title, .texts = names, .hasArrows = true}, std::move(onChoice));
}

void DOZMembershipStoreListView::askForMarket(QObject &asker, const QList<MemberMarket> &markets,
                                              std::function<void(int)> onChoice)
{
    askForMarket(asker, markets, plat::Bundle::text("Membership stores"),
                 plat::Bundle::text("There is no joined/opened market"), std::move(onChoice));
}

AppPages::Request DOZMembershipStoreListView::request() const
{
    // Keeps what the base list asks for and replaces just the source and the market, which is
    // named by its title.
    AppPages::Request request = DOZStoreListView::request();
    request.source = AppPages::Request::MemberMarket;
    request.market = m_content.title;
    return request;
}

void DOZMembershipStoreListView::addPanel()
{
    plat::View *panel = add(QRectF(0, 46, frame().width(), 50));
    panel->setBackground(StoreLook::bar);
    // Puts a caption 50 wide and the value right behind it. The value's label is returned empty,
    // for setMarketInfo() to fill.
    const auto addFact = [panel](double x, double y, double width, const QString &caption) {
        StoreLook::addLabel(*panel, {x, y, 50, 20}, caption, 14, StoreLook::grey);
        return StoreLook::addLabel(*panel, {x + 50, y, width, 20}, "", 14, StoreLook::darkGrey);
    };
    const double right = frame().width() - 120;
    m_marketAdminLabel = addFact(20, 5, 130, plat::Bundle::text("Owner"));
    m_marketUserLabel = addFact(right, 5, 60, plat::Bundle::text("Members"));
    m_marketOpenLabel = addFact(20, 25, 130, plat::Bundle::text("Opened on"));
    m_marketAppLabel = addFact(right, 25, 60, plat::Bundle::text("Apps"));
}

void DOZMembershipStoreListView::setMarketInfo(const MemberMarket &market)
{
    m_content.title = market.name;
    m_marketAdminLabel->setText(market.adminName);
    m_marketUserLabel->setText(market.userCount);
    m_marketOpenLabel->setText(market.openDay);
    m_marketAppLabel->setText(market.openApps);
}

void DOZMembershipStoreListView::onActionForList()
{
    // The list of markets is not changed after construction, so the row still fits when the choice
    // comes.
    askForMarket(*this, m_membershipStoreList, [this](int row) {
        setMarketInfo(m_membershipStoreList[row]);
        loadAppList();
    });
}
