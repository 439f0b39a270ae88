#include "store/market/ReviewPages.h"

#include "platform/core/Handler.h"
#include "store/market/MarketManager.h"

ReviewPages::ReviewPages(std::shared_ptr<MarketManager> market, const MarketAppInfo &app)
    : m_pMarket(std::move(market)), m_app(app)
{}

void ReviewPages::loadReviewData()
{
    m_calls.cancelAll();
    m_load.emplace(); // drops a page that is still under way
    m_pMarket->getAppReply(*m_load, m_app, cursor(), m_page);
    m_load->then([this] { take(); });
}

void ReviewPages::reviewShown(int index)
{
    if (index == cursor() - 1 && !m_bFinished && !m_load)
        m_calls.after(0, [this] { loadReviewData(); });
}

MarketReply ReviewPages::send(const QString &score, const QString &review)
{
    const MarketReply reply = m_pMarket->registerReply(m_app, score, review);
    if (!reply.isYes())
        return reply;
    m_reviews.clear();
    plat::notify(onChange);
    loadReviewData();
    return reply;
}

void ReviewPages::take()
{
    m_load.reset();
    if (!m_page)
        return; // the last review asks again when it is next shown
    m_reviews += *m_page;
    m_bFinished = m_page->isEmpty();
    if (!m_bFinished)
        plat::notify(onChange);
}
