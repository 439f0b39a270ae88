#include "store/market/ReviewPages.h"

#include "platform/core/Handler.h"
#include "store/market/MarketManager.h"

ReviewPages::ReviewPages(std::shared_ptr<MarketManager> market, const MarketAppInfo &app)
    : m_pMarket(std::move(market)), m_app(app)
{}

void ReviewPages::loadReviewData()
{
    load(cursor());
}

void ReviewPages::reviewShown(int index)
{
    if (index == cursor() - 1 && !m_bFinished && !m_load)
        m_calls.after(0, [this] { loadReviewData(); });
}

MarketReply ReviewPages::send(const QString &score, const QString &review)
{
    const MarketReply reply = m_pMarket->registerReply(m_app, score, review);
    if (reply.isYes())
        load(0);
    return reply;
}

void ReviewPages::load(int first)
{
    m_calls.cancelAll();
    m_load.emplace(); // drops a page that is still under way
    m_pMarket->getAppReply(*m_load, m_app, first, m_page);
    m_load->then([this, first] { take(first); });
}

void ReviewPages::take(int first)
{
    m_load.reset();
    if (!m_page)
        return; // the last review asks again when it is next shown
    m_bFinished = m_page->isEmpty();
    if (m_bFinished)
        return;
    m_reviews = m_reviews.first(first) + *m_page;
    plat::notify(onChange);
}
