/*
 * Drives the layer with simulated fingers and script calls, then looks at its objects, the pixels
 * of the screen and the saved picture. Layer builds a new stage for a test, with the canvas in the
 * top left corner, so a point of the screen is the same point of the canvas until something zooms
 * or scrolls. A test usually turns on editing, presses a tool by its title and draws with
 * stroke(), where a single point is a tap.
 */
#include "Finger.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Slider.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollView.h"
#include "support/TestCase.h"
#include "widgets/picture/layer/LayerNumberDraw.h"
#include "widgets/picture/layer/LineDraw.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"
#include "widgets/picture/layer/ScanLayerView.h"
#include "widgets/picture/signature/VxColorPicker.h"

#include <QTest>

using plat::Screen;
using namespace Qt::StringLiterals;

namespace {

// A layer of 700 x 400 over a white photo, at the top of a form that scrolls.
struct Layer
{
    // The root controller comes first, because the form goes into its view. The photo has the size
    // of the layer and is shown unscaled.
    Layer()
    {
        plat::Controller::setRoot(std::make_shared<plat::Controller>());
        form = plat::Controller::root()->view()->add<plat::ScrollView>(bench.screen().bounds());
        form->setContent({768, 3000});
        view = form->add<ScanLayerView>(QRectF(0, 0, 700, 400));
        view->setScanImage(plat::decoded(plainPicture(Qt::white, {700, 400})));
        // Lets the layer hold the form still during a stroke. Tests read form->scrolls to see that
        // scrolling was given back.
        view->setScrollable = [this](bool on) { form->scrolls = on; };
        view->getMainViewController = plat::Controller::root;
        view->showColorPicker = [](ScanLayerView &asker) { VxColorPicker::openFor(*plat::Controller::root(), asker); };
    }
    void press(const QString &title) { bench.tap(buttonTitled(title)); }
    void edit()
    {
        view->onActionForScripMode(true);
        press("편집");
    }
    ScanLayerDrawView &canvas() const { return view->drawView(); }
    plat::ScrollView &zoomer() const { return *shown<plat::ScrollView>(*view).first(); }
    int count() const { return int(canvas().drawObjectArray().size()); }
    // The cast throws for an object of another kind, so at() checks the kind as well.
    template <class Kind = RectDraw> Kind &at(int index)
    {
        return dynamic_cast<Kind &>(*canvas().drawObjectArray().at(index));
    }
    void add(std::initializer_list<VariantX> args)
    {
        canvas().addDrawObject(CVarArrayX::arguments(args));
        canvas().redraw();
    }
    // Covers x to x + 60 and 100 to 140, with a red border of width 2.
    void addBox(int group, int x, bool selectable = true)
    {
        add({group, selectable, true, u"사각형"_s, x, 100, 60, 40, 2, u"255,0,0"_s});
    }
    void addMarker(int number) { add({0, true, true, u"번호"_s, 0, 300, 30, 30, 1, u""_s, number}); }

    plat::Bench bench{{.screen = {768, 1024}, .tablet = true}};
    plat::ScrollView *form;
    ScanLayerView *view;
};

} // namespace

class tst_ScanLayerView : public QObject
{
    Q_OBJECT

private slots:
    void toolbar();
    void dialogsInAnInnerForm();
    void drawsAndSelects();
    void handles_data();
    void handles();
    void freeLineFollowsItsBox();
    void text();
    void groups();
    void twoFingers();
    void scriptShapes_data();
    void scriptShapes();
    void sections();
    void turnedPicture();
    void zoomAndSave();
};

void tst_ScanLayerView::toolbar()
{
    Layer layer;
    QByteArray saved;
    layer.view->setLayerObjectData = [&](const QByteArray &blob) { saved = blob; };
    QVERIFY(!buttonTitled("툴바"));
    layer.bench.hold(layer.view);
    layer.press("툴바");
    QVERIFY(buttonTitled("접기") && !buttonTitled("선")->isEnabled());
    layer.press("편집");
    layer.press("두께");
    plat::pressBackKey();
    QVERIFY(shown<plat::Slider>(Screen::root()).isEmpty());
    layer.press("두께");
    layer.bench.drag(shown<plat::Slider>(Screen::root()).first(), {200, 0});
    layer.press(plat::Bundle::text("OK"));
    layer.press("색상");
    layer.bench.drag(shown<plat::Slider>(Screen::root()).first()->parentView()->views()[2], {150, 0});
    layer.press(plat::Bundle::text("OK"));
    layer.press("선");
    stroke({{100, 200}, {300, 200}});
    // Three below the middle of the line, which a thin line would leave white.
    QCOMPARE(layer.bench.pixel(200, 203), Qt::red);
    layer.press("완료");
    // One line takes 4 bytes for the count, 4 for the tag, 45 for the common fields and 16 for the
    // end point.
    QCOMPARE(saved.size(), 69);

    layer.view->hideToolbar();
    QVERIFY(shown<plat::Button>(*layer.view).isEmpty());
    QCOMPARE(layer.zoomer().maxZoom, 2);
    stroke({{100, 300}, {300, 300}});
    QCOMPARE(layer.count(), 1);
}

void tst_ScanLayerView::dialogsInAnInnerForm()
{
    Layer layer;
    const auto inner = std::make_shared<plat::Controller>();
    plat::Controller::root()->view()->insert(inner->view());
    inner->view()->setFrame({50, 500, 400, 200});
    layer.view->getMainViewController = [&inner] { return inner.get(); };
    layer.view->showColorPicker = [&inner](ScanLayerView &asker) { VxColorPicker::openFor(*inner, asker); };
    layer.edit();
    for (const QString &tool : {u"두께"_s, u"색상"_s}) {
        layer.press(tool);
        QVERIFY(!shown<plat::Slider>(Screen::root()).isEmpty());
        layer.press(plat::Bundle::text("OK")); // which a smaller view would not let the finger reach
        QVERIFY(shown<plat::Slider>(Screen::root()).isEmpty());
    }
}

void tst_ScanLayerView::drawsAndSelects()
{
    Layer layer;
    layer.edit();
    layer.press("선");
    // 14 across and 14 up is too short, and no line is kept.
    stroke({{100, 300}, {114, 286}});
    QCOMPARE(layer.count(), 0);
    stroke({{100, 300}, {100, 250}, {100, 200}}); // at once, and the way that the form scrolls
    QCOMPARE(layer.form->offset(), QPointF());
    QVERIFY(layer.form->scrolls);
    const auto &line = layer.at<LineDraw>(0);
    QCOMPARE(QLineF(line.point, line.endPoint), QLineF(100, 300, 100, 200));

    // The line stands at x = 100. A tap 7 beside it misses, one 6 beside it selects.
    stroke({{107, 250}});
    QVERIFY(!line.edit);
    stroke({{106, 250}});
    QVERIFY(line.edit);
    // Starts 2 off the end point (100, 200), which jumps to the finger at (150, 100). The next
    // stroke starts far from the line, yet it moves the selected line by (20, 10) instead of
    // drawing: the ends come to (120, 310) and (170, 110).
    stroke({{102, 202}, {150, 100}});
    stroke({{400, 300}, {420, 310}});
    QCOMPARE(QLineF(line.point, line.endPoint), QLineF(120, 310, 170, 110));
    layer.press("삭제");
    QCOMPARE(layer.count(), 0);

    Screen::press({300, 300}); // a finger may rest before it draws
    layer.bench.step(1);
    Screen::move({400, 300});
    Screen::release();
    QCOMPARE(layer.count(), 1);
}

// The drags work on a box from (100, 100) to (160, 140).
void tst_ScanLayerView::handles_data()
{
    QTest::addColumn<QPointF>("from");
    QTest::addColumn<QRectF>("box"); // after a drag by (80, 20)
    QTest::newRow("inside moves") << QPointF(130, 120) << QRectF(180, 120, 60, 40);
    // The left edge goes to 180 while the right one stays at 160, and the width is kept as -20.
    QTest::newRow("left passes right") << QPointF(100, 120) << QRectF(180, 100, -20, 40);
    QTest::newRow("top") << QPointF(130, 100) << QRectF(100, 120, 60, 20);
    QTest::newRow("top right") << QPointF(160, 100) << QRectF(100, 120, 140, 20);
    // A touch 4 outside the corner (160, 140) still takes it. The corner goes to the finger at
    // (244, 164), which makes the box 144 x 64.
    QTest::newRow("corner from outside") << QPointF(164, 144) << QRectF(100, 100, 144, 64);
}

void tst_ScanLayerView::handles()
{
    QFETCH(QPointF, from);
    QFETCH(QRectF, box);
    Layer layer;
    layer.addBox(0, 100);
    layer.edit();
    stroke({{130, 120}});
    stroke({from, from + QPointF(80, 20)});
    QCOMPARE(layer.at(0).box(), box);
    // A reversed box must still be hit: from 180 to 160 the centre is 170. The corner itself is no
    // hit.
    QVERIFY(layer.at(0).isTouches(box.center()) && !layer.at(0).isTouches(box.topLeft()));
}

// The first stroke is a V whose box runs from 100 to 200 both ways. Pulling the right edge to 300
// doubles the width, so at height 150 the right arm moves from x = 175 to 250. The flat line has a
// box of height 0 and must be drawn all the same.
void tst_ScanLayerView::freeLineFollowsItsBox()
{
    Layer layer;
    layer.edit();
    layer.canvas().changeLineWidth(6);
    layer.press("펜");
    stroke({{100, 100}, {150, 200}, {200, 100}});
    stroke({{100, 300}, {200, 300}}); // without height
    stroke({{150, 150}});
    stroke({{200, 150}, {300, 150}});
    QCOMPARE(layer.bench.pixel(250, 150), Qt::black);
    QCOMPARE(layer.bench.pixel(175, 150), Qt::white);
    QCOMPARE(layer.bench.pixel(150, 300), Qt::black);
}

// A typed text waits for the next touch, which sets its top left corner. Choosing another tool
// drops it, and a tap selects again.
void tst_ScanLayerView::text()
{
    Layer layer;
    layer.edit();
    layer.press("T");
    plat::answer(0, "Dent");
    layer.bench.step(1);
    stroke({{50, 60}});
    const QSizeF size = plat::textSize("Dent", plat::systemFont(15));
    QCOMPARE(layer.at(0).box(), QRectF({50, 60}, size + QSizeF(20, 0)));
    stroke({{200, 200}, {300, 300}}); // no text waits any more
    QCOMPARE(layer.count(), 1);
    stroke({{55, 65}});
    QVERIFY(layer.at(0).edit);

    layer.press("T");
    plat::answer(0, "Given up");
    layer.bench.step(1);
    layer.press("선");
    stroke({{55, 65}});
    QVERIFY(layer.at(0).edit);
}

// The third box lies over the first but cannot be selected. Dragging the first by 20 takes the
// second along and leaves the third at 110.
void tst_ScanLayerView::groups()
{
    Layer layer;
    layer.addBox(3, 100);
    layer.addBox(3, 200);
    layer.addBox(3, 110, false);
    layer.edit();
    stroke({{130, 120}});
    stroke({{130, 120}, {150, 120}});
    const auto lefts = [&] { return QList{layer.at(0).minX, layer.at(1).minX, layer.at(2).minX}; };
    QCOMPARE(lefts(), QList<float>({120, 220, 110}));
    layer.press("ㅇ"); // the group must not follow the next stroke
    stroke({{400, 200}, {500, 300}});
    QCOMPARE(lefts(), QList<float>({120, 220, 110}));

    // Deleting takes one object even out of a group: the stroke before made four, and three are
    // left.
    stroke({{250, 120}});
    layer.press("삭제");
    QCOMPARE(layer.count(), 3);
    // The script's call reaches the whole group, the unselectable box included. The colour is read
    // despite the space and the fourth number.
    layer.canvas().changeDrawObjectInfo(CVarArrayX::arguments({3, u""_s, u"0, 0,255,9"_s}));
    QCOMPARE(layer.at(1).lineColor.toColor(), Qt::blue);
    stroke({{130, 120}});
    layer.canvas().changeDrawObjectInfo(CVarArrayX::arguments({3, u"삭제"_s}));
    // The canvas must let go of the deleted selection, so that this stroke draws. Three objects
    // less two of the group, plus the new one, make 2.
    stroke({{400, 200}, {500, 300}});
    QCOMPARE(layer.count(), 2);
}

void tst_ScanLayerView::twoFingers()
{
    Layer layer;
    // The fingers go from 100 apart to 300. The second one moves on after the first has left,
    // which must not count as a stroke of its own.
    const auto spread = [] {
        Screen::press({300, 200}, 0);
        Screen::press({400, 200}, 1);
        for (int step = 1; step <= 10; ++step)
            Screen::move({400.0 + 20 * step, 200}, 1);
        Screen::release(0);
        Screen::move({600, 300}, 1);
        Screen::release(1);
    };
    layer.edit();
    layer.press("선");
    spread();
    QCOMPARE(layer.count(), 0);
    QCOMPARE(layer.zoomer().zoom(), 1);
    QVERIFY(layer.form->scrolls);

    Screen::press({300, 200});
    Screen::move({400, 300});
    Screen::cancel();
    QCOMPARE(layer.count(), 0);
    QVERIFY(layer.form->scrolls);

    layer.press("확/축");
    spread();
    QCOMPARE(layer.zoomer().zoom(), 2);
}

// The number of values and the kind decide whether the second pair is an end point or a size. An
// invalid colour marks a call that adds nothing.
void tst_ScanLayerView::scriptShapes_data()
{
    QTest::addColumn<QStringList>("args"); // from the kind on
    QTest::addColumn<QPointF>("end");
    QTest::addColumn<QColor>("colour");
    const auto row = [](const char *name, const QString &args, QPointF end, QColor colour) {
        QTest::newRow(name) << args.split(' ') << end << colour;
    };
    const QSizeF text = plat::textSize("Hi", plat::systemFont(30));
    row("a line has two points", "선 10 20 110 220 2 255,0,0", {110, 220}, Qt::red);
    // The pair is a size here: 10 + 110 and 20 + 220. A colour of two numbers falls back to black.
    row("a box has a size", "사각형 10 20 110 220 2 255,0", {120, 240}, Qt::black);
    row("a short call has two points", "원 10 20 110 220 2", {110, 220}, Qt::black);
    // Without a given margin the box is 20 wider than the text: 10 + 20 + its width.
    row("short text", "텍스트 10 20 30 0,0,255 Hi", {30 + text.width(), 20 + text.height()}, Qt::blue);
    // The margins are given as 5 and 6, so the right edge is 10 + 20 + 5 plus the text width. 30.9
    // counts as font size 30.
    row("long text", "텍스트 10 20 5 6 30.9 0,0,255 Hi", {35 + text.width(), 26 + text.height()}, Qt::blue);
    row("caption", "이미지텍스트 10 20 5 6 0 missing Hi 12 0,255,0", {15, 26}, Qt::green);
    row("unknown kind", "펜 10 20 110 220 2 255,0,0", {}, {});
}

void tst_ScanLayerView::scriptShapes()
{
    QFETCH(QStringList, args);
    QFETCH(QPointF, end);
    QFETCH(QColor, colour);
    Layer layer;
    auto values = CVarArrayX::arguments({0, true, true});
    for (const QString &text : args)
        values.add(text);
    // Element 0 holds the number of elements behind it, which the loop has changed.
    values.setAt(0, values.getSize() - 1);
    layer.canvas().addDrawObject(values);
    QCOMPARE(layer.count(), colour.isValid());
    if (!colour.isValid())
        return;
    const auto &object = layer.at<DrawObject>(0);
    QCOMPARE(object.drawType == DrawType::Line ? layer.at<LineDraw>(0).endPoint : layer.at(0).box().bottomRight(), end);
    QCOMPARE(object.lineColor.toColor(), colour);
}

// A marker opens a section that runs to the next marker. Hiding 5 therefore hides the box at 200,
// but not those at 100 and 300.
void tst_ScanLayerView::sections()
{
    Layer layer;
    layer.addBox(0, 100);
    layer.addMarker(5);
    layer.addBox(0, 200);
    layer.addMarker(2);
    layer.addBox(0, 300);
    layer.canvas().setObjectHidden(true, 5);
    QCOMPARE(layer.bench.pixel(130, 100), Qt::red);
    QCOMPARE(layer.bench.pixel(230, 100), Qt::white);
    QCOMPARE(layer.bench.pixel(330, 100), Qt::red);
    layer.edit();
    stroke({{230, 120}});
    QVERIFY(!layer.at(2).edit);
    layer.press("번호");
    stroke({{400, 200}, {440, 240}});
    // The new marker gets 3, neither one more than the highest, 5, nor the free 1.
    QCOMPARE(layer.at<LayerNumberDraw>(5).layerIndex, 3);
    // Marker 2 takes the box of its section with it, so 6 - 2 = 4 are left. There is no marker 9,
    // and nothing happens.
    layer.canvas().deleteLayerNumberDrawObject(2);
    layer.canvas().deleteLayerNumberDrawObject(9);
    QCOMPARE(layer.count(), 4);
}

void tst_ScanLayerView::turnedPicture()
{
    Layer layer;
    QImage flag(100, 2, QImage::Format_RGB32);
    // x counts all 200 pixels, two to a column: columns 0 to 49 turn red, the others blue.
    for (int x = 0; x < 200; ++x)
        flag.setPixelColor(x / 2, x % 2, x < 100 ? Qt::red : Qt::blue);
    const QString path = plat::Device::temporary() + "/flag.png";
    QVERIFY(FileLib::makeFile(path, plat::png(flag)));
    layer.add({0, true, true, u"이미지텍스트"_s, 100, 200, 100, 60, true, path, u"Flag"_s, 0, u""_s});
    layer.edit();
    QVERIFY(!buttonTitled("회전"));
    stroke({{150, 230}});
    layer.press("회전");
    // A quarter turn to the left that keeps the bottom left corner at (100, 260). Width and height
    // change places, and the red left half comes to the bottom.
    QCOMPARE(layer.at(0).box(), QRectF(100, 160, 60, 100));
    QCOMPARE(layer.bench.pixel(130, 180), Qt::blue);
    QCOMPARE(layer.bench.pixel(130, 240), Qt::red);
    stroke({{500, 300}});
    QVERIFY(!buttonTitled("회전"));
}

// A photo of 2100 x 600 shrinks to a third and takes the rows 100 to 300 of the layer. The red one
// is set first to show that the green one replaces it.
void tst_ScanLayerView::zoomAndSave()
{
    Layer layer;
    layer.view->setScanImage(plat::decoded(plainPicture(Qt::red, {2100, 600})));
    layer.view->setScanImage(plat::decoded(plainPicture(Qt::green, {2100, 600})));
    layer.zoomer().setZoom(2);
    layer.zoomer().setOffset({100, 100});
    layer.edit();
    layer.canvas().changeLineWidth(4);
    layer.press("선");
    // With zoom 2 and offset (100, 100) the touch at (100, 300) is the canvas point (200 / 2, 400
    // / 2) = (100, 200). The width of 4 covers 8 rows of the screen, 296 to 304.
    stroke({{100, 300}, {300, 300}});
    QCOMPARE(layer.bench.pixel(200, 303), Qt::black);

    const QString path = plat::Device::temporary() + "/layer.png";
    QVERIFY(!layer.view->saveImageWithPath(""));
    QVERIFY(layer.view->saveImageWithPath(path));
    const QImage saved(path);
    // The picture has the photo's width and the layer's shape, three times the canvas. The line
    // lies at 600 and is 12 wide, so it reaches 604 but not 608. Above the photo, which starts at
    // 300, the picture is transparent.
    QCOMPARE(saved.size(), QSize(2100, 1200));
    QCOMPARE(saved.pixelColor(450, 604), Qt::black);
    QCOMPARE(saved.pixelColor(450, 608), Qt::green);
    QCOMPARE(saved.pixelColor(450, 290).alpha(), 0);

    // A width of 30000 needs a height of about 17143, at four bytes a pixel.
    layer.view->setScanImage(plat::decoded(plainPicture(Qt::green, {30000, 1})));
    QVERIFY(!layer.view->saveImageWithPath(path)); // the picture would take 2 GB
}

static const TestCase s_case = testCase<tst_ScanLayerView>();
#include "tst_ScanLayerView.moc"
