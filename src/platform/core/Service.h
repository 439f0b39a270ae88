#pragma once

#include <QCoreApplication>

#include <memory>

namespace plat {

// One object for each service, made at the first use by S::make(): fed from the device folder when that has a file for it, else real.
template <class S> std::unique_ptr<S> &slot()
{
    static std::unique_ptr<S> s;
    return s;
}
template <class S> S &service()
{
    // Services use Qt's objects, so they go before the application.
    static const bool isCleared = (qAddPostRoutine([] { slot<S>().reset(); }), true);
    Q_UNUSED(isCleared);
    if (!slot<S>())
        slot<S>() = S::make();
    return *slot<S>();
}

struct Service
{
    virtual ~Service() = default;
};

enum class Access { NotAsked, Refused, WhileUsed, Always };

} // namespace plat
