#include "platform/core/Timeline.h"

#include "platform/core/Turn.h"
#include "platform/view/Motions.h"

#include <QCoreApplication>
#include <QThread>
#include <QTimer>

#include <algorithm>
#include <cmath>

namespace plat {

Timeline &Timeline::instance()
{
    static auto *timeline = new Timeline; // outlives the static objects that wait for something
    return *timeline;
}

Timeline::Timeline()
{
    m_real.start();
}

qint64 Timeline::micros(double seconds)
{
    const double longest = 1e9; // 30 years
    return seconds > 0 ? std::llround(std::min(seconds, longest) * 1e6) : 0;
}

qint64 Timeline::now() const
{
    return m_bStopped ? m_nNow : std::max(m_nNow, m_real.nsecsElapsed() / 1000);
}

qint64 Timeline::frameTime() const
{
    return m_bStopped ? m_nNow : m_frameTime.value_or(now());
}

void Timeline::beginFrames()
{
    m_frameTime = now();
}

void Timeline::stop()
{
    m_nNow = now();
    m_bStopped = true;
    m_pTimer.reset();
}

void Timeline::restart()
{
    // A call may own the last share of an object that cancels calls as it goes: none is dropped inside these lists.
    const auto due = std::exchange(m_due, {});
    const auto held = std::exchange(m_held, {});
    std::vector<std::function<void()>> posted;
    const std::lock_guard lock(m_mutex);
    posted.swap(m_posted);
    m_nNow = 0;
    m_frameTime = m_frameTime ? std::optional<qint64>(0) : std::nullopt;
    m_real.restart();
}

void Timeline::step(qint64 duration)
{
    runUntil(now() + std::max<qint64>(duration, 1));
}

void Timeline::sleep(qint64 duration)
{
    if (m_bStopped)
        m_nNow += duration;
    else
        QThread::usleep(duration);
}

void Timeline::add(qint64 delay, Due due)
{
    const qint64 time = now() + std::max<qint64>(delay, 1);
    m_due.emplace(Place{time, ++m_nSerial}, std::make_shared<const Due>(std::move(due)));
    wake();
}

void Timeline::post(std::function<void()> call)
{
    {
        const std::lock_guard lock(m_mutex);
        m_posted.push_back(std::move(call));
    }
    if (!m_bStopped && QCoreApplication::instance())
        QMetaObject::invokeMethod(
            QCoreApplication::instance(), [this] { follow(); }, Qt::QueuedConnection);
}

void Timeline::cancel(const Calls *owner, const QString *name)
{
    const auto isMeant = [&](const SharedDue &due) { return due->owner == owner && (!name || due->name == *name); };
    std::vector<SharedDue> dropped; // dropped when the lists are in order again: see restart()
    const auto drop = [&](const SharedDue &due) {
        if (!isMeant(due))
            return false;
        dropped.push_back(due);
        return true;
    };
    std::erase_if(m_due, [&](const auto &entry) { return drop(entry.second); });
    std::erase_if(m_held, drop);
}

bool Timeline::hasPosted() const
{
    const std::lock_guard lock(m_mutex);
    // Calls that were posted during the last call of a step are due in the next one, without an owner.
    return !m_posted.empty() || std::ranges::any_of(m_due, [](const auto &entry) { return !entry.second->owner; });
}

bool Timeline::hasSingleCall() const
{
    return Motions::next() != Run::never ||
           std::any_of(m_due.begin(), m_due.end(), [](const auto &entry) { return !entry.second->interval; });
}

void Timeline::dragBegins()
{
    ++m_nDrags;
}

void Timeline::dragEnds()
{
    if (--m_nDrags > 0)
        return;
    for (const SharedDue &due : std::exchange(m_held, {}))
        m_due.emplace(Place{now() + 1, ++m_nSerial}, due);
    wake();
}

void Timeline::follow()
{
    m_bHeldBack = Turn::isUnderWay(); // an event that waits in a loop of its own holds back everything else
    if (m_bStopped || m_bHeldBack)
        return;
    runUntil(now());
    wake();
}

qint64 Timeline::nextCall() const
{
    return m_due.empty() ? Run::never : m_due.begin()->first.first;
}

void Timeline::runUntil(qint64 end)
{
    {
        const Turn turn; // takes up what was changed outside of all events
    }
    takePosted();
    while (std::min(nextCall(), Motions::next()) <= end) {
        const Turn turn;
        const bool isMotion = Motions::next() <= nextCall();
        m_nNow = std::max(m_nNow, isMotion ? Motions::next() : nextCall());
        if (isMotion)
            Motions::runNext();
        else
            runFirst();
        takePosted();
    }
    m_nNow = std::max(m_nNow, end);
}

void Timeline::runFirst()
{
    const auto entry = m_due.extract(m_due.begin());
    const SharedDue due = entry.mapped();
    if (m_nDrags && !due->duringDrags) {
        m_held.push_back(due);
        return;
    }
    if (due->interval) {
        // Intervals that passed while the app was blocked are left out.
        const qint64 missed = (now() - entry.key().first) / due->interval;
        m_due.emplace(Place{entry.key().first + (missed + 1) * due->interval, ++m_nSerial}, due);
    }
    due->call();
}

void Timeline::takePosted()
{
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(m_mutex);
        posted.swap(m_posted);
    }
    for (auto &call : posted)
        m_due.emplace(Place{m_nNow + 1, ++m_nSerial}, std::make_shared<const Due>(Due{.call = std::move(call)}));
}

void Timeline::wake()
{
    if (m_bStopped || !QCoreApplication::instance())
        return;
    if (!m_pTimer) {
        m_pTimer = std::make_unique<QTimer>();
        m_pTimer->setSingleShot(true);
        m_pTimer->setTimerType(Qt::PreciseTimer);
        m_pTimer->callOnTimeout([this] { follow(); });
    }
    const qint64 next = std::min(nextCall(), Motions::next());
    if (next == Run::never) {
        m_pTimer->stop();
        return;
    }
    const qint64 wait = (next - now() + 999) / 1000;
    m_pTimer->start(int(std::clamp<qint64>(wait, 0, 3600'000)));
}

void Timeline::requestTurn()
{
    if (!m_bStopped) // step() begins with a turn
        add(0, {.call = [] {}});
}

void Timeline::turnBegins()
{
    const qint64 least = 8000; // half a frame: each tick of the window makes a new one, however late the last one was
    if (m_frameTime && now() - *m_frameTime > least)
        m_frameTime = now();
}

void Timeline::turnEnded()
{
    if (std::exchange(m_bHeldBack, false))
        requestTurn(); // for what was posted meanwhile, too
}

} // namespace plat
