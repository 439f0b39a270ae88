#include "store/tab/DOZStoreView.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"
#include "store/look/StoreSearchBox.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/tab/DOZStoreAppBookView.h"
#include "store/tab/DOZStoreListView.h"
#include "store/tab/DOZStoreLoginView.h"
#include "store/tab/DOZStoreMyRoomView.h"

namespace {

constexpr int kMyRoomTag = DOZStoreListView::PlainList; // the room's lists have no filters

} // namespace

DOZStoreView::DOZStoreView(const QRectF &frame, std::shared_ptr<MarketManager> market)
    : VeltraToolbarView(frame), m_pMarket(std::move(market))
{
    m_backButton->setHidden(true);
    StoreLook::addImage(*this, {10, 10, 114, 30}, plat::Bundle::image("img_store_title"));
    m_searchView = add<StoreSearchBox>(QRectF(150, 7, int(frame.width() - 160), 30), [this] { onActionForSearch(); });
    addSwitchBar();
    addLine();
    m_stroreListView = add(bounds().adjusted(0, m_nYPos, 0, 0));
}

void DOZStoreView::refreshAppList()
{
    onAppBookButtonClick(*m_appButton);
}

void DOZStoreView::refreshMyRoom()
{
    onAppBookButtonClick(*static_cast<plat::Button *>(m_appButton->parentView()->tagged(kMyRoomTag)));
}

void DOZStoreView::loadFavoriteAppList()
{
    loadAppList({.title = plat::Bundle::text("Interested"),
                 .conditionEx = MarketQuery::favoriteCondition(m_pMarket->ID()),
                 .useConditionExOnly = true});
}

void DOZStoreView::loadPurchasedAppList()
{
    loadAppList(
        {.title = plat::Bundle::text("Purchases"), .conditionEx = MarketQuery::purchasedCondition(m_pMarket->ID())});
}

void DOZStoreView::loadTestAppList()
{
    loadAppList({.title = plat::Bundle::text("Test Apps"), .useCursor = false}); // the title marks a list of test apps
}

void DOZStoreView::logout()
{
    m_pMarket->logout();
    refreshAppList();
}

void DOZStoreView::onAppBookButtonClick(plat::Button &button)
{
    VeltraToolbarView::onAppBookButtonClick(button);
    while (!m_stroreListView->views().empty())
        m_stroreListView->views().back()->remove();
    m_pMarket->setStorageUrl(false);
    m_nListType = button.tag;
    m_searchView->setHidden(m_nListType == kMyRoomTag);
    m_login.cancel(); // a login may be under way for a room that has been left
    if (m_nListType != kMyRoomTag) {
        openFrontPage();
        return;
    }
    if (!m_pMarket->isValidMarketUrl()) {
        StoreLook::addLabel(*m_stroreListView, QRectF(0, 0, frame().width(), 120), plat::Bundle::text("No market"), 15,
                            StoreLook::grey, Qt::AlignHCenter);
        return;
    }
    m_pMarket->loginAutomatically(m_login);
    m_login.then([this] { enterMyRoom(); });
}

void DOZStoreView::addSwitchBar()
{
    static constexpr double width = 227;
    plat::View *bar = add(QRectF(0, m_nYPos - 2, frame().width(), 32));
    bar->setBackground(StoreLook::bar);
    m_nYPos += 30;

    plat::View *buttons = getAppBookButtonView();
    buttons->setFrame({frame().width() - width, 0, width, 30});
    bar->insert(buttons);
    m_appButton = static_cast<plat::Button *>(buttons->tagged(AppTag));

    auto *room = buttons->add<plat::Button>(QRectF(127, 0, 90, 30), "◼︎ " + plat::Bundle::text("My Room"));
    room->tag = kMyRoomTag;
    room->label().setFont(m_appButton->label().font());
    room->setTitleColour(Qt::gray);
    room->setTitleColour(StoreLook::blue, plat::Button::Selected);
    room->setTitleColour(StoreLook::blue, plat::Button::Highlighted);
    room->onTap = m_appButton->onTap;
}

void DOZStoreView::openFrontPage()
{
    m_pFrontPage =
        m_stroreListView->add<DOZStoreAppBookView>(m_stroreListView->bounds(), m_nListType, m_pMarket, *this);
    m_pFrontPage->onOpenList = [this](const StoreListContent &content) { loadAppList(content); };
    m_pFrontPage->loadAppList();
}

void DOZStoreView::enterMyRoom()
{
    if (m_pMarket->isLogin()) {
        openMyRoomView();
        return;
    }
    DOZStoreLoginView::ask(
        *this, m_pMarket, plat::Bundle::text("Please check your ID and password"), [this] { openMyRoomView(); },
        [this] { refreshAppList(); });
}

void DOZStoreView::openMyRoomView()
{
    m_stroreListView->add<DOZStoreMyRoomView>(m_stroreListView->bounds(), m_pMarket, *this);
}

void DOZStoreView::onActionForSearch()
{
    if (!m_searchView->text().isEmpty())
        loadAppList({});
}

void DOZStoreView::loadAppList(StoreListContent content)
{
    plat::TextBox::leaveAll(this);
    // Under a title the keyword would not show, and yet take the place of the list's own condition.
    if (content.title.isEmpty())
        content.searchKeyword = m_searchView->text();
    const DOZStoreListView *list = DOZStoreListView::open(*this, m_nListType, m_pMarket, content);
    // The market answers one list at a time, so a front page that was still waiting asks again when it is back.
    if (m_pFrontPage)
        connect(list, &QObject::destroyed, m_pFrontPage, &DOZStoreAppBookView::loadAppList);
}
