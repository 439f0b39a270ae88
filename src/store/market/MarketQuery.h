#pragma once

#include <QString>

struct MarketAppInfo;

// The address of one request to a market, and all else that the store writes for a market to read.
//
//     MarketQuery(marketUrl, "se").add("st", "PayCheck").add("ui", member).address()
class MarketQuery
{
public:
    MarketQuery(const QString &marketUrl, const QString &service);

    MarketQuery &add(const QString &name, const QString &value);
    MarketQuery &addIfGiven(const QString &name, const QString &value);
    MarketQuery &addEscaped(const QString &name, const QString &value); // the caller has escaped it
    MarketQuery &atStorage(bool isAtStorage = true);                    // the server of the test apps; comes last
    const QString &address() const { return m_strAddress; }

    static QString defaultMarketUrl(); // the public market, "": there is none
    static QString secondMarketUrl();
    static QString getMarketUrl(const QString &marketUrl); // what every query begins with
    static QString marketScramble(const QString &text);

    // Pages and pictures; "" without a market
    static QString getPurchasePagePath() { return QStringLiteral("qumarket"); }
    static QString purchasePage(const QString &marketUrl, const MarketAppInfo &app, const QString &memberId);
    static QString chargeCashPage(const QString &marketUrl, const QString &memberId);
    static QString picture(const QString &marketUrl, const QString &name);
    static QString banner(const QString &marketUrl);

    // Where the system gets apps that are no packages
    static QString downloadPage(const QString &marketUrl, const MarketAppInfo &app);
    static QString marketManifestLink(const QString &marketUrl, const MarketAppInfo &app);
    static QString manifestLink(const MarketAppInfo &app);

    // Pieces of SQL, which the server puts into its own statements
    static QString recommendedCondition() { return QStringLiteral("FAVOR_LIST=8"); }
    static QString firstRecommendedCondition() { return QStringLiteral("FAVOR_LIST=4"); } // of the first generation
    static QString nameCondition(const QString &keyword);
    static QString sellerCondition(const QString &sellerId);
    static QString productCondition(const MarketAppInfo &app); // the one of that name and seller
    static QString favoriteCondition(const QString &memberId);
    static QString purchasedCondition(const QString &memberId);
    static QString withGroup(const QString &condition, const QString &categoryCode);
    static QString order(int sortOption);
    static QString joinedMarketCondition(const QString &memberId);
    static QString openedMarketCondition(const QString &memberId);
    static QString marketOrder() { return QStringLiteral(" ORDER BY MARKET_NAME, OPENDAY ASC"); }

private:
    QString m_strAddress;
};
