#pragma once

#include "platform/core/Calls.h"
#include "store/market/MarketManager.h"
#include "store/market/PageLoad.h"

#include <memory>

// The reviews of one app, which come from the market page by page.
class ReviewPages
{
public:
    ReviewPages(std::shared_ptr<MarketManager> market, const MarketAppInfo &app); // with its details

    void loadReviewData();       // the next page
    void reviewShown(int index); // the last one brings the next page; may be called while cells are made
    // After a yes the list begins anew.
    void send(PageLoad &load, const QString &score, const QString &review, const MarketManager::Answer &answer);

    const QList<MarketReview> &reviews() const { return m_reviews; }
    int cursor() const { return int(m_reviews.size()); }

    std::function<void()> onChange;

private:
    void loadFrom(int first); // the page that begins there; it replaces what stood from there on
    void take(int first);

    std::shared_ptr<MarketManager> m_pMarket;
    MarketAppInfo m_app;
    QList<MarketReview> m_reviews;
    std::optional<QList<MarketReview>> m_page; // the page that came last; nothing: it failed
    bool m_bFinished = false;
    PageLoad m_load;
    plat::Calls m_calls;
};
