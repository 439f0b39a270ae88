#pragma once

#include "store/look/StoreLook.h"

#include <QStringList>

class ReviewPages;

// What a member tells the market about an app, in both generations of screens. A refusal or the market's reply is shown
// as a notice; true means that it was accepted.
struct StoreFeedback
{
    static QList<QImage> scoreImages(const StoreLook::Stars &stars); // the choices, from 1 to 5 in half steps
    static QString score(int row);                                   // of one of them: "2.5"
    static QStringList reportTypes();                                // the market knows them by their row

    [[nodiscard]] static bool checkPurchase(const MarketManager &market, const MarketAppInfo &app); // before a review
    [[nodiscard]] static bool sendReview(ReviewPages &reviews, const QString &score, const QString &review);
    [[nodiscard]] static bool sendInquiry(const MarketManager &market, const MarketAppInfo &app, const QString &title,
                                          const QString &content);
    [[nodiscard]] static bool sendReport(const MarketManager &market, const MarketAppInfo &app, const QString &type,
                                         const QString &content);
};
