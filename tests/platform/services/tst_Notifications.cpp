/*
 * Checks when alarms and push messages reach onArrival, and that waiting alarms outlive the
 * service object. hear() gives the present service a handler that writes each arrival to m_heard
 * as a line; the tests then move the bench's clock and compare the lines. Push messages and the
 * token come from push.json in the device folder.
 */
#include "platform/io/Net.h"
#include "platform/services/Notifications.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>

using plat::Notifications;

// Alarms at their time, kept over the end of the app, and push messages.
class tst_Notifications : public QObject
{
    Q_OBJECT

private slots:
    void alarmsComeAtTheirTime();
    void alarmsComeAfterSleep();
    void waitingAlarmsOutlastTheApp();
    void pushMessages();

private:
    void hear();
    QStringList m_heard;
};

// The handler sits in the service object, so hear() has to be called again after the slot is
// reset. It also empties m_heard.
void tst_Notifications::hear()
{
    m_heard.clear();
    plat::service<Notifications>().onArrival = [this](const Notifications::Alarm &alarm, bool tapped) {
        m_heard << (tapped ? "opened " : "shown ") + alarm.id + ' ' + alarm.text;
    };
}

void tst_Notifications::alarmsComeAtTheirTime()
{
    plat::Bench bench;
    hear();
    auto &notes = plat::service<Notifications>();
    const QDateTime now = plat::Device::now();
    notes.set({.id = "a", .title = "Meeting", .text = "first"});
    QVERIFY(m_heard.isEmpty()); // never inside the call
    bench.step();
    QCOMPARE(m_heard, QStringList{"shown a first"});

    notes.set({.id = "b", .text = "too early", .at = now.addSecs(60)});
    // The same id replaces the waiting alarm: nothing comes at 60 s, and the new text comes at 120
    // s.
    notes.set({.id = "b", .title = "Kim Min-su 회의", .text = "moved", .at = now.addSecs(120)});
    notes.set({.id = "c", .text = "cancelled", .at = now.addSecs(90)});
    notes.cancel("c");
    {
        const plat::Net::AppScope app("game");
        // Set inside the app scope, so it belongs to "game", and forget() takes it away before its
        // 90 s are over.
        notes.set({.id = "d", .text = "of an app that was removed", .at = now.addSecs(90)});
    }
    notes.forget("game");
    bench.step(119);
    QCOMPARE(m_heard.size(), 1);
    bench.step(2);
    QCOMPARE(m_heard.mid(1), QStringList{"shown b moved"});

    plat::View *banner = bench.screen().views().back();
    // A tap on the banner reports the same alarm a second time, now as opened, and the banner
    // goes.
    bench.tap(banner);
    QCOMPARE(m_heard.mid(2), QStringList{"opened b moved"});
    bench.step(1);
    QVERIFY(bench.screen().views().empty());
}

// The date goes on while the computer sleeps, the program's clock does not.
void tst_Notifications::alarmsComeAfterSleep()
{
    plat::Bench bench;
    hear();
    plat::service<Notifications>().set({.id = "a", .text = "an hour", .at = plat::Device::now().addSecs(3600)});
    plat::Device &device = plat::Device::current();
    // The date alone jumps two hours. The clock moves 61 s, far short of the 3600 that the alarm
    // would need by the clock.
    device.today = device.today->addSecs(7200);
    bench.step(61);
    QCOMPARE(m_heard, QStringList{"shown a an hour"});
}

void tst_Notifications::waitingAlarmsOutlastTheApp()
{
    plat::Bench bench;
    const QDateTime now = plat::Device::now();
    plat::service<Notifications>().set({.id = "a", .text = "missed", .at = now.addSecs(10)});
    plat::service<Notifications>().set({.id = "b", .text = "to come", .at = now.addSecs(100)});
    // Drops the service as the end of the app would. Alarm a falls due at 10 s with no service
    // there, and the next service shows it. Alarm b is due at 100 s, which 50 + 60 passes, and a
    // is not shown twice.
    plat::slot<Notifications>().reset();
    bench.step(50);
    hear();
    bench.step();
    QCOMPARE(m_heard, QStringList{"shown a missed"});
    plat::slot<Notifications>().reset();
    hear();
    bench.step(60);
    QCOMPARE(m_heard, QStringList{"shown b to come"});
}

void tst_Notifications::pushMessages()
{
    plat::Bench bench;
    hear();
    auto &notes = plat::service<Notifications>();
    QByteArrayList tokens;
    notes.onToken = [&](const QByteArray &token) { tokens << token; };
    // Replaces the whole file, so a message that is to stay in it must be given again.
    const auto write = [](const QByteArray &messages) {
        QFile file(plat::Device::folder() + "/push.json");
        QVERIFY(file.open(QFile::WriteOnly));
        file.write(R"({"token": "t1", "messages": [)" + messages + "]}");
    };
    write(R"({"id": "1", "text": "start", "tapped": true})");
    notes.ask();
    bench.step();
    QCOMPARE(tokens, QByteArrayList{"t1"});
    QCOMPARE(m_heard, QStringList{"opened 1 start"});

    // Message 1 is still in the file but is not reported again, nor is the unchanged token.
    write(R"({"id": "1", "text": "start", "tapped": true}, {"id": "2", "text": "next"})");
    bench.step(1);
    QCOMPARE(m_heard.mid(1), QStringList{"shown 2 next"});
    QCOMPARE(tokens.size(), 1);
}

static const TestCase s_case = testCase<tst_Notifications>();

#include "tst_Notifications.moc"
