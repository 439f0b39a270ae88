#include "store/look/StoreFeedback.h"

#include "platform/io/Bundle.h"
#include "store/market/MarketManager.h"
#include "store/market/ReviewPages.h"

namespace {

const QString g_notPurchased = "구매한 앱만 작성할 수 있습니다";
const QString g_noScore = "평점을 선택해야 합니다";
const QString g_messageNotSent = "서버에서 접속할 수 없습니다";

bool showReply(const MarketReply &reply, const QString &withoutReply)
{
    StoreLook::showNotice(reply.message(withoutReply));
    return reply.isYes();
}

} // namespace

QList<QImage> StoreFeedback::scoreImages(const StoreLook::Stars &stars)
{
    static constexpr int count = 9;
    QList<QImage> images;
    for (int row = 0; row < count; ++row)
        images << StoreLook::getScoreImage(score(row), stars);
    return images;
}

QString StoreFeedback::score(int row)
{
    return QString::number(row * 0.5 + 1, 'f', 1);
}

QStringList StoreFeedback::reportTypes()
{
    return {plat::Bundle::text("Bad product"), plat::Bundle::text("Hazardous content"),
            plat::Bundle::text("Copyright infringement"), plat::Bundle::text("Other reason")};
}

bool StoreFeedback::checkPurchase(const MarketManager &market, const MarketAppInfo &app)
{
    const MarketReply purchase = market.payCheck(app);
    if (!purchase.isYes())
        StoreLook::showNotice(purchase.text.isNull() ? MarketReply::noConnection() : g_notPurchased);
    return purchase.isYes();
}

bool StoreFeedback::sendReview(ReviewPages &reviews, const QString &score, const QString &review)
{
    if (score.isEmpty()) {
        StoreLook::showNotice(g_noScore);
        return false;
    }
    return showReply(reviews.send(score, review), MarketReply::noConnection());
}

bool StoreFeedback::sendInquiry(const MarketManager &market, const MarketAppInfo &app, const QString &title,
                                const QString &content)
{
    return showReply(market.registerCounsel(app, title, content), g_messageNotSent);
}

bool StoreFeedback::sendReport(const MarketManager &market, const MarketAppInfo &app, const QString &type,
                               const QString &content)
{
    return showReply(market.registerReport(app, type, content), g_messageNotSent);
}
