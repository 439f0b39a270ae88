/*
 * Runs the real services against a machine where their devices and servers are missing, and checks
 * that calls still come to a defined end: a sound or a speech reports its end, a recording or a
 * camera start is refused, a picker or a link answers through its callback. initTestCase() first
 * points the environment into an empty temporary folder, and the tests after it rely on that.
 * Results that come later are awaited with QTRY macros, which keep the event loop running for up
 * to kPatience.
 */
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/io/Net.h"
#include "platform/screen/Alert.h"
#include "platform/services/Bluetooth.h"
#include "platform/services/Cameras.h"
#include "platform/services/Gyroscope.h"
#include "platform/services/Location.h"
#include "platform/services/Pedometer.h"
#include "platform/services/Sounds.h"
#include "platform/services/Speech.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTemporaryDir>
#include <QTest>

using plat::service;

namespace {

// An upper bound rather than a wait: the QTRY macros return as soon as their condition holds, so a
// generous value costs time only when a test fails.
constexpr int kPatience = 60'000; // milliseconds

} // namespace

// The real services, in real time, on a machine that has none of their devices.
class tst_BareMachine : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void soundsKeepTheirTime();
    void speechComesToAnEnd();
    void nothingIsHeard();
    void noCamera();
    void noMotion();
    void bluetoothIsOff();
    void locationAsksAndFails();

private:
    QTemporaryDir m_folder;
};

void tst_BareMachine::initTestCase()
{
    // A device folder without a file for a service leaves it to the real one.
    qputenv("PLAT_DEVICE", m_folder.path().toUtf8());
    plat::Device::setFolders(m_folder.filePath("Documents"), m_folder.filePath("Library"));
    // Where a machine has servers for sound, Bluetooth and location, they are out of reach.
    const QByteArray nowhere = m_folder.filePath("nowhere").toUtf8();
    qputenv("PULSE_SERVER", "unix:" + nowhere);
    qputenv("DBUS_SYSTEM_BUS_ADDRESS", "unix:path=" + nowhere);
}

void tst_BareMachine::soundsKeepTheirTime()
{
    QFile file(TEST_DATA "/tone.mp3");
    QVERIFY(file.open(QFile::ReadOnly));
    const auto sound = service<plat::Sounds>().open(file.readAll());
    bool hasEnded = false;
    sound->onEnd = [&] { hasEnded = true; };
    sound->setVolume(0.5);
    sound->seek(1.3);
    sound->play();
    service<plat::Sounds>().signal(1007);
    QTRY_VERIFY_WITH_TIMEOUT(hasEnded, kPatience);
}

void tst_BareMachine::speechComesToAnEnd()
{
    bool isFinished = false;
    // The callback tells whether the speech finished. Only true ends the wait below, so a speech
    // that was broken off would run into the timeout.
    service<plat::Speech>().speak({.text = "a", .onEnd = [&](bool finished) { isFinished = finished; }});
    QTRY_VERIFY_WITH_TIMEOUT(isFinished, kPatience);
}

void tst_BareMachine::nothingIsHeard()
{
    auto &sounds = service<plat::Sounds>();
    QVERIFY(!sounds.record(m_folder.filePath("voice.wav"), 16000));
    // A refused recording must leave nothing behind, not even an empty file.
    QVERIFY(!QFile::exists(m_folder.filePath("voice.wav")));
    QVERIFY(!sounds.listen([](const QList<float> &) {}));
    sounds.stopRecording();
    sounds.stopListening();
    QVERIFY(!service<plat::Speech>().hear("ko", {}, [](const QString &, bool) {}));
}

void tst_BareMachine::noCamera()
{
    if (!QDir("/dev").entryList({"video*"}, QDir::System).isEmpty())
        QSKIP("This machine has a camera");
    auto &cameras = service<plat::Cameras>();
    QVERIFY(!cameras.hasCamera());
    QVERIFY(!cameras.start([](const QImage &) {}));
    cameras.setTorch(true);
    cameras.stop();
    // A null Taken means that nothing was picked. Each such call adds 1, so the two sources make
    // 2, and a real picture would leave the count short.
    int cancelled = 0;
    for (const auto source : {plat::Cameras::Camera, plat::Cameras::Library}) // the library needs a display
        cameras.pick(source, false, [&](const plat::Cameras::Taken *taken) { cancelled += !taken; });
    QTRY_COMPARE_WITH_TIMEOUT(cancelled, 2, kPatience);
}

void tst_BareMachine::noMotion()
{
    QVERIFY(!service<plat::Pedometer>().hasSteps());
    QVERIFY(!service<plat::Gyroscope>().start(0.1));
    QVERIFY(!service<plat::Gyroscope>().angles());
}

void tst_BareMachine::bluetoothIsOff()
{
    auto &bluetooth = service<plat::Bluetooth>();
    const QString id = "0000FFE0-0000-1000-8000-00805F9B34FB";
    QStringList heard;
    bluetooth.onState = [&](bool on) { heard << (on ? "on" : "off"); };
    bluetooth.onLink = [&](const QString &, bool on) { heard << (on ? "linked" : "no link"); };
    bluetooth.scan(true);
    bluetooth.advertise(true, id, {id}, "phone");
    bluetooth.link("peer", true);
    bluetooth.explore("peer", {}, {});
    bluetooth.watch("peer", id, true);
    bluetooth.read("peer", id);
    bluetooth.write("peer", id, "x", true);
    bluetooth.send(id, "x");
    bluetooth.scan(false);
    // Waits for the third message and then compares the whole list: twice off and one missing
    // link. The requests to the unlinked peer add no entry of their own.
    QTRY_COMPARE_WITH_TIMEOUT(heard.size(), 3, kPatience);
    QCOMPARE(heard, QStringList({"off", "off", "no link"}));
}

void tst_BareMachine::locationAsksAndFails()
{
    // Named, so that the scope lasts until the test returns; a temporary would end on this line.
    const plat::Net::AppScope app("shop");
    auto &location = service<plat::Location>();
    QString fault;
    location.onError = [&](const QString &error) { fault = error; };
    location.ask(false);
    location.start(0, 0);
    QVERIFY(plat::shownAlert());
    plat::answer(1);
    QTRY_VERIFY_WITH_TIMEOUT(!fault.isEmpty(), kPatience);
    location.stop();
    // The handler writes to the local fault, so it has to be taken off before that variable goes.
    location.onError = nullptr;
}

static const TestCase s_case = testCase<tst_BareMachine>();

#include "tst_BareMachine.moc"
