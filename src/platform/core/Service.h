#pragma once

#include <QCoreApplication>

#include <memory>

namespace plat {

// One object for each service, made by S::make() at the first use: fed from a file of the device folder, or real.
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
