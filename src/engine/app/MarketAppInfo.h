#pragma once

#include <QStringList>

// An app or book that the market offers. A list tells a part of it, the request for its details the rest.
struct MarketAppInfo
{
    enum Status { NotInstalled = 0, Installed = 1, OtherVersion = 2 };

    bool isTestApp() const { return appNumber.startsWith(u"TA"); }

    // What the installer reads
    QString fileName{};
    QString appId{};
    QString appName{};
    QString appPackage{};
    QString version{};
    QString createDate{}; // compared with that of an installed app without a version

    QString appNumber{}; // on the market
    int price = 0;       // won
    QString sellerId{};
    QString description{}; // one line
    QString fileUrl{};     // the package's path on the server
    QString iconUrl{};     // the name of a picture, like sampleUrl and arScreenShotUrl
    QString detailAppInfo{};
    QString category{}; // a code
    QString categoryStr{};
    QString part{}; // the job area
    QString sampleUrl{};
    QStringList arScreenShotUrl{};
    QString platform{};
    QString aviUrl{};
    QString downloadNum{};
    QString salesNum{};
    QString fileSize{};
    QString registerDay{}; // begins like "2014-03-09", as does lastUpdateDay
    QString userScore{};   // up to 5
    QString reviewRate{};  // how many have scored
    QString lastUpdateDay{};
    bool canUsePoint = false;
    QString userMP{}; // the main users
    QString efficacy{};
    QString function{};
    QString merit{};
    QString dvTool{};   // "Zorel": a package, "zip": several in one, "IPA": an app of the system
    QString marketID{}; // of the member market that offers the app
    Status status = NotInstalled;
};
