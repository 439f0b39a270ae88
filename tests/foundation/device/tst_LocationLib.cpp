#include "foundation/device/LocationLib.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QDir>
#include <QTest>

class tst_LocationLib : public QObject
{
    Q_OBJECT

private slots:
    void cleanup() { plat::Bundle::setFolder({}); }
    void addresses_data();
    void addresses();
    void directions_data();
    void directions();
};

void tst_LocationLib::addresses_data()
{
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QPointF>("place"); // latitude, longitude
    QTest::addColumn<bool>("tellsUser");
    const QString place = "<R><result><geometry><bounds><lat>9</lat></bounds><location><lat>37.5</lat><lng>127.1</lng>"
                          "</location></geometry></result>%1</R>";
    QTest::newRow("found") << place.arg("") << QPointF(37.5, 127.1) << false;
    QTest::newRow("several: the first") << place.arg(place.section("<R>", 1).section("%1", 0, 0).replace("37.5", "1"))
                                        << QPointF(37.5, 127.1) << false;
    QTest::newRow("unknown") << "<R><status>ZERO_RESULTS</status></R>" << QPointF() << true;
    QTest::newRow("no XML") << "{\"lat\": 1}" << QPointF() << false;
}

void tst_LocationLib::addresses()
{
    QFETCH(QString, reply);
    QFETCH(QPointF, place);
    QFETCH(bool, tellsUser);
    const plat::Bench bench;
    TestServer server;
    server.on("/maps/api/geocode/xml", TestServer::Reply(reply));
    const QString folder = plat::Device::temporary() + "/app";
    QFile settings(folder + "/settings/foundation.properties");
    QVERIFY(QDir().mkpath(folder + "/settings") && settings.open(QIODevice::WriteOnly));
    settings.write("geocodeService = " + server.url("/").toUtf8() + "\ngoogleKey = k&1\n");
    settings.close();
    plat::Bundle::setFolder(folder);

    const LocationLib::Fix found = LocationLib::getLocationOfAddress("서울 & 부산, 1/2");
    QCOMPARE(QPointF(found.latitude, found.longitude), place);
    QCOMPARE(server.last().value("address"), "서울 & 부산, 1/2");
    QVERIFY(server.last().address.contains("%2C%201%2F2&"));
    QCOMPARE(server.last().value("key"), "k&1");
    QCOMPARE(plat::shownAlert() != nullptr, tellsUser);
}

void tst_LocationLib::directions_data()
{
    QTest::addColumn<QStringList>("to");
    QTest::addColumn<double>("degrees");
    QTest::newRow("north") << QStringList{"38", "127"} << 0.0;
    QTest::newRow("east") << QStringList{"37", "128"} << 89.699;
    QTest::newRow("west") << QStringList{"37", "126"} << -89.699;
}

void tst_LocationLib::directions()
{
    QFETCH(QStringList, to);
    QFETCH(double, degrees);
    QVERIFY(qAbs(LocationLib::getLocationDirection({"37", "127"}, to) - degrees) < 0.001);
}

static const TestCase s_case = testCase<tst_LocationLib>();

#include "tst_LocationLib.moc"
