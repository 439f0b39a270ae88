/*
 * Checks the maps and the postal search that run as web pages inside a widget. The first two tests
 * look at the script text that MapVendor writes for markers and paths, without a page. The others
 * load real pages; in markerReportsBack a tap travels from the page to the form as an event, and
 * the form's script notes it for the test to read. Pages take time to load, so the bench is
 * stepped and settled between the actions.
 */
#include "engine/app/AppManager.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/WebView.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Pan.h"
#include "samples/widgets/Maps.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/map/MapClasses.h"
#include "widgets/map/page/MapVendor.h"
#include "widgets/map/page/baseMapView.h"
#include "widgets/map/place/PostalAtom.h"

#include <QRandomGenerator>
#include <QTest>

class tst_WebMaps : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerMapClasses(); }
    void scriptTexts();
    void pictureStandsOnceInThePage();
    void markerReportsBack_data();
    void markerReportsBack();
    void dragsStayWithTheMap();
    void postalSearchGoesOnInItsNewSize();
};

// The one marker has no title, a backslash in its form path and blanks in its parameter. The path
// comes out as a/b and the parameter as A$1 for both vendors, while the missing title gets a
// default text from Kakao and stays empty for Naver. Of the two path items, the one at 0, 5 is
// left out.
void tst_WebMaps::scriptTexts()
{
    const plat::Bench bench;
    const QList<VxMarker> markers{{{1, 2}, "", "", "a\\b", "A $ 1"}};
    QCOMPARE(MapVendor::Kakao.markerText(markers, "app"),
             "var latlng0 = new kakao.maps.LatLng(1.000000, 2.000000);var strTitle = '상세폼보기';"
             "placeMarker(latlng0, map, \"상세폼보기\", \"a/b\", \"A$1\", \"1.000000\", \"2.000000\");");
    QVERIFY(MapVendor::Naver.markerText(markers, "app")
                .endsWith("map, \"\", \"a/b\", \"A$1\", \"1.000000\", \"2.000000\", \"(null)\");"));
    QCOMPARE(MapVendor::TMap.pathText({{{0, 5}}, {{1, 2}}}),
             "var polyline = new Tmapv2.Polyline({map : map,path : [new Tmapv2.LatLng(1.000000, 2.000000)],"
             "strokeColor : '#0000FF',});");
}

// The web engine takes pages of at most 2 MB.
void tst_WebMaps::pictureStandsOnceInThePage()
{
    const plat::Bench bench;
    QImage photo(400, 400, QImage::Format_RGB32);
    // Random pixels hardly compress, so this picture is several hundred thousand bytes as a PNG
    // and 100 copies would burst the page. The limit of 100,000 characters below also demands that
    // the one copy be made smaller. The seed keeps the picture the same in each run.
    QRandomGenerator(1).fillRange(reinterpret_cast<quint32 *>(photo.bits()), photo.sizeInBytes() / 4);
    FileLib::makeFile(AppManager::getAbsolutePath("app", "@GALLERY:/photo.png"), plat::png(photo));
    const QList<VxMarker> markers(100, {.place = {1, 2}, .markerImage = "@GALLERY:/photo.png"});
    const QString small = MapVendor::Kakao.markerText(markers, "app");
    QCOMPARE(small.count("data:image/png"), 1);
    QVERIFY2(small.size() < 100'000, qPrintable(QString::number(small.size())));
    // The markers name the picture by a variable, here image0, instead of carrying its data.
    QVERIFY(small.endsWith("\"2.000000\", image0);"));
    QCOMPARE(MapVendor::Naver.markerText(markers, "app").count("data:image/png"), 1);
}

void tst_WebMaps::markerReportsBack_data()
{
    QTest::addColumn<int>("classId");
    QTest::addColumn<QString>("vendor");
    QTest::addColumn<int>("loads");
    QTest::newRow("kakao") << 674 << "kakao" << 0;
    QTest::newRow("naver alone tells that it has loaded, once") << 672 << "naver" << 1;
    QTest::newRow("tmap") << 676 << "tmap" << 0;
}

void tst_WebMaps::markerReportsBack()
{
    QFETCH(int, classId);
    QFETCH(QString, vendor);
    QFETCH(int, loads);
    TestServer server;
    // Serves as the script of each vendor; a click anywhere is one on the marker.
    server.on("/key", TestServer::Reply(R"(
        class Plain { addListener() {} }
        class Marker { addListener(name, hear) { document.addEventListener(name, hear); } }
        var events = {addListener: (target, name, hear) => target.addListener(name, hear)};
        var Tmapv2 = {Map: Plain, LatLng: Plain, Marker, MarkerImage: Plain, Size: Plain,
                      MapTypeId: {}, event: events, Event: events};
        var kakao = {maps: Tmapv2}, naver = kakao;)",
                                        "text/javascript"));
    plat::Bundle::setProperty("map." + vendor + ".script", server.url("/"));
    sample::Form description("Map");
    auto &map = description.add<sample::KakaoMapView>("MAP", {0, 0, 300, 300});
    // The Kakao record serves for each vendor: the class id is swapped, and the id of its
    // attributes has to be one higher.
    map.id = classId;
    map.attrib.id = classId + 1;
    map.attrib.appkey = "key";
    // The title holds quotes and a closing script tag, which would break the page if they were not
    // escaped. The parameter has to come back letter for letter, so %41 must not turn into A on
    // the way.
    description.script.text = R"(
        var heard = "";
        var loads = 0;
        on MAP.1522() { loads = loads + 1; }
        on MAP.1527(latitude, longitude, text) { heard = latitude & " " & text; }
        on MAP.click() { var all; all.2(CreateAnnotation(1, 2, "@GALLERY:/pin.png", "'\"</script>//#PATH", "", "A$\"가&=?%41")); MAP.808 = all; })";
    TestForm form(std::move(description));
    FileLib::makeFile(AppManager::getAbsolutePath("", "@GALLERY:/pin.png"),
                      plat::png(QImage(50, 50, QImage::Format_RGB32)));
    form.open();
    form.bench.step();
    form.bench.settle();
    form.find<CAtom>("MAP")->raiseEvent(53);
    form.bench.step();
    form.bench.settle();
    const auto tapAndHear = [&form] { // a page takes no taps until the engine has drawn it
        form.bench.tap(form.find<CAtom>("MAP")->getAtomView());
        form.bench.step();
        return form.value("heard");
    };
    QTRY_COMPARE_WITH_TIMEOUT(tapAndHear(), "1.000000 A$\"가&=?%41", kPatience);
    // Checked last, when the page has also taken its marker, so that a second report of loading
    // would be counted.
    QCOMPARE(form.value("loads").toInt(), loads);
}

// A form that scrolls would take them.
void tst_WebMaps::dragsStayWithTheMap()
{
    TestForm form;
    plat::View *around = form.add<KakaoMapView>()->getAtomView();
    form.bench.settle();
    bool isTaken = false;
    // The surrounding view gets a pan of its own, as a scrolling form would have; the drag starts
    // on the map and must not set it off.
    around->addGesture<plat::Pan>()->onChange = [&](plat::Gesture &) { isTaken = true; };
    form.bench.drag(around, {0, 25});
    QVERIFY(!isTaken);
}

void tst_WebMaps::postalSearchGoesOnInItsNewSize()
{
    TestForm form;
    auto *search = form.add<PostalAtom>();
    const auto page = [search] {
        return dynamic_cast<plat::WebView *>(search->getOwnView()->views().front()->views().front());
    };
    form.bench.settle();
    // The title exists in the running page alone. If the new width made the page load again, it
    // would be lost, whereas innerWidth shows that the size did arrive.
    page()->run("document.title = 'half typed'");
    form.bench.settle();
    search->setProperty(MemberId::Width, {}, VariantX(150));
    form.bench.step();
    form.bench.settle();
    QCOMPARE(page()->read("document.title + ' ' + innerWidth"), "half typed 150");
}

static const TestCase s_case = testCase<tst_WebMaps>();
#include "tst_WebMaps.moc"
