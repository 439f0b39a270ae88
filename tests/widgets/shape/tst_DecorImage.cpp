/*
 * Opens a small form with a picture named LOGO and checks, mostly by single pixels, how it is
 * drawn, loaded, touched and dragged. addPicture() writes a picture into the form's description,
 * and Stage lets a test change that description before the form is built and opened. at() then
 * steps the bench and reads one colour. The usual picture is red on the left and green on the
 * right, so a colour tells which part of it, or which other picture, is at that point. The wait
 * view is one object shared by all tests, and its count tells how many downloads are still open.
 */
#include "engine/app/AppManager.h"
#include "foundation/dialogs/VxWaitView.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Keys.h"
#include "samples/widgets/Decorations.h"
#include "samples/widgets/PictureFields.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Gif.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "widgets/picture/PictureClasses.h"
#include "widgets/shape/DecorImage.h"
#include "widgets/shape/DecorImgAttrib.h"
#include "widgets/shape/ShapeClasses.h"

#include <QDir>
#include <QTest>

namespace {

// Member ids: 53 is the event counted in touches(), the other two are written with setProperty().
// The script in drop() uses 841 as a number too.
constexpr int clicked = 53, source = 265, draggable = 841;
const QColor red(Qt::red), green(Qt::green), blue(Qt::blue), white(Qt::white);

// 20 x 10 pixels: the left half in the first colour.
QByteArray picture(const QColor &left, const QColor &right)
{
    // The loop walks the pixels line by line: i = 27 is x 7, y 1 and gets the left colour, since 7
    // is below 10.
    QImage image(20, 10, QImage::Format_RGB32);
    for (int i = 0; i < 200; ++i)
        image.setPixelColor(i % 20, i / 20, i % 20 < 10 ? left : right);
    return plat::png(image);
}

// at() relies on the corner 20, 100 of the default rectangle. The path matters besides the bytes,
// as its extension decides whether a GIF moves.
sample::DecorImgAttrib &addPicture(sample::Form &form, const QString &name, const QRect &rect = {20, 100, 100, 60},
                                   const QByteArray &bytes = picture(red, green), const QString &path = "a.png")
{
    sample::DecorImgAttrib &attrib = form.add<sample::DecorImage>(name, rect).attrib;
    attrib.imageKey = form.gdi.add(sample::Picture{bytes, path});
    attrib.imagePath = path;
    return attrib;
}

// An open form of the app "test" with the picture LOGO.
struct Stage : TestForm
{
    using Change = std::function<void(sample::DecorImgAttrib &, sample::Form &)>;
    // The base class is built from the finished description, so the change is made before a member
    // of Stage exists. That is why described() is static.
    explicit Stage(const Change &change = {}) : TestForm(described(change))
    {
        appSetting->setAppId("test");
        // Creates missing parent folders as well, and does no harm when the folder is there
        // already. Tests put their local pictures into it.
        QDir().mkpath(folder());
        open();
        logo = find<DecorImage>("LOGO");
        bench.step();
    }
    static sample::Form described(const Change &change)
    {
        sample::Form form("Test");
        sample::DecorImgAttrib &attrib = addPicture(form, "LOGO");
        // Runs after LOGO was added, so pictures added by a test come later in the form and lie in
        // front of earlier ones.
        if (change)
            change(attrib, form);
        return form;
    }
    static QString folder() { return AppManager::getAppsPath() + "/test/assets/model_archive"; }
    // Counts from the corner of LOGO, also for other widgets: (25, 125) is (45, 225) on the page,
    // the middle of a picture at {20, 200, 50, 50}. The step draws what is pending, and time moves
    // on a little with it.
    QColor at(double x, double y) // in the widget
    {
        bench.step();
        return bench.pixel(20 + x, 100 + y);
    }

    DecorImage *logo;
};

} // namespace

class tst_DecorImage : public QObject
{
    Q_OBJECT

private slots:
    // Qt calls this once before the first test. The classes must be registered before a form with
    // such widgets is built.
    void initTestCase()
    {
        registerPictureClasses();
        registerShapeClasses();
    }
    void versions_data();
    void versions();
    void members_data();
    void members();
    void border();
    void animated();
    void levelTileAndIndicator();
    void localSource();
    void downloads();
    void failedDownloads();
    void touches();
    void drop_data();
    void drop();
    void returnsToWhereItStood();
    void dragsFromWhereItHasFlown();
};

void tst_DecorImage::versions_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("radius");
    // With -1 the form gets no version entry at all. The radius counts from version 102 on and
    // stays 0 in the others, although the description sets it to 20.
    for (const int version : {-1, 100, 101, 102})
        QTest::addRow("%d", version) << version << (version == 102 ? 20 : 0);
}

void tst_DecorImage::versions()
{
    QFETCH(int, version);
    QFETCH(int, radius);
    Stage stage([&](sample::DecorImgAttrib &attrib, sample::Form &form) {
        if (version >= 0)
            form.versions["__DecoImage"] = version;
        attrib.altText = "A logo";
        attrib.borderRadius = 20;
        // A widget after LOGO shows that reading the form goes on properly whatever the version of
        // the picture is.
        addPicture(form, "NEXT", {200, 100, 10, 10});
    });
    QVERIFY(stage.find<DecorImage>("NEXT"));
    QCOMPARE(stage.logo->getAttrib<DecorImgAttrib>()->borderRadius(), radius);
    // With radius 20 the corner's centre is (20, 20). The point (1, 1) is about 27 away from it,
    // outside the curve, so the page shows through.
    QCOMPARE(stage.at(1, 1), radius ? white : red);
}

void tst_DecorImage::members_data()
{
    using Writes = QList<QPair<int, int>>;
    QTest::addColumn<Writes>("writes");
    QTest::addColumn<QPoint>("redAt");
    QTest::addColumn<QPoint>("greenAt");
    QTest::newRow("stretched") << Writes{} << QPoint(2, 2) << QPoint(97, 57);
    // At its own size of 20 x 10 the picture fills x 80 to 100 and y 50 to 60. Its halves meet at
    // x 90, between the two points.
    QTest::newRow("own size, at the lower right")
        << Writes{{266, 1101}, {282, 1118}} << QPoint(85, 55) << QPoint(95, 55);
    // A picture that was not turned would fail at both points: it is green at the upper right and
    // red at the lower left.
    QTest::newRow("turned to the right") << Writes{{283, 1138}} << QPoint(97, 2) << QPoint(2, 57);
}

void tst_DecorImage::members()
{
    using Writes = QList<QPair<int, int>>;
    QFETCH(Writes, writes);
    QFETCH(QPoint, redAt);
    QFETCH(QPoint, greenAt);
    Stage stage;
    for (const auto &[id, number] : writes) {
        stage.logo->setProperty(id, {}, number);
        // Must leave the value just written alone, also when 282 itself was written: 1118 is still
        // read back.
        stage.logo->setProperty(282, {}, 5); // no placement: changes nothing
        VariantX value;
        stage.logo->getProperty(id, {}, value);
        QCOMPARE(value.toInt(), number);
    }
    QCOMPARE(stage.at(redAt.x(), redAt.y()), red);
    QCOMPARE(stage.at(greenAt.x(), greenAt.y()), green);
}

void tst_DecorImage::border()
{
    Stage stage([](sample::DecorImgAttrib &attrib, sample::Form &form) {
        attrib.penKey = form.gdi.add(sample::Pen{sample::argb(0, 0, 255), 0, 3});
        attrib.penFill = true;
    });
    // The border is set inwards: 1 is outside it, 5 is on the line and 9 is in the picture.
    QCOMPARE(stage.at(1, 30), white);
    QCOMPARE(stage.at(5, 30), blue);
    QCOMPARE(stage.at(9, 30), red);

    stage.logo->getAttrib<DecorImgAttrib>()->setSource(0, ""); // whatever the key 0 holds
    stage.logo->refresh();
    QCOMPARE(stage.at(5, 30), blue);
    // Without a picture the border stays, and the page shows inside it.
    QCOMPARE(stage.at(9, 30), white);
}

void tst_DecorImage::animated()
{
    Stage stage([](sample::DecorImgAttrib &, sample::Form &form) {
        // Both pictures have the same bytes. The extension, in capitals or not, makes this one
        // move, and the other stands still.
        addPicture(form, "MOVES", {20, 200, 50, 50}, sample::gif({50, 50}), "A.GIF");
        addPicture(form, "STANDS", {100, 200, 50, 50}, sample::gif({50, 50}), "a.png");
    });
    QCOMPARE(stage.at(25, 125), red);
    stage.bench.step(0.3);
    stage.find<DecorImage>("MOVES")->refresh(); // the GIF does not begin anew
    // A frame lasts 50 hundredths of a second. After 0.3 + 0.3 the second one is due; had
    // refresh() begun anew, 0.3 would still show the first.
    stage.bench.step(0.3);
    QCOMPARE(stage.at(25, 125), green);
    QCOMPARE(stage.at(105, 125), red);
}

void tst_DecorImage::levelTileAndIndicator()
{
    Stage stage([](sample::DecorImgAttrib &, sample::Form &form) {
        // Copying beyond the right edge widens the image from 20 to 40 pixels. The loop needs a
        // format with alpha to make the added half, x 20 to 39, transparent.
        QImage half = plat::decoded(picture(red, red)).copy(0, 0, 40, 10).convertToFormat(QImage::Format_ARGB32);
        for (int i = 0; i < 200; ++i)
            half.setPixel(20 + i % 20, i / 20, 0);
        addPicture(form, "decibel_top", {20, 200, 100, 50}, plat::png(half)).penFill = true;
    });
    stage.find<DecorImage>("decibel_top")->SubView()->setBackground(blue);
    QCOMPARE(stage.at(1, 125), red); // without border
    // 80 of 100 lies in the transparent half, where the background of the inner view shows.
    QCOMPARE(stage.at(80, 125), blue);

    stage.logo->setImage("Default");
    QVERIFY(stage.at(45, 30) != red);
    stage.logo->setImage("there is no such picture");
    // An unknown name brings back the form's own picture, whose left half covers x 40.
    QCOMPARE(stage.at(40, 30), red);
}

void tst_DecorImage::localSource()
{
    Stage stage;
    // A blue picture that does exist outside the folder. Were the name with ".." followed, LOGO
    // would turn blue instead of staying red.
    FileLib::makeFile(Stage::folder() + "/../outside.png", picture(blue, blue));
    QCOMPARE(stage.logo->setProperty(source, {}, QString("")), ScriptResult::NoRecord);
    for (const QString name : {"missing.png", "../outside.png", "ftp://host/a.png"}) {
        QCOMPARE(stage.logo->setProperty(source, {}, name), ScriptResult::Done);
        QCOMPARE(stage.at(10, 10), red);
    }
    // The second round rewrites the file under the same name, so a picture remembered by its name
    // alone would still be blue.
    for (const QColor &colour : {blue, green}) { // the same file with another picture
        FileLib::makeFile(Stage::folder() + "/my photo.png", picture(colour, colour));
        stage.logo->setProperty(source, {}, QString("my photo.png"));
        QCOMPARE(stage.at(10, 10), colour);
    }
}

void tst_DecorImage::downloads()
{
    TestServer server;
    server.on("/one/Main.QPM", TestServer::Reply(picture(blue, blue)));
    server.on("/two/moves.gif", TestServer::Reply::stream({}, "image/gif"));
    Stage stage;
    // Has the same name as the picture to be downloaded. Its 4 bytes must survive, so downloads go
    // to a folder of their own.
    FileLib::makeFile(Stage::folder() + "/Main.QPM", "form");
    stage.logo->setProperty(source, {}, server.url("/one/Main.QPM"));
    QCOMPARE(VxWaitView::sharedInstance()->count(), 1);
    stage.bench.settle();
    QCOMPARE(stage.at(10, 10), blue);
    QCOMPARE(QFileInfo(Stage::folder() + "/Main.QPM").size(), 4);

    stage.logo->setProperty(source, {}, server.url("/two/moves.gif?size=/../.."));
    stage.logo->setProperty(source, {}, server.url("/one/Main.QPM"));
    // The bench is stepped at each try, as the count changes while the form runs. It falls from 2
    // to 1 when the plain picture is there and the stream is still open.
    QTRY_COMPARE_WITH_TIMEOUT((stage.bench.step(), VxWaitView::sharedInstance()->count()), 1, kPatience);
    QTRY_COMPARE_WITH_TIMEOUT(server.streams("/two/moves.gif"), 1, kPatience);
    server.push("/two/moves.gif", sample::gif({50, 50})); // the first one comes last
    server.endStreams("/two/moves.gif");
    stage.bench.settle();
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
    // One file for each address: the picture fetched twice is there once, and the slashes in the
    // query cause no further file.
    QCOMPARE(QDir(Stage::folder() + "/webimage").entryList(QDir::Files).size(), 2);
    const QColor first = stage.at(10, 10);
    stage.bench.step(0.5);
    // The GIF arrived last and is shown. Its two frames take half a second each, so half a second
    // later the other one is due.
    QVERIFY(stage.at(10, 10) != first);
}

void tst_DecorImage::failedDownloads()
{
    TestServer server;
    server.on("/empty", "");
    server.on("/cut", TestServer::Reply::fault(TestServer::Reply::Cut));
    server.on("/silent", TestServer::Reply::fault(TestServer::Reply::Silent));
    Stage stage;
    // The wait ends after each failure and the old path stays, so the picture shown before is not
    // lost.
    for (const char *path : {"/missing", "/empty", "/cut"}) {
        stage.logo->setProperty(source, {}, server.url(path));
        stage.bench.settle();
        QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
        QCOMPARE(stage.logo->getAttrib<DecorImgAttrib>()->imagePath(), "a.png");
    }
    stage.logo->setProperty(source, {}, server.url("/silent"));
    // No answer will come, so closing the widget has to end the wait at once.
    stage.logo->closeAtom();
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
}

void tst_DecorImage::touches()
{
    Stage stage;
    plat::View *view = stage.logo->getAtomView();
    stage.bench.tap(view);
    stage.bench.step(0.2);
    QCOMPARE(stage.raisedCount(clicked), 1);

    stage.logo->setProperty(266, {}, 1197); // a tap enlarges the picture
    plat::View *page = stage.logo->getMainView();
    // at() adds 20 and 100 again, so this is the point 50 to the left of the page's centre: red in
    // the enlarged picture, white on the bare page.
    const QPointF middle = page->bounds().center() - QPointF(20 + 50, 100);
    stage.bench.tap(view);
    QCOMPARE(stage.at(middle.x(), middle.y()), red);
    stage.bench.tap(page);
    QCOMPARE(stage.at(middle.x(), middle.y()), white);
    stage.bench.tap(view);
    // The back key closes the enlarged picture just as a tap on the page does.
    plat::pressBackKey();
    QCOMPARE(stage.at(middle.x(), middle.y()), white);

    stage.logo->getAttrib()->setDisabled(true);
    stage.bench.tap(view);
    stage.bench.step(0.2);
    QCOMPARE(stage.at(middle.x(), middle.y()), white);
    // Still the click from the beginning: neither the taps that enlarged the picture nor the one
    // on the disabled widget raised another.
    QCOMPARE(stage.raisedCount(clicked), 1);
}

void tst_DecorImage::drop_data()
{
    QTest::addColumn<QList<int>>("switches");
    QTest::addColumn<QPointF>("way");
    QTest::addColumn<QString>("heard");
    QTest::addColumn<double>("seconds");
    // LOGO comes to lie at x 20, exactly on BACK and 40 beside FRONT. That is less than half the
    // width, 50, so the front one wins.
    QTest::newRow("the front one of two") << QList{1} << QPointF(0, 200) << "LOGO>FRONT" << 0.3;
    QTest::newRow("an input for pictures") << QList{1} << QPointF(200, 0) << "LOGO>PHOTO" << 0.3;
    // At x 10 the distance to FRONT is 50, just half its width, and BACK, 10 away, takes the drop.
    QTest::newRow("half its width is too far") << QList{1} << QPointF(-10, 200) << "LOGO>BACK" << 0.3;
    QTest::newRow("hidden pictures and shapes take nothing") << QList{1} << QPointF(0, 400) << "" << 0.3;
    QTest::newRow("so slowly that it is a long press first") << QList{1} << QPointF(0, 200) << "LOGO>FRONT" << 15.0;
    // One switch off is enough, however often dragging was switched on.
    QTest::newRow("switched on twice, and off") << QList{1, 1, 0} << QPointF(0, 200) << "" << 0.3;
}

void tst_DecorImage::drop()
{
    QFETCH(QList<int>, switches);
    QFETCH(QPointF, way);
    QFETCH(double, seconds);
    Stage stage([](sample::DecorImgAttrib &, sample::Form &form) {
        addPicture(form, "BACK", {20, 300, 100, 60});
        addPicture(form, "FRONT", {60, 300, 100, 60});
        addPicture(form, "HIDDEN", {20, 500, 100, 60}).flags = sample::Attrib::Hidden;
        form.add<sample::Square>("SHAPE", {20, 500, 100, 60});
        form.add<sample::Scan>("PHOTO", {220, 100, 100, 60});
        // The handler switches dragging off in the middle of the drop. LOGO must find its way back
        // to its place all the same.
        form.script.text = R"(var heard = ""; on 46(one, other) { heard = heard & one & ">" & other; LOGO.841 = 0; })";
    });
    for (const int isOn : switches)
        stage.logo->setProperty(draggable, {}, isOn);
    stage.bench.drag(stage.logo->getAtomView(), way, seconds);
    QTEST(stage.value("heard"), "heard");
    QCOMPARE(stage.logo->getAtomView()->frame(), QRectF(20, 100, 100, 60));
}

void tst_DecorImage::returnsToWhereItStood()
{
    Stage stage;
    stage.logo->setProperty(draggable, {}, 1);
    plat::View *view = stage.logo->getAtomView();
    // Differs from the designed frame, so going back to the design instead of the place before the
    // drag would be noticed.
    const QRectF place = view->frame().translated(0, 50); // below what has grown
    view->setFrame(place);
    stage.bench.drag(view, {100, 100});
    QCOMPARE(view->frame(), place);
}

void tst_DecorImage::dragsFromWhereItHasFlown()
{
    Stage stage([](sample::DecorImgAttrib &, sample::Form &form) {
        addPicture(form, "TARGET", {200, 300, 100, 60});
        // The path leads the centre: LOGO starts at (70, 130) and ends 180 further right, with its
        // left edge at 200, straight above TARGET.
        sample::Animation flight = sample::straightPath({70, 130}, {250, 130});
        flight.target = "LOGO";
        flight.trigger = sample::Animation::FormOpens;
        form.animations.push_back(flight);
        form.script.text = R"(var heard = ""; on 46(one, other) { heard = one & ">" & other; })";
    });
    // Lets the flight end first, as the drag has to start from where LOGO is then.
    stage.bench.step(2);
    stage.logo->setProperty(draggable, {}, 1);
    stage.bench.drag(stage.logo->getAtomView(), {0, 200});
    QCOMPARE(stage.value("heard"), "LOGO>TARGET");
    // The point (210, 110) on the page, 10 into LOGO's red half at its new place.
    QCOMPARE(stage.at(190, 10), red); // back where it had flown to
}

static const TestCase s_case = testCase<tst_DecorImage>();
#include "tst_DecorImage.moc"
