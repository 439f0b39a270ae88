#include "store/market/ReviewPages.h"

#include "foundation/dialogs/BusyIndicator.h"
#include "store/market/MarketManager.h"

ReviewPages::ReviewPages(std::shared_ptr<MarketManager> market, const MarketAppInfo &app)
    : m_pMarket(std::move(market)), m_app(app)
{}

void ReviewPages::loadReviewData()
{
    if (fetchPage() && onChange)
        onChange();
}

void ReviewPages::reviewShown(int index)
{
    if (index == cursor() - 1 && !m_bFinished)
        m_calls.after(0, [this] { loadReviewData(); });
}

MarketReply ReviewPages::send(const QString &score, const QString &review)
{
    const MarketReply reply = m_pMarket->registerReply(m_app, score, review);
    if (!reply.isYes())
        return reply;
    m_reviews.clear();
    fetchPage();
    if (onChange)
        onChange();
    return reply;
}

bool ReviewPages::fetchPage()
{
    m_calls.cancelAll();
    const BusyIndicator busy;
    const QList<MarketReview> page = m_pMarket->getAppReply(m_app, cursor());
    m_reviews += page;
    m_bFinished = page.isEmpty();
    return !m_bFinished;
}
