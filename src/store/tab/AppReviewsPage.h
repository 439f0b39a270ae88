#pragma once

#include "platform/scroll/TableOwner.h"
#include "platform/view/View.h"
#include "store/market/ReviewPages.h"
#include "store/tab/DOZStoreForwardView.h"

// The page of an app's details with its score and reviews, and the entries for a review, an inquiry and a report.
class AppReviewsPage : public plat::View, private plat::TableOwner
{
public:
    // `isLogin` is asked before each entry.
    AppReviewsPage(QSizeF size, std::shared_ptr<MarketManager> market, const MarketAppInfo &app,
                   std::function<bool()> isLogin);

private:
    void addEntries(double bottom);
    void onActionForReviewMenuTap(DOZStoreForwardView::Type type);
    DOZStoreForwardView::Sender doForwardServer(DOZStoreForwardView::Type type);

    int rowCount(plat::Table &) override { return m_reviews.cursor(); }
    double rowHeight(plat::Table &table, int row) override;
    plat::Cell *cell(plat::Table &table, int row) override;

    std::shared_ptr<MarketManager> m_pMarket;
    MarketAppInfo m_app;
    std::function<bool()> m_isLogin;
    ReviewPages m_reviews;
};
