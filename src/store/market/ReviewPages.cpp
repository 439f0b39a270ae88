/*
 * Holds the reviews of one app that have come so far and fetches the next page when the last of
 * them is shown. loadFrom() drops any request under way and asks, and take() joins the page to the
 * list.
 */
#include "store/market/ReviewPages.h"

#include "platform/core/Handler.h"

ReviewPages::ReviewPages(std::shared_ptr<MarketManager> market, const MarketAppInfo &app)
    : m_pMarket(std::move(market)), m_app(app)
{}

void ReviewPages::loadReviewData()
{
    loadFrom(cursor());
}

void ReviewPages::reviewShown(int index)
{
    if (index == cursor() - 1 && !m_bFinished && !m_load.isRunning())
        m_calls.after(0, [this] { loadReviewData(); });
}

void ReviewPages::send(PageLoad &load, const QString &score, const QString &review, const MarketManager::Answer &answer)
{
    m_pMarket->registerReply(load, m_app, score, review, [this, answer](const MarketReply &reply) {
        if (reply.isYes())
            loadFrom(0);
        answer(reply);
    });
}

void ReviewPages::loadFrom(int first)
{
    m_calls.cancelAll();
    m_load.cancel(); // a page that is still under way
    m_pMarket->getAppReply(m_load, m_app, first, m_page);
    m_load.then([this, first] { take(first); });
}

void ReviewPages::take(int first)
{
    if (!m_page)
        return; // the last review asks again when it is next shown
    // An empty page marks the end and leaves the list as it is.
    m_bFinished = m_page->isEmpty();
    if (m_bFinished)
        return;
    // With 20 reviews, a page from 20 on is appended, while one from 0 replaces them all.
    m_reviews = m_reviews.first(first) + *m_page;
    plat::notify(onChange);
}
