/*
 * Plays a recorded track to the location service and checks which places reach the script, when
 * the service refuses to start and how long it lives. Before each test, init() lays out the track,
 * the script and the permission, then opens the script. The tests switch the sensor, advance the
 * bench's clock and read the places the script has logged. The service is one shared object that
 * holds on to the script it serves, so cleanup() stops it before the script and the bench go.
 */
#include "ScriptBench.h"
#include "engine/script/ScriptApp.h"
#include "engine/script/builtins/GPSService.h"
#include "platform/core/AppEvents.h"
#include "platform/io/Defaults.h"
#include "platform/screen/Alert.h"
#include "platform/services/Permission.h"
#include "samples/writer/Package.h"
#include "support/TestCase.h"

#include <QTest>

// The service script that follows the device.
class tst_GPSService : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void positions();
    void distance_data();
    void distance();
    void lowPower();
    void permission();
    void outlivesItsApp();
    void endsWithItsApp();
    void canEndOnceOpenedAgain();
    void goesOnAfterTheEnd();

private:
    std::unique_ptr<ScriptBench> m_pPhone;
    // The test's own share of the script. The service holds another while it follows the device,
    // so resetting this one does not end a running script.
    std::shared_ptr<ScriptServer> m_pScript;
};

namespace {

// Each northern thousandth of a minute is 1.85 metres.
const QByteArray s_track = "$GPGGA,000000,3730.000,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n"
                           "$GPGGA,000001,3730.010,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n"
                           "$GPGGA,000003,3730.020,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n"
                           "$GPGGA,000006,3730.030,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n";

// The script of the service. Its first symbol is the service itself.
const char *const s_text = "var self; var log = \"\"; on 1534() { return log; } on 1535() { self.3(0, 1); }"
                           "on 1545(none, latitude, longitude, altitude) { log = log & latitude & \" \"; }";

} // namespace

// The files and the permission come first, because opening the script needs its file on disk and a
// test may switch the sensor at once.
void tst_GPSService::init()
{
    m_pPhone = std::make_unique<ScriptBench>();
    m_pPhone->write(plat::Device::folder() + "/track.nmea", s_track);
    m_pPhone->write(m_pPhone->model() + "/track.IVU", sample::Script{s_text}.globalFile());
    plat::Permission("Location").allow(plat::Access::Always);
    m_pPhone->setting->loadGlobalScript();
    m_pScript = m_pPhone->setting->scriptApp()->openServiceScriptServer(nullptr, "track", "track.IVU", false);
    QVERIFY(m_pScript);
}

void tst_GPSService::cleanup()
{
    // Must come first: the service outlives each test and would otherwise carry its script and
    // state into the next one.
    GPSService::sharedInstance().stopGPSService();
    m_pScript.reset();
    m_pPhone.reset();
}

// Action 845 reaches the script's handler 1534, which returns the log, just as 846 reaches 1535,
// which switches the sensor off through self.3(0, 1).
static QString logOf(const std::shared_ptr<ScriptServer> &script)
{
    VariantX value;
    script->action(-1, 845, {}, value);
    return value.toStringX();
}

// The arguments of action 3 are on or off, a fixed 1, then the time and the distance. -1 and 0
// stand for no wish, as the rows of distance() show.
static void switchSensor(const std::shared_ptr<ScriptServer> &script, bool on, int time, int distance)
{
    VariantX unused;
    script->action(-1, 3, CVarArrayX::arguments({on, 1, time, distance}), unused);
}

void tst_GPSService::positions()
{
    switchSensor(m_pScript, true, -1, 0);
    QVERIFY(GPSService::sharedInstance().isAlive());
    // The track has places at 0, 1, 3 and 6 seconds. Two seconds cover the first two, and the next
    // step reaches the third: 30.020 minutes / 60 = 0.500333 degrees.
    m_pPhone->bench.step(2);
    QCOMPARE(logOf(m_pScript), "37.500000 "); // the second place came too soon
    m_pPhone->bench.step(2);
    QCOMPARE(logOf(m_pScript), "37.500000 37.500333 ");
    switchSensor(m_pScript, false, -1, 0);
    // Long enough to pass the last place at 6 seconds, which must no longer be logged.
    m_pPhone->bench.step(10);
    QCOMPARE(logOf(m_pScript), "37.500000 37.500333 ");
    QVERIFY(!GPSService::sharedInstance().isAlive());
}

void tst_GPSService::distance_data()
{
    QTest::addColumn<int>("time");
    QTest::addColumn<int>("metres");
    QTest::addColumn<QString>("log");
    // The places lie about 18.5 metres apart. The second and third are 18.5 and 37 metres from the
    // first and are skipped; the fourth, at 55.6 metres, passes the limit of 50.
    QTest::newRow("a distance") << 0 << 50 << "37.500000 37.500500 ";
    // With a distance of 0 the time of 50 is taken as metres, so the log is the same as in the row
    // above.
    QTest::newRow("the time stands for it") << 50 << 0 << "37.500000 37.500500 ";
    // With neither limit only the place after one second is dropped, as it came too soon after the
    // first.
    QTest::newRow("neither") << -1 << 0 << "37.500000 37.500333 37.500500 ";
}

void tst_GPSService::distance()
{
    QFETCH(int, time);
    QFETCH(int, metres);
    QFETCH(QString, log);
    switchSensor(m_pScript, true, time, metres);
    m_pPhone->bench.step(10);
    QCOMPARE(logOf(m_pScript), log);
}

void tst_GPSService::lowPower()
{
    plat::Device::current().lowPower = true;
    m_pPhone->write(plat::Device::folder() + "/opens.txt", "App-prefs");
    switchSensor(m_pScript, true, -1, 0);
    QVERIFY(!GPSService::sharedInstance().isAlive());
    QCOMPARE(plat::shownAlert()->title, "저전력모드");
    // The second button leads to the battery settings. The address is opened during the next step,
    // so the call is looked up only after it.
    plat::answer(1);
    m_pPhone->bench.step(1);
    QCOMPARE(m_pPhone->calls(), QStringList("open App-prefs:root=BATTERY_USAGE"));

    // Second half: the service starts in normal power, then low power sets in. Switching on again
    // shows the message but must not stop what is running.
    plat::Device::current().lowPower = false;
    switchSensor(m_pScript, true, -1, 0);
    plat::Device::current().lowPower = true;
    switchSensor(m_pScript, true, -1, 0);
    QCOMPARE(plat::shownAlert()->title, "저전력모드");
    m_pPhone->bench.step(1);
    QCOMPARE(logOf(m_pScript), "37.500000 "); // what runs already goes on
}

// The user allows it after the question, and the script tries again.
void tst_GPSService::permission()
{
    plat::Permission("Location").allow(plat::Access::NotAsked);
    switchSensor(m_pScript, true, -1, 0);
    QVERIFY(!GPSService::sharedInstance().isAlive());
    QCOMPARE(plat::shownAlert()->title, "권한 필요");
    plat::answer(1);
    m_pPhone->bench.step(1);
    QCOMPARE(plat::Permission("Location").access(), plat::Access::Always);
    // Granting the permission does not start the service by itself; the refused request is not
    // kept, so the script has to ask again.
    switchSensor(m_pScript, true, -1, 0);
    QVERIFY(GPSService::sharedInstance().isAlive());
}

// Who leaves the app, or opens it anew, is still followed.
void tst_GPSService::outlivesItsApp()
{
    switchSensor(m_pScript, true, -1, 0);
    // A weak pointer watches the script without keeping it alive. After the resets below, only the
    // service can be what holds it.
    const std::weak_ptr<ScriptServer> script = m_pScript;
    m_pScript.reset();
    m_pPhone->setting->loadGlobalScript();
    m_pPhone->setting.reset();
    m_pPhone->bench.step(4);
    QVERIFY(!script.expired());
    QCOMPARE(logOf(script.lock()), "37.500000 37.500333 ");
    VariantX unused;
    script.lock()->action(-1, 846, {}, unused);
    QVERIFY(!GPSService::sharedInstance().isAlive());
    // The script ends the service from inside its own handler. One step later nothing holds it any
    // more.
    m_pPhone->bench.step(1);
    QVERIFY(script.expired());
}

void tst_GPSService::endsWithItsApp()
{
    AppManager apps;
    // The smallest package that can be installed here: a zip whose one entry gives the app's
    // number.
    for (const QString number : {"shop", "other"}) {
        const QString package = plat::Device::temporary() + '/' + number;
        m_pPhone->write(package, sample::zip({{"res/raw/license_properties", "number=" + number.toUtf8()}}));
        QVERIFY(apps.install(package));
    }
    switchSensor(m_pScript, true, -1, 0);
    // Removing another app must not disturb the service; only the removal of the app that the
    // script belongs to ends it.
    QVERIFY(apps.removeApp("other"));
    QVERIFY(GPSService::sharedInstance().isAlive());
    QVERIFY(apps.removeApp("shop"));
    QVERIFY(!GPSService::sharedInstance().isAlive());
}

// Its form has started a new script of that name, while the old one still follows the device.
void tst_GPSService::canEndOnceOpenedAgain()
{
    switchSensor(m_pScript, true, -1, 0);
    // A plain pointer is enough, because the service still owns the old script when m_pScript is
    // given the new one.
    ScriptServer *old = m_pScript.get(); // the service keeps it
    m_pScript = m_pPhone->setting->scriptApp()->openServiceScriptServer(nullptr, "track", "track.IVU", true);
    QVERIFY(m_pScript.get() != old);
    VariantX unused;
    // The old script must still be able to change and end the service although its name now
    // belongs to a newer one.
    old->action(-1, 3, CVarArrayX::arguments({true, 1, -1, 50}), unused); // another distance
    m_pPhone->bench.step(1);
    old->action(-1, 846, {}, unused);
    QVERIFY(!GPSService::sharedInstance().isAlive());
}

// The phone brings the app back when the device has moved.
void tst_GPSService::goesOnAfterTheEnd()
{
    m_pPhone->write(AppManager::getAppsPath() + "/shop/res/raw/license_properties", "number=shop\n");
    // Ending with the service off must store nothing, or a later start would switch it on unasked.
    plat::AppEvents::send("appEnds");
    QVERIFY(!plat::Defaults::value("GPSServiceDoc").isValid()); // the service was off
    switchSensor(m_pScript, true, -1, 50);
    m_pPhone->bench.step(1);
    plat::AppEvents::send("appEnds");
    // Switching off stands in for the end of the process: the service stops, but what was stored
    // at "appEnds" remains.
    switchSensor(m_pScript, false, -1, 0);

    // Only a start caused by a movement resumes the service. The start by the user comes first and
    // must leave the stored state usable for the next one.
    plat::AppEvents::send("appBegins", {{"reason", "user"}});
    QVERIFY(!GPSService::sharedInstance().isAlive());
    plat::AppEvents::send("appBegins", {{"reason", "location"}});
    QVERIFY(GPSService::sharedInstance().isAlive());
    // The distance of the script is restored with it, not the 0 from switching off.
    QCOMPARE(plat::Defaults::value("DistanceFilter").toInt(), 50);
}

static const TestCase s_case = testCase<tst_GPSService>();
#include "tst_GPSService.moc"
