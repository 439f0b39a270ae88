/*
 * Shows an app's score, three entries for messages on the same line, and below them a table of
 * reviews. The table takes its row count, heights and cells from this class, which reads them from
 * m_reviews; a change there reloads the table. A tap on an entry passes the login check first and
 * then opens a form, and doForwardServer() gives that form the function that sends its input.
 */
#include "store/tab/AppReviewsPage.h"

#include "foundation/text/StringLib.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreFeedback.h"
#include "store/tab/ReviewTableViewCell.h"

AppReviewsPage::AppReviewsPage(QSizeF size, std::shared_ptr<MarketManager> market, const MarketAppInfo &app,
                               std::function<bool()> isLogin)
    : View({{0, 0}, size}),
      m_pMarket(std::move(market)),
      m_app(app),
      m_isLogin(std::move(isLogin)),
      m_reviews(m_pMarket, app)
{
    const QFont font = plat::systemFont(25, plat::Italic);
    const int height = int(plat::lineHeight(font)); // also without a score, since the entries stand on this line
    add<plat::Label>(QRectF(0, 0, size.width(), height), StringLib::handlePeriod(app.userScore, "1"))->setFont(font);
    addEntries(height);

    // The table starts 20 below the score line and takes the rest of the page.
    auto *table = add<plat::Table>(bounds().adjusted(0, height + 20, 0, 0));
    table->setBackground(Qt::transparent);
    table->lines = true;
    table->lineInset = 0;
    table->setOwner(this);
    table->setHidden(true);
    // Set before loading starts, so that no change is missed. The table stays hidden while there
    // are no rows to show.
    m_reviews.onChange = [this, table] {
        table->setHidden(m_reviews.cursor() == 0);
        table->reload();
    };
    m_reviews.loadReviewData();
}

// Adds the entries from the right edge to the left.
void AppReviewsPage::addEntries(double bottom)
{
    using Forward = DOZStoreForwardView;
    double right = bounds().width();
    for (const Forward::Type type : {Forward::Report, Forward::Inquiry, Forward::Review}) {
        const QString title = Forward::title(type);
        const QSizeF text = plat::textSize(title, plat::systemFont(12));
        // Report ends at the page's edge and needs no gap behind it, Review comes leftmost and
        // needs none before it. An Inquiry text 40 wide makes an entry of 10 + 40 + 10 = 60.
        const double before = type == Forward::Review ? 0 : 10, behind = type == Forward::Report ? 0 : 10;
        const double width = before + text.width() + behind, y = bottom - text.height() - 3;
        right -= width;
        // The entry is as high as the whole line, so a tap above the small text counts too.
        plat::View *entry = add(QRectF(right, 0, width, bottom));
        StoreLook::addLabel(*entry, {{before, y}, text}, title, 12, StoreLook::darkGrey);
        if (type != Forward::Report)
            entry->add(QRectF(width, y, 1, text.height()))->setBackground(StoreLook::line);
        entry->addGesture<plat::Tap>()->onChange = [this, type](plat::Gesture &) { onActionForReviewMenuTap(type); };
    }
}

void AppReviewsPage::onActionForReviewMenuTap(DOZStoreForwardView::Type type)
{
    // Without a login no form opens.
    if (m_isLogin())
        DOZStoreForwardView::ask(*this, type, doForwardServer(type));
}

DOZStoreForwardView::Sender AppReviewsPage::doForwardServer(DOZStoreForwardView::Type type)
{
    // The function keeps `this`, so it may run only while the page lives. The form gets the page
    // as its asker and checks that before it sends.
    return [this, type](PageLoad &load, const QString &subject, const QString &content,
                        const StoreFeedback::Accepted &accepted) {
        if (type == DOZStoreForwardView::Inquiry)
            StoreFeedback::sendInquiry(load, *m_pMarket, m_app, subject, content, accepted);
        else if (type == DOZStoreForwardView::Report)
            StoreFeedback::sendReport(load, *m_pMarket, m_app, subject, content, accepted);
        else
            StoreFeedback::checkPurchase(load, *m_pMarket, m_app, [=, this, &load] {
                // The review goes out from the callback of the purchase check, which may come
                // after this function has returned. So the texts are copied, while `load` stays a
                // reference to the form's own.
                StoreFeedback::sendReview(load, m_reviews, subject, content, accepted);
            });
    };
}

double AppReviewsPage::rowHeight(plat::Table &table, int row)
{
    // Uses the same width as cell(), so that the height fits the cell made for the row.
    return ReviewTableViewCell::height(m_reviews.reviews().value(row), table.frame().width());
}

plat::Cell *AppReviewsPage::cell(plat::Table &table, int row)
{
    m_reviews.reviewShown(row);
    return new ReviewTableViewCell(m_reviews.reviews().value(row), table.frame().width());
}
