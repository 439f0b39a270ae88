#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "support/TestCase.h"

#include <QTest>

#include <thread>

using plat::Calls;
using plat::Clock;

// One clock for all: what is due runs in order of time, and ends with the object that waits for it.
class tst_Clock : public QObject
{
    Q_OBJECT

private slots:
    void init() { Clock::stop(); }
    void dueCallsRunInOrderOfTime();
    void tenStepsOfATenthAreOneSecond();
    void aCallInsideACallWaitsForTheNextPass();
    void callsEndWithTheirObject();
    void aCallMayOwnWhatEndsOthers();
    void aNameEndsItsOwnCallsAlone();
    void repeatingCallsWaitForTheEndOfADrag();
    void callsFromOtherThreadsRunHere();
    void eventsReachThoseWhoStillListen();
};

void tst_Clock::dueCallsRunInOrderOfTime()
{
    Calls calls;
    QStringList run;
    calls.after(0.2, [&] { run << "second"; });
    calls.after(0.1, [&] { run << "first"; });
    calls.after(0.2, [&] { run << "third"; });
    calls.every(0.15, [&] { run << "tick"; });
    const double start = Clock::now();
    calls.after(0.25, [&] { QCOMPARE(qRound(1000 * (Clock::now() - start)), 250); });
    Clock::step(0.3);
    QCOMPARE(run, QStringList({"first", "tick", "second", "third", "tick"}));
}

void tst_Clock::tenStepsOfATenthAreOneSecond()
{
    Calls calls;
    int ticks = 0;
    calls.every(0.5, [&] { ++ticks; });
    for (int i = 0; i < 10; ++i)
        Clock::step(0.1);
    QCOMPARE(ticks, 2);
}

void tst_Clock::aCallInsideACallWaitsForTheNextPass()
{
    Calls calls;
    int depth = 0, deepest = 0, count = 0;
    std::function<void()> again = [&] {
        deepest = std::max(deepest, ++depth);
        ++count;
        calls.after(-1, again);
        --depth;
    };
    again();
    Clock::step(0.001);
    QCOMPARE(deepest, 1);
    QCOMPARE(count, 1001); // an endless chain takes a microsecond for each pass
}

void tst_Clock::callsEndWithTheirObject()
{
    int run = 0;
    auto calls = std::make_unique<Calls>();
    calls->after(0.1, [&] {
        ++run;
        calls.reset(); // from inside its own call
    });
    calls->after(0.2, [&] { ++run; });
    calls->every(0.1, [&] { ++run; });
    Clock::step(1);
    QCOMPARE(run, 1);
}

void tst_Clock::aCallMayOwnWhatEndsOthers()
{
    int run = 0;
    Calls calls;
    for (int i = 0; i < 20; ++i) {
        const auto owned = std::make_shared<Calls>();
        owned->after(0.1, [&] { ++run; });
        calls.after(0.1, [owned] {});
        owned->after(0.1, [&] { ++run; });
    }
    calls.cancelAll();
    Clock::step(1);
    QCOMPARE(run, 0);
}

void tst_Clock::aNameEndsItsOwnCallsAlone()
{
    Calls calls, others;
    QStringList run;
    calls.after(
        0.1, [&] { run << "frame"; }, "frame");
    calls.every(
        0.1, [&] { run << "frame"; }, "frame");
    calls.after(
        0.1, [&] { run << "end"; }, "end");
    others.after(
        0.1, [&] { run << "other"; }, "frame");
    calls.cancel("frame");
    Clock::step(1);
    QCOMPARE(run, QStringList({"end", "other"}));
}

void tst_Clock::repeatingCallsWaitForTheEndOfADrag()
{
    Calls calls;
    int script = 0, digits = 0;
    calls.every(
        1, [&] { ++script; }, {}, false);
    calls.every(1, [&] { ++digits; });
    {
        const Clock::Drag drag;
        Clock::step(3.5);
        QCOMPARE(script, 0);
        QCOMPARE(digits, 3);
    }
    Clock::step(0);
    QCOMPARE(script, 1);
    Clock::step(1);
    QCOMPARE(script, 2);
}

void tst_Clock::callsFromOtherThreadsRunHere()
{
    const auto here = std::this_thread::get_id();
    bool ran = false;
    auto work = std::make_unique<Clock::Work>();
    std::thread([&] { Clock::post([&] { ran = std::this_thread::get_id() == here; }); }).join();
    work.reset();
    QVERIFY(Clock::isBusy()); // the answer is there, but nobody has seen it
    Clock::step(0);
    QVERIFY(ran);
    QVERIFY(!Clock::isBusy());

    ran = false;
    Clock::post([&] { Clock::post([&] { ran = true; }); }); // the next one comes while the first one runs
    Clock::step(0);
    QVERIFY(Clock::isBusy());
    Clock::step(0);
    QVERIFY(ran);
    QVERIFY(!Clock::isBusy());
}

void tst_Clock::eventsReachThoseWhoStillListen()
{
    auto second = std::make_unique<Calls>();
    Calls first;
    QStringList heard;
    first.hear("opened", [&](const QVariantMap &data) {
        heard << data["by"].toString();
        second.reset();
    });
    second->hear("opened", [&](const QVariantMap &) { heard << "second"; });
    Calls::tell("closed", {});
    Calls::tell("opened", {{"by", "user"}});
    QCOMPARE(heard, QStringList({"user"}));
}

static const TestCase s_case = testCase<tst_Clock>();

#include "tst_Clock.moc"
