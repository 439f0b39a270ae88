/*
 * Sends what a member does with an app, such as a review or a report, to the market and tells the
 * outcome in a notice. Favourites, purchase checks, inquiries and reports start nothing while
 * their PageLoad is running, so a second tap does not send twice. showReply() makes the handler
 * that all but the purchase check use.
 */
#include "store/look/StoreFeedback.h"

#include "platform/io/Bundle.h"
#include "store/market/ReviewPages.h"

namespace {

// The handler keeps copies of both arguments, since it may run after the caller has returned. A
// yes calls accepted without testing it, so it must hold a function; addFavorite() passes one that
// does nothing.
MarketManager::Answer showReply(const QString &withoutReply, const StoreFeedback::Accepted &accepted)
{
    return [=](const MarketReply &reply) {
        StoreLook::showNotice(reply.message(withoutReply));
        if (reply.isYes())
            accepted();
    };
}

} // namespace

QList<QImage> StoreFeedback::scoreImages(const StoreLook::Stars &stars)
{
    // Nine half steps lead from 1.0 to 5.0. The pictures are in the order of score(), so the row
    // of a chosen picture can be given to score() as it is.
    static constexpr int count = 9;
    QList<QImage> images;
    for (int row = 0; row < count; ++row)
        images << StoreLook::getScoreImage(score(row), stars);
    return images;
}

QString StoreFeedback::score(int row)
{
    // There is always one decimal, with a point in any language: row 0 gives "1.0", row 5 gives
    // "3.5".
    return QString::number(row * 0.5 + 1, 'f', 1);
}

QStringList StoreFeedback::reportTypes()
{
    return {plat::Bundle::text("Bad product"), plat::Bundle::text("Hazardous content"),
            plat::Bundle::text("Copyright infringement"), plat::Bundle::text("Other reason")};
}

void StoreFeedback::addFavorite(PageLoad &load, const MarketManager &market, const MarketAppInfo &app)
{
    if (!load.isRunning())
        market.registerFavorite(load, app, showReply(MarketReply::noConnection(), [] {}));
}

void StoreFeedback::checkPurchase(PageLoad &load, const MarketManager &market, const MarketAppInfo &app,
                                  const std::function<void()> &isBought)
{
    if (load.isRunning())
        return;
    market.payCheck(load, app, [isBought](const MarketReply &purchase) {
        // A yes goes on without a notice. Otherwise a null text is taken to mean that no reply
        // came, while an empty but non-null text is still a reply and leads to "Not bought".
        if (purchase.isYes())
            isBought();
        else
            StoreLook::showNotice(purchase.text.isNull() ? MarketReply::noConnection()
                                                         : plat::Bundle::text("Not bought"));
    });
}

void StoreFeedback::sendReview(PageLoad &load, ReviewPages &reviews, const QString &score, const QString &review,
                               const Accepted &accepted)
{
    // Without a score nothing is sent, and accepted is not called, so the caller can leave the
    // member's text as it stands.
    if (score.isEmpty())
        StoreLook::showNotice(plat::Bundle::text("No score"));
    else
        reviews.send(load, score, review, showReply(MarketReply::noConnection(), accepted));
}

void StoreFeedback::sendInquiry(PageLoad &load, const MarketManager &market, const MarketAppInfo &app,
                                const QString &title, const QString &content, const Accepted &accepted)
{
    // Unlike favourites and reviews, inquiries and reports hand showReply() a text about the
    // unsent message, not the one about the connection.
    if (!load.isRunning())
        market.registerCounsel(load, app, title, content, showReply(plat::Bundle::text("Message not sent"), accepted));
}

void StoreFeedback::sendReport(PageLoad &load, const MarketManager &market, const MarketAppInfo &app,
                               const QString &type, const QString &content, const Accepted &accepted)
{
    if (!load.isRunning())
        market.registerReport(load, app, type, content, showReply(plat::Bundle::text("Message not sent"), accepted));
}
