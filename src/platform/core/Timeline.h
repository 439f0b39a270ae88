#pragma once

#include <QElapsedTimer>
#include <QString>

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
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
    qint64 frameTime() const; // the time at which animated views are shown
    void beginFrames();       // there is a window: from now on views move once a frame, not with each event
    void stop();
    bool isStopped() const { return m_bStopped; } // moves by step() alone
    void restart();                               // at 0, with nothing due: for the next test
    void step(qint64 duration);
    void sleep(qint64 duration);

    void add(qint64 delay, Due due);
    void post(std::function<void()> call);
    void cancel(const Calls *owner, const QString *name = nullptr); // no name: all
    bool hasPosted() const;
    bool hasSingleCall() const;
    size_t callCount() const { return m_due.size() + m_held.size(); } // calls that wait, repeating ones too

    void dragBegins();
    void dragEnds();

    void follow();      // runs all that real time has made due
    void wake();        // when something else has become the next to be due
    void requestTurn(); // something was left to do outside of all events
    void turnBegins();
    void turnEnded();

private:
    using Place = std::pair<qint64, quint64>; // time, then the order of adding
    using SharedDue = std::shared_ptr<const Due>;

    Timeline();
    qint64 nextCall() const;
    void runUntil(qint64 end);
    void runFirst();
    void takePosted();

    QElapsedTimer m_real;
    std::unique_ptr<QTimer> m_pTimer; // in the app alone
    qint64 m_nNow = 0;                // all that was due up to here has run
    std::atomic<bool> m_bStopped = false;
    std::optional<qint64> m_frameTime;
    bool m_bHeldBack = false; // the timer fired inside an event
    quint64 m_nSerial = 0;
    std::map<Place, SharedDue> m_due;
    std::vector<SharedDue> m_held; // fell due during a drag
    int m_nDrags = 0;

    mutable std::mutex m_mutex; // for m_posted
    std::vector<std::function<void()>> m_posted;
};

} // namespace plat
