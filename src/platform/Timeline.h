#pragma once

#include <QElapsedTimer>
#include <QString>

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

class QTimer;

namespace plat {

class Calls;

// What stands behind Clock and Calls: the time in whole microseconds and all that is due, in order.
class Timeline
{
public:
    struct Due
    {
        const Calls *owner = nullptr;
        QString name;
        std::function<void()> call;
        qint64 interval = 0; // 0: once
        bool duringDrags = true;
    };

    static Timeline &instance();
    static qint64 micros(double seconds);

    qint64 now() const;
    void stop();
    void restart(); // at 0, with nothing due: for the next test
    void step(qint64 duration);
    void sleep(qint64 duration);

    void add(qint64 delay, Due due);
    void post(std::function<void()> call);
    void cancel(const Calls *owner, const QString *name = nullptr); // no name: all
    bool hasPosted() const;
    bool hasSingleCall() const;

    void dragBegins();
    void dragEnds();

private:
    friend class Turn;
    using Place = std::pair<qint64, quint64>; // time, then the order of adding
    using SharedDue = std::shared_ptr<const Due>;

    Timeline();
    void follow(); // real time has gone on
    void runUntil(qint64 end);
    void runFirst();
    void takePosted();
    void wake(); // sets the timer for what is due first

    QElapsedTimer m_real;
    std::unique_ptr<QTimer> m_pTimer; // in the app alone
    qint64 m_nNow = 0;                // all that was due up to here has run
    std::atomic<bool> m_bStopped = false;
    bool m_bHeldBack = false; // the timer fired inside an event
    quint64 m_nSerial = 0;
    std::map<Place, SharedDue> m_due;
    std::vector<SharedDue> m_held; // fell due during a drag
    int m_nDrags = 0;
    int m_nTurns = 0;
    std::vector<std::shared_ptr<void>> m_bin;

    mutable std::mutex m_mutex; // for m_posted
    std::vector<std::function<void()>> m_posted;
};

// One event or later call. No other begins before it has ended; then what it threw away is deleted.
class Turn
{
public:
    Turn();
    ~Turn();
    Q_DISABLE_COPY(Turn)
    static void discard(std::shared_ptr<void> object); // deleted after the present event
};

} // namespace plat
