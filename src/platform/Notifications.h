#pragma once

#include "platform/Service.h"

#include <QDateTime>
#include <QVariantMap>

#include <functional>

namespace plat {

// Local and push notifications.
struct Notifications : Service
{
    struct Alarm
    {
        QString id, title, text;
        QDateTime at;
        QVariantMap data;
        bool sound = true;
    }; // no time: at once
    std::function<void(const Alarm &, bool tapped)> onArrival;
    std::function<void(const QByteArray &token)> onToken;
    virtual void ask() = 0; // permission, then the push token
    virtual void set(const Alarm &alarm) = 0;
    virtual void cancel(const QString &id) = 0;
    virtual void setBadge(int number) = 0;
    static std::unique_ptr<Notifications> make();
};

} // namespace plat
