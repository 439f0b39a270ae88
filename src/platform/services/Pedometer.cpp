#include "platform/services/Pedometer.h"

#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/services/MotionTrack.h"

namespace plat {

namespace {

double secondsAt(const QDateTime &time)
{
    return Clock::now() + Device::now().msecsTo(time) / 1000.;
}

// Computers count no steps, so this one follows the track of the device folder or has nothing to tell.
class RecordedPedometer : public Pedometer
{
public:
    bool hasSteps() override { return !m_track.rows().empty(); }
    void between(const QDateTime &from, const QDateTime &to, std::function<void(const Count *)> done) override
    {
        const Count count = counted(secondsAt(from), secondsAt(to));
        m_calls.after(0, [done, count, isKnown = hasSteps()] { done(isKnown ? &count : nullptr); });
    }
    void live(const QDateTime &from, std::function<void(const Count *)> heard) override;
    void activity(std::function<void(const QString &kind)> heard) override;
    void stop() override { m_live.cancelAll(); }

private:
    Count counted(double from, double to) const
    {
        const MotionTrack::Row first = m_track.at(from), last = m_track.at(to);
        return {last.steps - first.steps, last.metres - first.metres};
    }

    MotionTrack m_track;
    Calls m_calls, m_live;
};

void RecordedPedometer::live(const QDateTime &from, std::function<void(const Count *)> heard)
{
    const double begin = secondsAt(from), now = Clock::now();
    int before = m_track.at(now).steps;
    for (const MotionTrack::Row &row : m_track.rows()) {
        if (row.seconds <= now || row.steps <= before)
            continue;
        before = row.steps;
        const Count count = counted(begin, row.seconds);
        m_live.after(row.seconds - now, [heard, count] { heard(&count); });
    }
}

void RecordedPedometer::activity(std::function<void(const QString &kind)> heard)
{
    const double now = Clock::now();
    QString before;
    const auto tell = [&](double delay, const QString &kind) {
        if (!kind.isEmpty() && kind != before)
            m_live.after(delay, [heard, kind] { heard(kind); });
        before = kind;
    };
    tell(0, m_track.at(now).activity);
    for (const MotionTrack::Row &row : m_track.rows())
        if (row.seconds > now)
            tell(row.seconds - now, row.activity);
}

} // namespace

std::unique_ptr<Pedometer> Pedometer::make()
{
    return std::make_unique<RecordedPedometer>();
}

} // namespace plat
