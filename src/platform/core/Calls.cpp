/*
 * Registers later calls with the Timeline and listeners in a shared list, both under the address
 * of the Calls object, by which cancelAll() finds them again. m_bUsed spares an object that
 * registered nothing the search through both.
 */
#include "platform/core/Calls.h"

#include "platform/core/Timeline.h"

#include <algorithm>

namespace plat {

namespace {

struct Listener
{
    const Calls *owner;
    QString event;
    std::function<void(const QVariantMap &)> call;
};

// The listeners are shared, so that one may go while it is being told.
std::vector<std::shared_ptr<Listener>> &listeners()
{
    static auto *all = new std::vector<std::shared_ptr<Listener>>; // outlives the static objects that listen
    return *all;
}

} // namespace

void Calls::after(double seconds, std::function<void()> call, const QString &name)
{
    m_bUsed = true;
    Timeline::instance().add(Timeline::micros(seconds), {this, name, std::move(call)});
}

void Calls::every(double seconds, std::function<void()> call, const QString &name, bool duringDrags)
{
    m_bUsed = true;
    // At least one microsecond, since the Timeline takes an interval of 0 for a call that is due
    // once.
    const qint64 interval = std::max<qint64>(Timeline::micros(seconds), 1);
    Timeline::instance().add(interval, {this, name, std::move(call), interval, duringDrags});
}

void Calls::hear(const QString &event, std::function<void(const QVariantMap &)> call)
{
    m_bUsed = true;
    listeners().push_back(std::make_shared<Listener>(Listener{this, event, std::move(call)}));
}

void Calls::cancel(const QString &name)
{
    if (m_bUsed)
        Timeline::instance().cancel(this, &name);
}

void Calls::cancelAll()
{
    if (!m_bUsed)
        return;
    m_bUsed = false;
    Timeline::instance().cancel(this);
    std::erase_if(listeners(), [this](const auto &listener) { return listener->owner == this; });
}

void Calls::tell(const QString &event, const QVariantMap &data)
{
    // Walks through a copy, as listeners may come and go during the calls. One that is added
    // meanwhile misses this event; one that is removed is skipped, because it is looked up in the
    // real list first.
    const auto now = listeners();
    for (const auto &listener : now) {
        const auto &all = listeners();
        if (listener->event == event && std::find(all.begin(), all.end(), listener) != all.end())
            listener->call(data);
    }
}

} // namespace plat
