#pragma once

#include "engine/app/MarketAppInfo.h"

#include <QMap>

class VxDataTable;

struct MarketMember
{
    QString name, email, tel, point, cash;
};

// A market that members have opened for each other.
struct MemberMarket
{
    QString id, name, adminName, userCount, openApps, openDay, isPublic;
};

struct MarketCounts
{
    int joinedMarkets = 0;
    int createdMarkets = 0;
    int testApps = 0;
};

struct MarketReview
{
    QString userName, date, point, text, number, userId;
};

// Reads the tables that a market answers with. What is missing or damaged gives empty fields, or no rows.
class MarketRows
{
public:
    static VxDataTable makeJsonToDataTable(const QString &reply);
    static QList<QMap<QString, QString>> getAppInfoListByColumnName(const VxDataTable &table);

    // The apps with their status. The first of a member's test apps is never offered as an update.
    static QList<MarketAppInfo> apps(const QString &reply, bool areTestApps = false);
    static void readDetails(const QString &reply, MarketAppInfo &app); // without a row the record stays
    static QStringList screenShots(const QString &reply);
    static MarketMember member(const QString &reply);
    static QList<MemberMarket> getMarketListWithResult(const QString &reply);
    static QList<MarketReview> reviews(const QString &reply);

    static void makeAppStatus(QList<MarketAppInfo> &apps, bool areTestApps = false); // against what is installed
};
