/*
 * Checks the native map widget on a form with a map and two inputs. Tiles are tested first as
 * plain arithmetic, then with a TestServer that knows one tile and lets the others fail. Markers
 * and paths are set by scripts when the form opens, and taps, drags, pixels and script variables
 * show what became of them. The last test skips the tap and hands a marker's parameter straight to
 * the native view.
 */
#include "engine/script/objects/GeoPointServer.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Maps.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestOpener.h"
#include "support/TestServer.h"
#include "widgets/input/InputClasses.h"
#include "widgets/map/MapClasses.h"
#include "widgets/map/MapView.h"
#include "widgets/map/native/TileOverlay.h"
#include "widgets/map/native/VxMapView.h"

#include <QTest>

namespace {

// A map of 256 points around 37.5, 127 at level 10, with the inputs A and B.
sample::Form mapForm(const QString &script = {})
{
    sample::Form form("Map");
    auto &map = form.add<sample::GoogleMapView>("MAP", {0, 0, 256, 256});
    map.attrib.latitude = 37.5;
    map.attrib.longitude = 127;
    map.attrib.zoomLevel = 10;
    form.add<sample::Input>("A", {0, 300, 200, 40});
    form.add<sample::Input>("B", {0, 350, 200, 40});
    form.script.text = script;
    return form;
}

VxMapView *nativeView(const TestForm &form)
{
    // The native map has to be the last child of the widget's view; with another view there the
    // cast gives null.
    return dynamic_cast<VxMapView *>(form.find<MapView>("MAP")->getAtomView()->views().back());
}

} // namespace

class tst_MapView : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerMapClasses();
    }
    // Qt calls this before each test, so the tile address that tilesComeInTheBackground sets does
    // not reach the tests after it.
    void init() { plat::Bundle::setProperty("map.standard.tiles", ""); }
    void tilesOfRectangle();
    void tilesComeInTheBackground();
    void tapsAndDrags();
    void pathReplacesMarkers();
    void parameter_data();
    void parameter();
};

// At scale 0.5 a tile of 256 pixels spans 512 map points, so a rectangle at 512, 1024 starts in
// tile 1, 2. An edge that just touches the next tile does not count, but one point more does. The
// huge rectangle has to be cut down to the single tile of the whole world.
void tst_MapView::tilesOfRectangle()
{
    const auto paths = [](const QRectF &rect, double scale) {
        QStringList all;
        for (const ImageTile &tile : TileOverlay::tilesInMapRect(rect, scale))
            all << tile.imagePath();
        return all.join(' ');
    };
    QCOMPARE(paths({512, 1024, 512, 512}, 0.5), "x=1&y=2&z=19");
    QCOMPARE(paths({512, 1024, 513, 512}, 0.5), "x=1&y=2&z=19 x=2&y=2&z=19");
    QCOMPARE(paths({-1e9, -1e9, 4e9, 4e9}, 1e-9), "x=0&y=0&z=0");
}

void tst_MapView::tilesComeInTheBackground()
{
    TestServer server;
    QImage green(256, 256, QImage::Format_RGB32);
    green.fill(Qt::green);
    // Tile 873, 396 holds the centre, 37.5, 127. The map reaches over into column 872 and row 397,
    // hence the four requests expected below, three of them failing.
    server.on("/10/873/396", TestServer::Reply(plat::png(green), "image/png")); // the tiles around this one fail
    plat::Bundle::setProperty("map.standard.tiles", server.url("/{z}/{x}/{y}"));
    TestForm form(mapForm());
    form.open();
    form.bench.step();
    form.bench.settle();
    form.bench.step(4);
    const QPointF middle = nativeView(form)->map({128, 128}, nullptr);
    QCOMPARE(form.bench.pixel(middle.x(), middle.y()), QColor(Qt::green));
    // The picture is already drawn at this point, but the event may come only after the longer
    // wait that follows.
    QCOMPARE(form.raisedCount(1522), 0);
    form.bench.step(20);
    QCOMPARE(form.raisedCount(1522), 1);
    QCOMPARE(server.requests().size(), 4);
    form.bench.drag(nativeView(form), {-20, 0});
    form.bench.settle();
    QCOMPARE(server.requests().size(), 7); // once more for the three that have failed
}

// The 7 in the array is no annotation and has to be skipped. Neither the write of a plain 5 nor
// the second initControl may remove the marker, which the tap then has to hit.
void tst_MapView::tapsAndDrags()
{
    TestForm form(mapForm(R"(
        var heard = "";
        on open() { var all; all.2(CreateAnnotation(36, 128, "missing.png", "Shop", "Form", "A$1")); all.2(7); MAP.808 = all; }
        on MAP.click(latitude, longitude) { heard = heard & longitude & ";"; }
        on MAP.1527(latitude, longitude, text) { heard = heard & latitude & text & ";"; })"));
    form.open();
    form.bench.step(1);
    form.find<MapView>("MAP")->setProperty(808, {}, 5); // no array
    form.find<MapView>("MAP")->initControl();           // as after a change of size
    form.bench.tap(nativeView(form), {128, 110});
    form.bench.step(1);
    QCOMPARE(form.value("heard").mid(10), ";36.000000A$1;");
    // The first ten characters are the longitude of the click. At level 10 one point is about
    // 0.0014 degrees, so the tolerance allows an error of one point.
    QVERIFY(qAbs(form.value("heard").left(10).toDouble() - 128) < 0.002);

    form.bench.drag(nativeView(form), {-100, 0}, 2.2);
    VariantX centre;
    form.find<MapView>("MAP")->getProperty(26, {}, centre);
    const double points = (centre.objectAs<GeoPointServer>()->longitude() - 128) / 360 * (256 << 10);
    QVERIFY2(points > 80 && points <= 100, qPrintable(QString::number(points))); // its first points only start the drag
}

// The path holds two points and a route, and the marker set before it must be gone: reading the
// markers back gives two, not one.
void tst_MapView::pathReplacesMarkers()
{
    TestForm form(mapForm(R"(
        var count = 0;
        on open() {
            var all; all.2(CreateAnnotation(0, 10, "", "", "", "")); MAP.808 = all;
            var path; path.2(MapGeoPoint(0, 0)); path.2(MapGeoPoint(0, 10)); path.2(CreateRoute(999, 10)); MAP.829 = path;
            all = MAP.808; count = all.count;
        })"));
    form.open();
    form.bench.step(1);
    QCOMPARE(form.value("count"), "2");
    const QPointF onLine = nativeView(form)->map({128, 110}, nullptr);
    const QColor colour = form.bench.pixel(onLine.x(), onLine.y());
    QVERIFY(colour.blue() > 240 && colour.red() < 60);
}

// The text is split at commas, and a piece without a $ is joined to the value before it, but just
// once: A$1,2,3 gives 1,2 and loses the 3. Of the bad items, A$1$2 has two signs, A$ no value, $1
// no name, and C is not on the form.
void tst_MapView::parameter_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("handed");
    QTest::newRow("a value holds a comma") << "A$1,2,B$3"
                                           << "A=1,2 B=3";
    QTest::newRow("but only one") << "A$1,2,3"
                                  << "A=1,2";
    QTest::newRow("blanks go") << " A\t$ x y "
                               << "A=x y";
    QTest::newRow("bad items are skipped") << "A$1$2,A$,$1,C$1,B$2"
                                           << "B=2";
    QTest::newRow("nothing") << ""
                             << "";
}

void tst_MapView::parameter()
{
    QFETCH(QString, text);
    QFETCH(QString, handed);
    TestOpener opener;
    TestForm form(mapForm());
    form.open();
    nativeView(form)->onOpenForm({.formPath = "Shop", .parameter = text});
    QCOMPARE(opener.values.join(' '), handed);
}

static const TestCase s_case = testCase<tst_MapView>();
#include "tst_MapView.moc"
