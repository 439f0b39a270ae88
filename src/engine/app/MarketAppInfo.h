#pragma once

#include <QString>

// What the market says about a package that it delivers.
struct MarketAppInfo
{
    QString fileName;
    QString appId;
    QString appName;
    QString appPackage;
    QString version;
    QString createDate;
};
