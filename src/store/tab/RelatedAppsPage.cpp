#include "store/tab/RelatedAppsPage.h"

#include "platform/controls/Button.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/market/StoreSortOption.h"
#include "store/tab/DOZStoreHorizontalListView.h"
#include "store/tab/DOZStoreListView.h"

RelatedAppsPage::RelatedAppsPage(int width, std::shared_ptr<MarketManager> market, const QString &sellerId,
                                 plat::View &host)
    : View(QRectF(0, 0, width, 0)),
      m_pMarket(std::move(market)),
      m_host(host),
      m_bBooks(m_pMarket->isBookRequest()),
      m_wholeList{.title = sellerId + ' ' + plat::Bundle::text("'s contents"),
                  .conditionEx = MarketQuery::sellerCondition(sellerId)},
      m_sellerAppList(m_pMarket),
      m_details(host, m_pMarket)
{
    m_sellerAppList.onAnswer = [this] { displayReleateContentData(); };
    m_sellerAppList.refresh({.condition = m_wholeList.conditionEx,
                             .order = MarketQuery::order(StoreSortOption::Popular),
                             .isBook = m_bBooks});
}

void RelatedAppsPage::displayReleateContentData()
{
    if (m_sellerAppList.apps().isEmpty())
        return;
    const double width = bounds().width();
    StoreLook::addBoldLabel(*this, {0, 0, width - 50, 30}, m_wholeList.title, 13, StoreLook::darkGrey);
    StoreLook::addMoreButton(*this, {width - 80, 0, 80, 30}, [this] {
        DOZStoreListView::open(m_host, m_bBooks ? VeltraToolbarView::BookTag : VeltraToolbarView::AppTag, m_pMarket,
                               m_wholeList);
    })->setAlign(Qt::AlignRight | Qt::AlignVCenter);

    auto *strip = add<DOZStoreHorizontalListView>(QRectF(0, 30, width, DOZStoreHorizontalListView::Height));
    strip->selectedApp = [this](const MarketAppInfo &app, const QImage &icon) { m_details.open(app, icon); };
    strip->makeList(m_sellerAppList.apps(), *m_pMarket);
    const double bottom = strip->frame().bottom();
    add(QRectF(-20, bottom, m_host.bounds().width(), 1))->setBackground(StoreLook::line);
    setFrame({0, 0, width, bottom + 10});
    plat::notify(onGrown);
}
