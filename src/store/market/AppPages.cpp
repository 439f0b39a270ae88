#include "store/market/AppPages.h"

#include "foundation/dialogs/BusyIndicator.h"
#include "platform/io/Bundle.h"
#include "store/market/MarketManager.h"

void AppPages::refresh(const Request &request)
{
    cancelRequest();
    m_request = request;
    m_apps.clear();
    m_bFinished = m_bFailed = false;
    load();
}

void AppPages::rowShown(int row)
{
    if (row == cursor() - 1 && !m_bFinished)
        m_calls.after(0, [this] { load(); });
}

void AppPages::cancelRequest()
{
    m_calls.cancelAll();
    if (!m_pWaiting.expired())
        m_pMarket->cancelRequest();
}

QString AppPages::emptyText() const
{
    if (!m_pMarket->isValidMarketUrl())
        return plat::Bundle::text("No market");
    return plat::Bundle::text(m_bFailed ? "Market not reached" : "No search result");
}

void AppPages::load()
{
    if (m_bFinished || !m_pWaiting.expired())
        return;
    auto waiting = std::make_shared<BusyIndicator>();
    m_pWaiting = waiting;
    auto answer = [this, waiting = std::move(waiting)](const std::optional<QList<MarketAppInfo>> &page) mutable {
        waiting.reset();
        take(page);
    };
    m_pMarket->setIsBookRequest(m_request.isBook);
    switch (m_request.source) {
    case Request::Products:
        m_pMarket->getAppList(m_request.condition, m_request.order, m_request.paid, cursor(), std::move(answer));
        break;
    case Request::MemberMarket:
        m_pMarket->getMemberMarketAppList(m_request.market, cursor(), m_request.condition, m_request.order,
                                          std::move(answer));
        break;
    case Request::TestApps:
        m_pMarket->getTestAppList(std::move(answer));
        break;
    }
}

void AppPages::take(const std::optional<QList<MarketAppInfo>> &page)
{
    m_bFailed = !page || !m_pMarket->isValidMarketUrl();
    if (!page && !m_apps.isEmpty())
        return; // the last row asks again when it is next shown
    m_bFinished = !page || page->isEmpty() || !hasPages();
    if (page && !page->isEmpty() && !m_apps.isEmpty() && page->first().appNumber == m_apps.first().appNumber)
        m_bFinished = true; // the market knows no further pages of this list, and has sent the first one again
    else if (page)
        m_apps += *page;
    if (const auto tell = onAnswer) // the call may delete this list
        tell();
}

// A request that carries no cursor would bring the same rows again and again.
bool AppPages::hasPages() const
{
    const bool sendsCursor = m_request.source == Request::MemberMarket ||
                             (m_request.source == Request::Products && !m_pMarket->isPremiumMarket());
    return m_request.useCursor && sendsCursor;
}
