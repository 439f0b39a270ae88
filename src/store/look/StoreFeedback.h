#pragma once

#include "store/look/StoreLook.h"

#include <QStringList>

class PageLoad;
class ReviewPages;

// What a member tells the market about an app, in both generations of screens. A refusal or the market's reply is shown
// as a notice. `accepted` follows a yes only, so that the member's text stays until then. While one is under way, a
// further tap sends nothing.
struct StoreFeedback
{
    using Accepted = std::function<void()>;

    static QList<QImage> scoreImages(const StoreLook::Stars &stars); // the choices, from 1 to 5 in half steps
    static QString score(int row);                                   // of one of the choices: "2.5"
    static QStringList reportTypes();                                // the market knows them by their row

    static void addFavorite(PageLoad &load, const MarketManager &market, const MarketAppInfo &app);
    // Asked before a review, which `isBought` goes on to send.
    static void checkPurchase(PageLoad &load, const MarketManager &market, const MarketAppInfo &app,
                              const std::function<void()> &isBought);
    static void sendReview(PageLoad &load, ReviewPages &reviews, const QString &score, const QString &review,
                           const Accepted &accepted);
    static void sendInquiry(PageLoad &load, const MarketManager &market, const MarketAppInfo &app, const QString &title,
                            const QString &content, const Accepted &accepted);
    static void sendReport(PageLoad &load, const MarketManager &market, const MarketAppInfo &app, const QString &type,
                           const QString &content, const Accepted &accepted);
};
