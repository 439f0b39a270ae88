#pragma once

#include "platform/core/Service.h"

#include <QDateTime>
#include <QList>
#include <QString>

#include <functional>

namespace plat {

// Where the device is.
struct Location : Service
{
    struct Fix
    {
        double latitude = 0, longitude = 0, accuracy = 0, speed = 0; // degrees, metres, metres a second
        double altitude = 0;
        QDateTime time;
    };
    struct Address
    {
        QString area, city, quarter, street, code, country;
    };
    std::function<void(Access)> onAccess;
    std::function<void(const QList<Fix> &)> onFix;
    std::function<void(const QString &)> onError; // also when the user refuses, or when nothing here knows the place
    std::function<void(const QString &name, bool inside)> onRegion; // a watched region was entered or left
    virtual Access access() = 0;
    virtual void ask(bool always) = 0;                        // onAccess answers, unless that was decided before
    virtual void start(double accuracy, double distance) = 0; // metres; 0: all. It waits until the user allows it
    virtual void stop() = 0;
    virtual void watch(const QString &name, const Fix &centre, double radius) = 0; // radius 0: no longer
    static double metres(const Fix &from, const Fix &to);
    virtual void addressOf(const Fix &fix, std::function<void(const Address *)> done) = 0; // nullptr: not known
    static std::unique_ptr<Location> make();
};

} // namespace plat
