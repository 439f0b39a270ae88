#pragma once

#include "platform/scroll/TableOwner.h"
#include "store/market/ReviewPages.h"
#include "store/screens/StoreScreen.h"

namespace plat {
class Button;
class TextBox;
} // namespace plat

// The reviews of one app, which come while scrolling, below a place where a buyer writes his own.
class StoreAppReviewViewController : public StoreScreen, private plat::TableOwner
{
public:
    StoreAppReviewViewController(std::shared_ptr<MarketManager> market, const MarketAppInfo &app);

    void loadView() override;

private:
    void addWritingArea(plat::Table &table);
    void doOpenScoreCombo();
    void clearEntries();
    void doSubmitReview();

    int rowCount(plat::Table &) override { return m_reviews.cursor() + 1; }
    double rowHeight(plat::Table &table, int row) override;
    plat::Cell *cell(plat::Table &table, int row) override;

    MarketAppInfo m_app;
    ReviewPages m_reviews;
    QString m_strScore;                   // as it is sent; "": none is chosen
    plat::Button *m_scoreCombo = nullptr; // belongs to the view, as the text box does
    plat::TextBox *m_reviewText = nullptr;
    PageLoad m_load; // what is sent
};
