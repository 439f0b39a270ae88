#pragma once

#include "platform/core/Service.h"

#include <QDateTime>
#include <QVariantMap>

#include <functional>

namespace plat {

// Local and push notifications. What waits for its time is kept over the end of the app.
struct Notifications : Service
{
    struct Alarm
    {
        QString id, title, text;
        QDateTime at; // no time: at once
        QVariantMap data;
        bool sound = true;
    };
    std::function<void(const Alarm &, bool tapped)> onArrival; // false: it shows; true: the user opened it
    std::function<void(const QByteArray &token)> onToken;      // never where there is no push service
    virtual void ask() = 0;                                    // permission, then the push token
    virtual void set(const Alarm &alarm) = 0;                  // replaces the waiting one with that id
    virtual void cancel(const QString &id) = 0;
    virtual void forget(const QString &app) = 0; // all that this app has set
    virtual void setBadge(int number) = 0;
    static std::unique_ptr<Notifications> make();
};

} // namespace plat
