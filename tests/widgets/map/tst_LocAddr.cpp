/*
 * Runs the LocAddr widget against answers that the tests supply themselves: a TestServer plays the
 * web services, and feedDevice hands over a recorded track and recorded addresses. The simpler
 * tests put a text or a position in and compare what getContentString gives back. One takes a
 * database record through load, script write, save and clear, since the stored text and the place
 * found for it are different things. The last goes below the widget and drives PlaceTracker with
 * an owner of its own.
 */
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Maps.h"
#include "support/DeviceFiles.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/input/InputClasses.h"
#include "widgets/map/MapClasses.h"
#include "widgets/map/place/LocAddr.h"

#include <QDir>
#include <QTest>

class tst_LocAddr : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerMapClasses();
    }
    void valueIsLookedUp_data();
    void valueIsLookedUp();
    void unknownPlaceHasNoAddress();
    void positionStaysWithoutService();
    void recordKeepsItsPlace_data();
    void recordKeepsItsPlace();
    void deviceIsFollowed_data();
    void deviceIsFollowed();
    void addressServiceIsTriedTenTimes();
};

// Each row puts a text in and names the display code under which it is read back. In
// valueIsLookedUp a search finds 37.5, 127.1, so a value with those numbers shows that the text
// was searched for.
void tst_LocAddr::valueIsLookedUp_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("display");
    QTest::addColumn<QString>("value");
    QTest::newRow("a position") << "37.56,126.97" << 0 << "37.560000,126.970000,0.000000";
    // The minus sign makes the text a search, so the 37.5, 127.1 of the reply comes back and not
    // -33.8, 151.2.
    QTest::newRow("below 0 it is an address") << "-33.8,151.2" << 0 << "37.500000,127.100000,0.000000";
    QTest::newRow("an old postal code is not looked up") << "123-456" << 0 << "0.000000,0.000000,0.000000";
    // The ampersand has to be escaped in the request, or the server would see A alone as the
    // query. In the answer kr has become the Korean name of the country, the empty area2 leaves no
    // double blank, and 12 and 3 are joined by a hyphen.
    QTest::newRow("legal district") << "A&B" << 1 << "대한민국 Seoul Jung 12-3";
    QTest::newRow("the later postal code") << "Hall" << 2 << "222";
    QTest::newRow("a result that is missing") << "Hall" << 3 << "";
    QTest::newRow("road") << "Hall" << 5 << "Seoul Sejong-daero";
    QTest::newRow("no match") << "nowhere" << 1 << "";
    QTest::newRow("no JSON") << "broken" << 1 << "";
}

void tst_LocAddr::valueIsLookedUp()
{
    QFETCH(QString, text);
    QFETCH(int, display);
    QFETCH(QString, value);
    TestServer server;
    server.on("/find", [text](const TestServer::Request &request) {
        // A request with the wrong query or without the key gets broken JSON, so a mistake in
        // building it shows up as a wrong value below.
        if (text == "broken" || request.value("query") != text || request.header("X-NCP-APIGW-API-KEY") != "secret")
            return "{";
        return text == "nowhere" ? R"({"addresses": []})" : R"({"addresses": [{"x": "127.1", "y": "37.5"}]})";
    });
    server.on("/reverse", R"({"results": [
        {"name": "legalcode", "land": {"number1": "12", "number2": "3", "addition1": {"type": "zipcode", "value": "111"}},
         "region": {"area0": {"name": "kr"}, "area1": {"name": "Seoul"}, "area2": {"name": ""}, "area3": {"name": "Jung"}}},
        {"name": "roadaddr", "region": {"area1": {"name": "Seoul"}},
         "land": {"name": "Sejong-daero", "addition0": {"type": "zipcode", "value": "222"}}}]})");
    TestForm form;
    plat::Bundle::setProperty("map.naver.geocode", server.url("/find"));
    plat::Bundle::setProperty("map.naver.reverseGeocode", server.url("/reverse"));
    plat::Bundle::setProperty("map.naver.secret", "secret");
    sample::LocAddr description;
    description.attrib.display = display;
    auto *place = form.add<LocAddr>(description);
    // The untouched value is kept because it depends on the display code; clearing the text has to
    // lead back to it.
    const QString initial = place->getContentString(true);
    place->setContentString(text, false);
    QCOMPARE(place->getContentString(true), value);
    if (text == "37.56,126.97")
        QCOMPARE(server.last().value("coords"), "126.97,37.56");
    place->setContentString("", false); // as a new record does
    QCOMPARE(place->getAddress()->latitude, 0);
    QCOMPARE(place->getContentString(true), initial);
}

// The recorded addresses hold one for 0, 0, the position of a place that was not found. A widget
// that looked the zeros up would show Sea instead of the message.
void tst_LocAddr::unknownPlaceHasNoAddress()
{
    TestForm form;
    const QString folder = AppManager::getAppsPath() + "/shop/res/raw";
    QVERIFY(QDir().mkpath(folder));
    FileLib::makeFile(folder + "/license_properties", "language=1\n"); // the device itself looks up the address
    form.appSetting->loadApp("shop");
    feedDevice("addresses.json", R"([{"latitude": 0, "longitude": 0, "city": "Sea"}])");
    plat::Bundle::setProperty("foundation.geocodeService", "");
    sample::LocAddr description;
    description.attrib.display = sample::LocAddrAttrib::Address;
    auto *place = form.add<LocAddr>(description);
    place->setContentString("Old lane 7", false);
    form.bench.step(1);
    QCOMPARE(place->getContentString(true), plat::Bundle::text("Cannot transform address"));
}

void tst_LocAddr::positionStaysWithoutService()
{
    TestForm form;
    plat::Bundle::setProperty("map.naver.reverseGeocode", "");
    sample::LocAddr description;
    description.attrib.display = sample::LocAddrAttrib::Coordinates;
    auto *place = form.add<LocAddr>(description);
    constexpr int latitude = 824, longitude = 825;
    place->setProperty(latitude, {}, 37.5);
    place->setProperty(longitude, {}, 127.1);
    QCOMPARE(place->getContentString(true), "37.500000,127.100000,0.000000");
    place->setContentString("1.5,2.5,3", false);
    QCOMPARE(place->getContentString(true), "1.500000,2.500000,3.000000");
}

void tst_LocAddr::recordKeepsItsPlace_data()
{
    QTest::addColumn<int>("display"); // below 0: it follows the device
    QTest::addColumn<QString>("stored");
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("saved");
    QTest::addColumn<int>("fixes"); // of the device, 2 s and a mile apart
    const auto row = [](const char *name, int display, const char *stored, const char *written, const char *saved,
                        int fixes = 0) { QTest::newRow(name) << display << stored << written << saved << fixes; };
    // The lookup of Hall leads to Seoul, yet the record gets its own text back: loading and saving
    // alone must not rewrite it.
    row("a known address", 1, "Hall", "", "Hall");
    row("an unknown one", 1, "Old lane 7", "", "Old lane 7");
    row("a script writes another", 1, "Hall", "New lane 8", "New lane 8");
    // Here Hall comes from the script and is resolved: /find gives 37.5, 127.1, /reverse names
    // that point Seoul, and the name is saved.
    row("a script writes a known one", 1, "Old lane 7", "Hall", "Seoul");
    row("a postal code", 2, "123-456", "", "123-456");
    row("a known position", 0, "37.5,127.1,3", "", "37.5,127.1,3");
    row("a position", 0, "1.5,2.5,3", "", "1.5,2.5,3");
    row("nothing", 1, "", "", "");
    row("the device is not found", -1, "Old lane 7", "", "Old lane 7");
    row("the device is elsewhere", -1, "Old lane 7", "", "Old lane 7", 1);
    row("and goes on", -1, "Old lane 7", "", " Busan  ", 2);
}

// The row is put in the table, loaded, perhaps changed by the device or a script, and saved. It is
// read back through the test's own connection, so the file counts and not what the form remembers.
void tst_LocAddr::recordKeepsItsPlace()
{
    QFETCH(int, display);
    QFETCH(QString, stored);
    QFETCH(QString, written);
    QFETCH(int, fixes);
    TestServer server;
    server.on("/find", [](const TestServer::Request &request) {
        return request.value("query") == "Hall" ? R"({"addresses": [{"x": "127.1", "y": "37.5"}]})" : "{}";
    });
    server.on("/reverse", [](const TestServer::Request &request) {
        return request.value("coords") == "127.1,37.5"
                   ? R"({"results": [{"name": "legalcode", "region": {"area1": {"name": "Seoul"}}}]})"
                   : "";
    });
    sample::Form visit("Visit");
    visit.dataSources = {"SHOP"};
    visit.data.tie(visit.add<sample::Input>("NO", {20, 20, 200, 60}),
                   {"VISIT", "NO", sample::InputScndAttrib::Int, 3, sample::InputScndAttrib::LoadField});
    auto &place = visit.add<sample::LocAddr>("PLACE", {20, 100, 400, 60});
    place.attrib.display = qAbs(display);
    place.attrib.followsDevice = display < 0;
    visit.data.tie(place, {"VISIT", "PLACE"});
    // visit is moved away here, so place, a reference into it, must not be used from this point
    // on.
    TestForm form(std::move(visit));
    plat::Bundle::setProperty("map.naver.geocode", server.url("/find"));
    plat::Bundle::setProperty("map.naver.reverseGeocode", server.url("/reverse"));
    QString track;
    // RMC sentences give degrees and minutes: 3730.000 is 37.5 degrees, and 3731.000 lies one
    // minute, about 1853 m, further north. The template has room for one digit of seconds, which
    // limits it to five fixes (0, 2, 4, 6 and 8 s).
    for (int fix = 0; fix < fixes; ++fix)
        track += QStringLiteral("$GPRMC,12000%1,A,373%2.000,N,12700.000,E,0,0,240424,,\n").arg(2 * fix).arg(fix);
    if (fixes > 0) {
        feedDevice("track.nmea", track.toLatin1());
        feedDevice("addresses.json", R"([{"latitude": 37.5, "longitude": 127, "city": "Busan"}])");
    }

    const auto source = std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
    source->setDbFullPath(plat::Device::temporary() + "/shop.db");
    form.appSetting->setDataSourceInfo(0, source);
    form.document->initDbIndexToKeyArray();
    SqliteLib file;
    QVERIFY(file.open(source->getDbFullPath()));
    QVERIFY(file.execute("CREATE TABLE VISIT (NO INTEGER PRIMARY KEY, PLACE TEXT)"));
    QVERIFY(file.execute("INSERT INTO VISIT VALUES (1, '" + stored + "'), (2, 'Hall')"));
    form.open();
    // Record 2 is loaded first so that record 1 has to replace a place already filled in; nothing
    // of Hall may stay behind.
    for (const QString &number : {QString("2"), QString("1")}) {
        form.find<CAtom>("NO")->setContentString(number, true);
        QCOMPARE(form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr), 1);
    }
    form.bench.step(5);
    // Rows without a script text write an empty one here, which must not wipe the stored place.
    form.find<LocAddr>("PLACE")->setProperty(203, {}, written);
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1);
    QTEST(file.openScalar("SELECT PLACE FROM VISIT WHERE NO = 1"), "saved");
    form.find<LocAddr>("PLACE")->clearContent(true, false); // a new record is made where the device is
    // With a single fix the saved text was still Old lane 7, but the cleared widget takes the
    // address of the device.
    QCOMPARE(form.find<LocAddr>("PLACE")->getContentString(true), fixes > 0 ? " Busan  " : "");
}

// The track goes 1 minute of latitude north, then 0.020 minutes more. Measured from its start,
// 1853 m means that the widget stopped at the second fix, 1890 m (1.020 times 1853) that it took
// the third, and 0 that it stayed at the first.
void tst_LocAddr::deviceIsFollowed_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("listens");
    QTest::addColumn<int>("seconds");
    QTest::addColumn<int>("metres");
    QTest::newRow("a near fix is passed over") << 129 << true << 0 << 1853;
    QTest::newRow("but the timer takes it") << 129 << true << 5 << 1890;
    QTest::newRow("an old record that does not listen") << 128 << false << 5 << 0;
}

void tst_LocAddr::deviceIsFollowed()
{
    QFETCH(int, version);
    QFETCH(bool, listens);
    QFETCH(int, seconds);
    QFETCH(int, metres);
    sample::Form empty("Place");
    empty.versions["__CAttrib"] = version;
    TestForm form(std::move(empty));
    const plat::Net::AppScope app("shop"); // which has not asked for the place yet
    feedDevice("track.nmea", "$GPRMC,120000,A,3730.000,N,12700.000,E,0,0,240424,,\n"
                             "$GPRMC,120002,A,3731.000,N,12700.000,E,0,0,240424,,\n"
                             "$GPRMC,120004,A,3731.020,N,12700.000,E,0,0,240424,,\n");
    feedDevice("addresses.json", R"([{"latitude": 37.5, "longitude": 127}])");
    sample::LocAddr description;
    description.attrib.followsDevice = true;
    description.attrib.listens = listens;
    description.attrib.refreshTime = seconds;
    auto *place = form.add<LocAddr>(description);
    // This has to cover the 4 s of the track and the 5 s timer that takes the last fix.
    form.bench.step(20);
    QCOMPARE(form.raisedCount(1543), 1);
    QCOMPARE(form.raisedCount(95), 1); // the address stays the same
    VariantX byText, byNumbers;
    // Both actions measure from the widget's place to the start of the track. One reads the point
    // as a text and the other as two numbers, so they have to agree.
    place->action(556, CVarArrayX::arguments({QStringLiteral("37.5,127.0")}), byText);
    place->action(25, CVarArrayX::arguments({37.5, 127.0}), byNumbers);
    QCOMPARE(byText.toDouble(), metres);
    QCOMPARE(byNumbers.toDouble(), metres);
    QCOMPARE(place->action(557, {}, byText), ScriptResult::BadArguments);
}

// The tracker reports each failed try to its owner, which notes it as a dash; ten dashes are
// therefore ten tries for one request.
void tst_LocAddr::addressServiceIsTriedTenTimes()
{
    struct Owner : PlaceTracker::Owner
    {
        // Looking up an address must not ask for the rules of following a device; a call here ends
        // the test program.
        const LocAddrAttrib &rules() const override { qFatal("it follows no device"); }
        PlaceTracker::Fix position() const override { return {}; }
        void moved(const PlaceTracker::Fix &) override {}
        void positionFailed() override {}
        void addressAnswered(const plat::Location::Address *address) override
        {
            heard += address ? address->city : "-";
        }
        void permissionAnswered(bool) override {}
        QString heard;
    } owner;
    plat::Bench bench;
    qunsetenv("PLAT_DEVICE"); // the real service, not the recorded one
    TestServer server;
    server.on("/reverse", [](const TestServer::Request &request) {
        return request.value("lat") == "2.000000" ? R"({"address": {"town": "Seoul"}})" : R"({"error": "none"})";
    });
    plat::Bundle::setProperty("platform.addressService", server.url());
    PlaceTracker tracker(owner);
    tracker.startReverseGeocoder({.latitude = 1});
    // QTRY evaluates the expression anew at each poll, and the comma makes each poll step the
    // bench while the test waits.
    QTRY_COMPARE_WITH_TIMEOUT((bench.step(), owner.heard), "----------", kPatience);
    tracker.startReverseGeocoder({.latitude = 1}); // dropped for the next one
    // A further dash from the request for latitude 1 would stand before Seoul and fail the
    // comparison, so the newer request has to silence the older.
    tracker.startReverseGeocoder({.latitude = 2});
    QTRY_COMPARE_WITH_TIMEOUT((bench.step(), owner.heard), "----------Seoul", kPatience);
}

static const TestCase s_case = testCase<tst_LocAddr>();
#include "tst_LocAddr.moc"
