/*
 * Shows the details of one app. The top buttons are there at once; the header, the tabs and the
 * first page follow when m_load is through with the login and the app's record. A page is made
 * when its tab is first shown, then kept in m_subContentView under the tab's number and hidden
 * while another one shows. showSubContentView() also fits the scrolled height to the page, so it
 * runs again when a page grows. Actions that need a member go through isLogin().
 */
#include "store/tab/DOZStoreAppDetailView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreFeedback.h"
#include "store/market/MarketManager.h"
#include "store/tab/AppFactsPage.h"
#include "store/tab/AppReviewsPage.h"
#include "store/tab/AppStateButton.h"
#include "store/tab/DOZStoreLoginView.h"
#include "store/tab/RelatedAppsPage.h"

namespace {

constexpr double kIconBottom = 120;
// The tab bar ends at 120 + 65 = 185, which leaves 20 free above the pages at 205.
constexpr double kPagesTop = kIconBottom + 85;

} // namespace

DOZStoreAppDetailView::DOZStoreAppDetailView(const QRectF &frame, std::shared_ptr<MarketManager> market,
                                             const MarketAppInfo &app, const QImage &iconImage, bool isTestApp)
    : VeltraToolbarView(frame), m_pMarket(std::move(market)), m_appInfo(app)
{
    addTopButtons();
    m_contentView = add<plat::ScrollView>(bounds().adjusted(0, m_nYPos, 0, 0));
    m_pMarket->loginAutomatically(m_load);
    m_pMarket->getAppDetailInfo(m_load, m_appInfo);
    // The content is built from m_appInfo, so it waits for the requests before it. The icon is
    // captured as a copy, since the caller's image may be gone by then.
    m_load.then([=, this] { makeContentView(iconImage, isTestApp); });
}

void DOZStoreAppDetailView::makeContentView(const QImage &iconImage, bool isTestApp)
{
    addHeader(iconImage);
    addTabBar(isTestApp ? QStringList{"Details"} : QStringList{"Details", "Review", "Related"});
    // Begins without a height; showSubContentView() gives it that of the page.
    m_subContentView = m_contentView->add(QRectF(20, kPagesTop, bounds().width() - 40, 0));
    showSubContentView(Details);
}

void DOZStoreAppDetailView::addTopButtons()
{
    double x = bounds().width();
    const auto addButton = [&](const QString &picture) {
        // Places run from right to left: at a width of 320 the buttons stand at 275, 230 and 185.
        x -= 45;
        auto *button = add<plat::Button>(QRectF(x, 10, 25, 25));
        button->setBack(plat::Bundle::image(picture));
        return button;
    };
    addButton("ic_store_search_blue"); // this one and the next are only shown
    addButton("ic_store_sharing");
    addButton("ic_store_favorite")->onTap = [this](plat::Button &) { doFavorite(); };
}

void DOZStoreAppDetailView::addHeader(const QImage &iconImage)
{
    plat::View &body = *m_contentView;
    plat::ImageView *icon = StoreLook::addImage(body, {20, 20, 100, 100}, iconImage);
    if (iconImage.isNull())
        StoreLook::loadIcon(*icon, *m_pMarket, m_appInfo);
    const double width = bounds().width();
    StoreLook::addLabel(body, {130, 20, width - 150, 20}, m_appInfo.appName, 17, StoreLook::darkGrey);
    StoreLook::addLabel(body, {130, 40, width - 150, 20}, m_appInfo.sellerId, 14, StoreLook::darkGrey);
    StoreLook::addLabel(body, {130, 60, width - 150, 20}, m_appInfo.categoryStr, 14, StoreLook::grey);
    StoreLook::addImage(body, {130, kIconBottom - 12, 60, 12}, StoreLook::getScoreImage(m_appInfo.userScore));
    if (!m_appInfo.reviewRate.isEmpty()) // else the market has not answered
        StoreLook::addLabel(body, {190, kIconBottom - 12, 40, 12}, '(' + m_appInfo.reviewRate + ')', 10,
                            StoreLook::grey);
    // The point is the middle of the button's right edge, level with the middle of the score
    // image, which reaches from 108 to 120. The button keeps a reference to m_appInfo, which
    // belongs to this view.
    body.add<AppStateButton>(QPointF(width - 10, kIconBottom - 6), m_pMarket, m_appInfo, [this] { isLogin(); });
    addLine(body, kIconBottom + 20, 1);
}

void DOZStoreAppDetailView::addTabBar(const QStringList &titleKeys)
{
    const double width = bounds().width() / double(titleKeys.size());
    for (int i = 0; i < titleKeys.size(); ++i) {
        plat::View *tab = m_contentView->add(QRectF(width * i, kIconBottom + 21, width, 44));
        // Titles become tabs by their position, so they must keep the order of the Tab enum: the
        // second one, Review, is 11 + 1 = 12.
        m_tabLabels[Details + i] = StoreLook::addBoldLabel(*tab, tab->bounds(), plat::Bundle::text(titleKeys[i]), 12,
                                                           StoreLook::darkGrey, Qt::AlignHCenter);
        tab->add(QRectF(width, 10, 1, 24))->setBackground(StoreLook::line);
        tab->addGesture<plat::Tap>()->onChange = [this, i](plat::Gesture &) { showSubContentView(Details + i); };
    }
    addLine(*m_contentView, kIconBottom + 65, 1);
}

void DOZStoreAppDetailView::showSubContentView(int tab)
{
    m_nTab = tab;
    // The first tap on Review finds nothing under 12 and makes the page; later taps find that same
    // page, with what it has loaded.
    plat::View *page = m_subContentView->tagged(tab);
    if (!page) {
        page = makePage(tab);
        page->tag = tab;
    }
    // The scroll view must end where the page ends: a page 600 high gives 205 + 600 = 805. A page
    // that has no height yet gives 205.
    QRectF frame = m_subContentView->frame();
    frame.setHeight(page->frame().height());
    m_subContentView->setFrame(frame);
    m_contentView->setContent({bounds().width(), frame.bottom()});
    for (const auto [labelsTab, label] : m_tabLabels.asKeyValueRange())
        label->setColour(labelsTab == tab ? StoreLook::blue : StoreLook::darkGrey);
    for (plat::View *other : m_subContentView->views())
        other->setHidden(other != page);
}

plat::View *DOZStoreAppDetailView::makePage(int tab)
{
    const int width = int(m_subContentView->frame().width());
    if (tab == Details) {
        // The strip of screenshots gets the full width of the view, 40 more than the page itself.
        auto *page = m_subContentView->add<AppFactsPage>(width, int(bounds().width()), *m_pMarket, m_appInfo);
        // A page can also grow while it is hidden. Showing m_nTab again, and not this page's own
        // tab, keeps the member where he is.
        page->onGrown = [this] { showSubContentView(m_nTab); };
        return page;
    }
    if (tab == Review) {
        static constexpr double leastHeight = 200; // on a screen that lies on its side
        // The reviews scroll in a table of their own, so this page just fills the room below the
        // tabs: a scroll view 600 high leaves 395, while one of 350 would leave 145 and gets 200.
        const QSizeF size(width, qMax(leastHeight, m_contentView->frame().height() - kPagesTop));
        return m_subContentView->add<AppReviewsPage>(size, m_pMarket, m_appInfo, [this] { return isLogin(); });
    }
    auto *page = m_subContentView->add<RelatedAppsPage>(width, m_pMarket, m_appInfo.sellerId, *this);
    page->onGrown = [this] { showSubContentView(m_nTab); };
    return page;
}

bool DOZStoreAppDetailView::isLogin()
{
    if (m_pMarket->isLogin())
        return true;
    DOZStoreLoginView::ask(*this, m_pMarket, StoreLook::wrongLogin(), {});
    return false;
}

void DOZStoreAppDetailView::doFavorite()
{
    // Uses a load of its own, apart from the one that builds the page.
    if (isLogin())
        StoreFeedback::addFavorite(m_favorite, *m_pMarket, m_appInfo);
}
