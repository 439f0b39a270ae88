/*
 * Follows a pin on the map to its shop, and a delivery from the satellites to a chosen address.
 * All map, geocoding and postal pages come from a local server, and the device's track and address
 * list come from files, so each place is known beforehand. `run()` joins the two sides: a test
 * names the settings it needs and answers at the paths of the same names.
 */
#include "Drive.h"
#include "samples/bakery/BakeryApp.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QTest>

class tst_BakeryMaps : public QObject
{
    Q_OBJECT

private slots:
    void pinOpensItsShop();
    void deliveryFindsThePlace();

private:
    // Each setting names the server's path of its own name.
    static QStringList run(const TestServer &server, const QStringList &settings, const QStringList &steps)
    {
        // The setting "widget.postalPage" becomes "widget.postalPage=", followed by the server's
        // address and "/widget.postalPage/". A handler in a test must therefore use the setting's
        // name as its path, with the slash at the end.
        QStringList words;
        for (const QString &name : settings)
            words << "--setting" << name + '=' + server.url('/' + name + '/');
        return drive(sample::bakery().package, steps, words);
    }
};

void tst_BakeryMaps::pinOpensItsShop()
{
    const plat::Bench bench;
    TestServer server;
    // Every address is found at this same place, so the test knows nothing of real coordinates and
    // still has a pin to tap.
    server.on("/foundation.geocodeService/*",
              "<r><result><geometry><location><lat>37.5</lat><lng>127</lng></location></geometry></result></r>");
    const QStringList map{"wait", "press Branches", "wait", "advance 1000", "tap MAP", "wait"};
    const QStringList shop{"press ›",    "wait", "value NAME",   "tap ADDRESS", "wait",
                           "press 위치", "wait", "advance 1000", "texts"};
    const QStringList lines = run(server, {"map.standard.tiles", "foundation.geocodeService"}, map + shop);
    QCOMPARE(lines.value(0), "City Hall");
    QVERIFY(lines.contains("서울 중구 세종대로 110"));
    QVERIFY(lines.contains("✕"));
}

void tst_BakeryMaps::deliveryFindsThePlace()
{
    const plat::Bench bench;
    // NMEA writes degrees and minutes together: 3733.990 is 37 + 33.990 / 60 = 37.5665, and
    // 12658.680 is 126.978. The second fix lies one minute of latitude further north, near
    // 37.5832, and comes 30 seconds later.
    FileLib::makeFile(plat::Device::folder() + "/track.nmea", "$GPRMC,120000,A,3733.990,N,12658.680,E,0,0,240424,,\n"
                                                              "$GPRMC,120030,A,3734.990,N,12658.680,E,0,0,240424,,\n");
    FileLib::makeFile(plat::Device::folder() + "/addresses.json", R"([
        {"latitude": 37.5665, "longitude": 126.978, "area": "A", "city": "B", "quarter": "C", "street": "1"},
        {"latitude": 37.5832, "longitude": 126.978, "area": "A", "city": "B", "quarter": "D", "street": "2"}])");
    TestServer server;
    // The body fills the window, so a tap in the middle of SEARCH reaches it and sends the
    // address.
    server.on("/widget.postalPage/", R"html(<body style="height: 100vh" onclick="webkit.messageHandlers.callBackHandler
        .postMessage({zonecode: '04524', address: 'Sejong-daero 110', extraAddr: '(Hall)'})">Search)html");
    server.on("/map.kakao.script/", TestServer::Reply(R"(
        var kakao = {maps: {Map: class {}, LatLng: class {}, MapTypeId: {}, event: {addListener(map, name, hear) {
            document.addEventListener(name, () => hear({latLng: {getLat: () => 37.5, getLng: () => 127}}));
        }}}};)",
                                                      "text/javascript"));
    // 31 seconds go past the second fix, so HERE gives the second address. One minute of latitude
    // on a sphere of 6371 km is 6371000 × π / 180 / 60, about 1853 m.
    const QStringList walk{"wait", "press Delivery", "wait", "advance 31000", "value HERE", "value DISTANCE"};
    const QStringList choose{"tap SEARCH", "wait",         "tap MAP",        "wait",
                             "value ZIP",  "value STREET", "value BUILDING", "value SPOT"};
    QCOMPARE(run(server, {"widget.postalPage", "map.kakao.script"}, walk + choose),
             (QStringList{"A B D 2", "1853 m", "04524", "Sejong-daero 110", "(Hall)", "37.5, 127"}));
}

static const TestCase s_case = testCase<tst_BakeryMaps>();
#include "tst_BakeryMaps.moc"
