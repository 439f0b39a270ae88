/*
 * An abstract service for steps and kinds of movement. between() asks about a span of time, live()
 * and activity() take functions that hear the news, and stop() takes no argument to tell these
 * apart.
 */
#pragma once

#include "platform/Service.h"

#include <QByteArray>
#include <QDateTime>
#include <QStringList>

#include <functional>

namespace plat {

struct Pedometer : Service
{
    // Zero steps are an answer too; a refusal comes as nullptr instead.
    struct Count
    {
        int steps = 0;
        double metres = 0;
    };
    virtual bool hasSteps() = 0;
    virtual void between(const QDateTime &from, const QDateTime &to,
                         std::function<void(const Count *)> done) = 0; // nullptr: refused
    virtual void live(const QDateTime &from, std::function<void(const Count *)> heard) = 0;
    virtual void
    activity(std::function<void(const QString &kind)> heard) = 0; // "walking", "running", "stationary", "automotive"
    virtual void stop() = 0;
};

} // namespace plat
