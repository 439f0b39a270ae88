#pragma once

#include <QString>
#include <QVariantMap>

// The few settings of the engine itself.
class EnginePreferenceManager
{
public:
    struct Market
    {
        QString address;
        QString customerCode;
    };

    static QVariantMap getDBSettingInfo(); // "APPID": the running app
    static Market getMarketSettingInfo();
    static Market getDefaultMarketSettingInfo();
};
