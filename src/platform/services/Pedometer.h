#pragma once

#include "platform/core/Service.h"

#include <QDateTime>

#include <functional>

namespace plat {

// Counts steps and tells what the user is doing.
struct Pedometer : Service
{
    struct Count
    {
        int steps = 0;
        double metres = 0;
    };
    virtual bool hasSteps() = 0;
    virtual void between(const QDateTime &from, const QDateTime &to,
                         std::function<void(const Count *)> done) = 0; // nullptr: nothing counts here
    // Each time when the count since `from` has grown.
    virtual void live(const QDateTime &from, std::function<void(const Count *)> heard) = 0;
    // "walking", "running", "stationary", "automotive": at first the present one.
    virtual void activity(std::function<void(const QString &kind)> heard) = 0;
    virtual void stop() = 0;
    static std::unique_ptr<Pedometer> make();
};

} // namespace plat
