/*
 * Plays a recorded NMEA track as the position of the device and checks fixes, permission, regions
 * and addresses. Nothing is delivered before ask() has been answered, and everything arrives
 * during bench.step(), at the pace of the times in the track. The tests write their files before
 * they first use the service. Permission is stored for each app, which m_app names for the tests.
 */
#include "platform/io/Net.h"
#include "platform/services/Location.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>

using plat::Access;
using plat::Location;

// The permission, a recorded track, regions and addresses.
class tst_Location : public QObject
{
    Q_OBJECT

private slots:
    void trackIsFollowed();
    void withoutTrackOrPermission();
    void regionsAndAddresses();
    void distance();

private:
    // Access is looked up under this name; a test that opens another scope starts without
    // permission.
    const plat::Net::AppScope m_app{"shop"};
    static void write(const QString &name, const QByteArray &text)
    {
        QFile file(plat::Device::folder() + '/' + name);
        QVERIFY(file.open(QFile::WriteOnly));
        file.write(text);
    }
    // Each northern minute is 1,853 metres.
    static constexpr const char *kTrack = "$GPGGA,235958,3730.000,N,12700.000,E,1,08,0.9,38.5,M,,M,,\n"
                                          "$GPRMC,235958,A,3730.000,N,12700.000,E,10.0,0,230424,,\n"
                                          "$GPRMC,000000,A,3730.100,N,12700.000,E,10.0,0,240424,,*00\n"
                                          "$GPRMC,000001,V,,,,,,,240424,,\n"
                                          "$GPRMC,000008,A,3731.000,N,12700.000,E,10.0,0,240424,,\n";
};

void tst_Location::trackIsFollowed()
{
    plat::Bench bench;
    write("track.nmea", kTrack);
    auto &location = plat::service<Location>();
    QList<Location::Fix> fixes;
    QList<Access> answers;
    location.onFix = [&](const QList<Location::Fix> &more) { fixes << more; };
    location.onAccess = [&](Access access) { answers << access; };
    location.start(0, 0);
    bench.step(1);
    QVERIFY(fixes.isEmpty()); // nobody has been asked
    // Asked twice, but answered only once.
    location.ask(true);
    location.ask(true);
    bench.step();
    QCOMPARE(answers, QList<Access>{Access::Always});
    QCOMPARE(fixes.size(), 1);
    // NMEA writes degrees and minutes together: 3730.000 is 37 degrees and 30 minutes, hence 37.5.
    // The altitude comes from the GPGGA sentence and the speed from the GPRMC sentence of the same
    // second, and both make one fix.
    QCOMPARE(fixes[0].latitude, 37.5);
    QCOMPARE(fixes[0].altitude, 38.5);
    // A knot is 0.5144 metres per second, so 10 knots are 5.144, which rounds to 51 tenths.
    QCOMPARE(qRound(10 * fixes[0].speed), 51); // 10 knots
    // The sentences carry another date, so the track sets the pace but not the day.
    QCOMPARE(fixes[0].time.date(), QDate(2024, 5, 15));

    // From 23:59:58 to 00:00:00 are two seconds, though the clock time falls. After 1.8 the next
    // fix is not due, after 2.1 it is.
    bench.step(1.8); // over midnight
    QCOMPARE(fixes.size(), 1);
    bench.step(0.3);
    QCOMPARE(fixes.size(), 2);
    location.stop();
    bench.step(60);
    QCOMPARE(fixes.size(), 2);
    // The track moved on during the pause, to 37 degrees 31 minutes or 37.5167. The first fix
    // after a start comes at once, whatever the distance asked for.
    location.start(0, 1000);
    bench.step();
    QCOMPARE(fixes.size(), 3); // where the device has come meanwhile
    QVERIFY(fixes[2].latitude > 37.51);
}

void tst_Location::withoutTrackOrPermission()
{
    plat::Bench bench;
    int errors = 0;
    plat::service<Location>().onError = [&](const QString &) { ++errors; };
    plat::service<Location>().ask(false);
    // Permission is there but no track, so the start ends in one error.
    plat::service<Location>().start(0, 0);
    bench.step();
    QCOMPARE(errors, 1);
    // The new object must find the answer in storage instead of asking again.
    plat::slot<Location>().reset();
    QCOMPARE(plat::service<Location>().access(), Access::WhileUsed); // kept over the end of the app
    const plat::Net::AppScope other("game");
    QCOMPARE(Location::make()->access(), Access::NotAsked);
}

void tst_Location::regionsAndAddresses()
{
    plat::Bench bench;
    write("track.nmea", kTrack);
    write("addresses.json", R"([{"latitude": 35.1, "longitude": 129.0, "city": "부산"},
                                {"latitude": 37.5, "longitude": 127.0, "city": "서울", "code": "04524"}])");
    auto &location = plat::service<Location>();
    QStringList heard;
    location.onRegion = [&](const QString &name, bool inside) { heard << name + (inside ? " in" : " out"); };
    location.onFix = [&](const QList<Location::Fix> &) { heard << "fix"; };
    location.ask(false);
    // The regions lie one minute of latitude, about 1,853 metres, apart, so their circles of 500
    // do not touch. The track starts inside "start" and jumps to "end" after ten seconds; the 185
    // metres before that do not leave the first circle.
    location.watch("start", {.latitude = 37.5, .longitude = 127}, 500);
    location.watch("end", {.latitude = 37.51667, .longitude = 127}, 500);
    bench.step(11);
    // Being inside at the beginning is no event, and entering is told before leaving. No "fix" is
    // heard, because watching regions does not start the fixes.
    QCOMPARE(heard, QStringList({"end in", "start out"}));

    QString city = "none";
    // No entry matches exactly, so the nearest one answers: 0.1 degrees away each way, against
    // more than two degrees of latitude to the other.
    location.addressOf({.latitude = 37.6, .longitude = 127.1},
                       [&](const Location::Address *address) { city = address->city + address->code; });
    bench.step();
    QCOMPARE(city, "서울04524");
}

void tst_Location::distance()
{
    const Location::Fix seoul{.latitude = 37.5665, .longitude = 126.978};
    const Location::Fix busan{.latitude = 35.1796, .longitude = 129.0756};
    QCOMPARE(qRound(Location::metres(seoul, busan) / 1000), 325);
    // QCOMPARE allows doubles only a relative difference, so against 0.0 the result has to be
    // exactly zero.
    QCOMPARE(Location::metres(seoul, seoul), 0.0);
}

static const TestCase s_case = testCase<tst_Location>();

#include "tst_Location.moc"
