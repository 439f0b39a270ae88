/*
 * Closes forms at awkward moments and checks that nothing stays behind: inside the events of each
 * kind of widget, while the form loads, and before a server has answered. The forms carry scripts
 * that close them from an event, and the tests raise that event by finger, by device files or by
 * time. `FullBench` supplies the rows, menu and sounds without which some widgets would have no
 * event to raise. The work of each test runs inside `leftBehind()`, whose list has to be empty,
 * and the form has to be closed by then.
 */
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/DataList.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Boards.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/Decorations.h"
#include "samples/widgets/Devices.h"
#include "samples/widgets/EBookPictures.h"
#include "samples/widgets/EBookTexts.h"
#include "samples/widgets/FileFields.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Maps.h"
#include "samples/widgets/PictureFields.h"
#include "samples/widgets/ReportList.h"
#include "samples/widgets/Scrolls.h"
#include "samples/widgets/Shapes.h"
#include "samples/widgets/Speeches.h"
#include "samples/widgets/TreeList.h"
#include "samples/widgets/WebMedia.h"
#include "samples/writer/Rtf.h"
#include "samples/writer/Wav.h"
#include "support/AppBench.h"
#include "support/EveryWidget.h"
#include "support/Held.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QDir>
#include <QTest>

namespace {

// Gives a widget what it must hold before a finger can raise an event on it.
using Fill = std::function<void(sample::Form &, sample::Widget &)>;

// Wraps a function for one kind of widget so that it fits in a table for all of them. The cast is
// to a reference, so a name paired with the wrong kind throws `std::bad_cast` instead of passing
// unnoticed. Lambdas need `Kind` spelled out, because it cannot be deduced from them; for an
// instance such as `addRows<sample::Tree>` it can.
template <class Kind> Fill fill(void (*change)(sample::Form &, Kind &))
{
    return [change](sample::Form &form, sample::Widget &widget) { change(form, dynamic_cast<Kind &>(widget)); };
}

// Shared by the menu widget, which asks for this path, and by `FullBench::openFilled()`, which
// writes the file; the two must agree.
const QString g_menu = "Taps.QMX";

// Changes nothing, yet an entry with it matters: `inEventOfWidget()` searches thoroughly for an
// event on every kind that `fills()` contains.
void asItIs(sample::Form &, sample::Widget &) {}

// Makes room for `touchAll()`, whose nine places spread over the widget's whole area.
void grow(sample::Form &, sample::Widget &widget)
{
    widget.rect = {5, 5, 200, 150};
}

// Fits kinds with columns and a list query. The table T and its column NAME are the ones
// `FullBench` creates, so the names have to be changed in both.
template <class List> void addRows(sample::Form &form, List &list)
{
    grow(form, list);
    list.attrib.addColumn("T", "NAME");
    list.listSqlIndex = form.data.addSelect("T", {"NAME"});
}

template <class Scroll> void marksRows(sample::Form &, Scroll &scroll)
{
    scroll.attrib.options |= sample::ScrollAttrib::MarksSelectedRow;
}

// The picture is stored in the form and the entry holds its key, so the form passed in must be the
// one the widget belongs to.
template <class Image> void addPicture(sample::Form &form, Image &image)
{
    QImage red(40, 40, QImage::Format_RGB32);
    red.fill(Qt::red);
    image.attrib.entries = {{.key = form.gdi.add(sample::Picture{plat::png(red), "red.png"})}};
}

// The kinds whose own events need more than a tap, a pull and a typed letter in their middle.
const QMap<QString, Fill> &fills()
{
    // Built once, at the first call. Keys must equal `WidgetKind::name`; a misspelt one is never
    // looked up, and its widget would quietly get the lighter test.
    static const QMap<QString, Fill> all{
        {"Audio", asItIs},
        {"BindPopup", fill<sample::BindPopup>([](sample::Form &, sample::BindPopup &popup) {
             // The rows come from memory, not from the database. Thirty of them give the list
             // something to scroll.
             popup.attrib.fromMemory = true;
             popup.attrib.fieldInfo = {{"Code", "", "", "100"}};
             popup.attrib.memory = QStringList(30, "A");
         })},
        {"Calendar", grow},
        {"DBGridEx", fill<sample::DBGridEx>([](sample::Form &form, sample::DBGridEx &grid) {
             addRows(form, grid);
             // The search uses the same query as the list, so it finds the rows of T too.
             grid.searchSql = grid.listSqlIndex;
         })},
        {"EBookMultiImage", fill(addPicture<sample::EBookMultiImage>)},
        {"EBookSingleImage", fill(addPicture<sample::EBookSingleImage>)},
        {"EBookSlideImage", fill(addPicture<sample::EBookSlideImage>)},
        {"EBookText", fill<sample::EBookText>([](sample::Form &, sample::EBookText &text) {
             text.attrib.rtf = sample::rtf("One two three");
         })},
        {"ExtensionScroll", fill(marksRows<sample::ExtensionScroll>)},
        {"InputSpinner", grow},
        {"RadialRangeSlider", grow},
        {"RadialSlider", grow},
        {"RangeSlider", asItIs},
        {"ReportBrowse", fill(addRows<sample::ReportBrowse>)},
        {"Scrollable", fill(marksRows<sample::Scrollable>)},
        {"Slider", asItIs},
        {"Tree", fill(addRows<sample::Tree>)},
        {"VerbalSTT", asItIs},
        {"VerbalTTS",
         fill<sample::VerbalTTS>([](sample::Form &, sample::VerbalTTS &speaker) { speaker.attrib.input = "Hello"; })},
        {"VerticalRangeSlider", asItIs},
        {"VerticalSlider", asItIs},
        {"WebBoard", fill(addRows<sample::WebBoard>)},
        {"WebSlideMenu", fill<sample::WebSlideMenu>([](sample::Form &form, sample::WebSlideMenu &menu) {
             grow(form, menu);
             menu.attrib.menuPath = g_menu;
         })},
    };
    return all;
}

// The whole program, whose forms find rows, a menu, and a voice to hear.
class FullBench : public AppBench
{
public:
    FullBench()
    {
        SqliteLib file;
        // Without the table the lists would stay empty and raise no events, and the failures would
        // point at the widgets. `qFatal` stops the program here instead, where the cause is plain.
        if (!file.open(path()) || !file.execute("CREATE TABLE T (NAME TEXT)") ||
            !file.execute("INSERT INTO T VALUES ('a'), ('b'), ('c'), ('d'), ('e')"))
            qFatal("There is no database");
        // What the speech widgets are to hear: a recognised word and a recording. Both have to be
        // in the device folder before a form listens.
        FileLib::makeFile(plat::Device::folder() + "/heard.txt", "0.1, Yes");
        FileLib::makeFile(plat::Device::folder() + "/microphone.wav", sample::wav(5));
    }

    // Opens the form and gives it what the constructor's files cannot: a menu, a data source and
    // the first rows. The order matters, for the menu file has to exist before the form opens, and
    // the source can be set only on an open document.
    void openFilled(const sample::Form &form, bool isBook)
    {
        const QString folder = AppManager::getAppsPath() + "/app/assets/model_archive/";
        QDir().mkpath(folder);
        // Item 1 holds item 2, so there is a level to unfold as well as an entry to choose.
        FileLib::makeFile(folder + g_menu, R"(<MenuData><MenuGroup><MenuItem Key="1" Label="A" LV="1" HasChild="true">
            <MenuGroup><MenuItem Key="2" Label="B" LV="2"/></MenuGroup></MenuItem></MenuGroup></MenuData>)");
        open(form);
        AppSetting &setting = *document().appSetting();
        const auto source = std::make_shared<DataSourceInfo>("", "", "t.db", "T", "", DataSourceInfo::Sqlite, 0);
        // The source goes in under index 0, and the key array is built after that so that it knows
        // the source. The lists are started last because they read through it.
        source->setDbFullPath(path());
        setting.setDataSourceInfo(0, source);
        setting.setIsFolbry(isBook);
        document().initDbIndexToKeyArray();
        for (const WidgetPlace &place : widgetPlaces()) {
            // `asDataList()` gives null for widgets that show no rows; those are passed over.
            if (DataList *list = find("IN_" + place.name)->asDataList())
                list->browseStart(0);
        }
        rest();
    }

    // A finger taps and pulls at nine places, until something has closed the form.
    void touchAll(plat::View &view)
    {
        // A touch may close the form and delete the view it fell on. `QPointer` turns null then,
        // so the check before each gesture keeps the loop from using a dead view.
        const QPointer<plat::View> touched = &view;
        // The middle comes first as the likeliest place to hit something. Three heights, three
        // widths and a tap and a pull at each make 18 gestures at most.
        for (const double y : {0.5, 0.16, 0.84}) {
            for (const double x : {0.5, 0.16, 0.84}) {
                for (const bool pulls : {false, true}) {
                    if (!isOpen() || !touched)
                        return;
                    // The area is read afresh for each gesture, since an earlier pull may have
                    // scrolled or resized the view.
                    const QRectF area = view.shown().bounds;
                    const QPointF at = view.map(area.topLeft() + QPointF(x * area.width(), y * area.height()), nullptr);
                    plat::Screen::press(at);
                    // The finger stays down for five steps in either case. A pull moves on each of
                    // them and ends 30 points to the left and 10 down. The loop uses only `at`,
                    // not the view, so the form may close in the middle of it.
                    for (int i = 1; i <= 5; ++i) {
                        step();
                        if (pulls)
                            plat::Screen::move(at + QPointF(-6, 2) * i);
                    }
                    plat::Screen::release();
                    step(0.5);
                }
            }
        }
    }

private:
    static QString path() { return FileLib::getDocumentsDirectory() + "/t.db"; }
};

} // namespace

// A form may close at any moment, whatever widgets it has, and leaves nothing behind.
class tst_ClosingForms : public QObject
{
    Q_OBJECT

private slots:
    void inEventOfWidget_data() { addEveryWidgetRow(); }
    void inEventOfWidget();
    void inLaterEventOfWidget_data();
    void inLaterEventOfWidget();
    void inEventFromOutside_data();
    void inEventFromOutside();
    void whileItLoads_data() { addEveryWidgetRow(); }
    void whileItLoads();
    void beforeTheServerAnswers_data();
    void beforeTheServerAnswers();

private:
    static void closeByFinger(const WidgetKind &kind, const QList<int> &events, bool needsSearch);
};

void tst_ClosingForms::inEventOfWidget()
{
    QFETCH(WidgetKind, kind);
    // The script gets a handler for each of these events, and whichever comes first closes the
    // form. For kinds without an entry in `fills()` a place that does not close is no failure, but
    // what they leave behind still counts.
    closeByFinger(kind, {28, 50, 52, 53, 55, 56, 67, 76, 77, 81, 83, 85, 98, 1501, 1502, 1504, 1516, 1518},
                  fills().contains(kind.name));
}

// The form closes in an event that follows the click.
void tst_ClosingForms::inLaterEventOfWidget_data()
{
    // A misspelt name would add no row and cause no failure, because the loop keeps just the kinds
    // it recognises.
    static const QStringList names{"Audio",  "BindPopup",    "EBookSlideImage", "ExpandView",
                                   "Input",  "InputSpinner", "LumoAttach",      "ReportBrowse",
                                   "PGAtom", "VerbalTTS",    "WebBoard"};
    QTest::addColumn<WidgetKind>("kind");
    for (const WidgetKind &kind : everyWidget()) {
        if (names.contains(kind.name))
            QTest::newRow(qPrintable(kind.name)) << kind;
    }
}

void tst_ClosingForms::inLaterEventOfWidget()
{
    QFETCH(WidgetKind, kind);
    // Several events of the first test, among them 28, 50 and 53, have no handler here, so the
    // form outlives them and reaches a later one. Each place has to succeed, as the kinds were
    // chosen for having such an event.
    closeByFinger(kind, {52, 56, 77, 81, 83, 98, 1505, 1516, 1518}, true);
}

// Each place in turn has its form closed by a finger that touches the widget. With `needsSearch` that must succeed.
void tst_ClosingForms::closeByFinger(const WidgetKind &kind, const QList<int> &events, bool needsSearch)
{
    // For a kind without an entry `value()` gives an empty `Fill`, which leaves the widget as it
    // was made.
    sample::Form form = formWithPlaces(kind, fills().value(kind.name));
    for (const WidgetPlace &place : widgetPlaces()) {
        // Every place gets a handler for every event. For a place called X and event 52 the text
        // is "on IN_X.52() { form.233(); }".
        for (const int event : events)
            form.script.text += QStringLiteral("on IN_%1.%2() { form.233(); }").arg(place.name).arg(event);
    }
    // The bench stands outside `leftBehind()`, so what it holds for itself is there before and
    // after and is not taken for a remnant.
    FullBench bench;
    QStringList unmoved;
    const QStringList left = leftBehind([&] {
        for (const WidgetPlace &place : widgetPlaces()) {
            // A closed form is opened again for the next place; one that survived stays in use,
            // with the marks of the earlier touches.
            if (!bench.isOpen())
                bench.openFilled(form, kind.name.startsWith("EBook"));
            // Looked up anew at each use, because the view belongs to a form that may have been
            // closed and opened again. It must be called only while a form is open.
            const auto view = [&] { return bench.find("IN_" + place.name)->getAtomView(); };
            bench.tap(view());
            bench.step(0.5);
            // The tap may already have closed the form, and then there is no view to drag. This
            // pull goes right, while those of `touchAll()` go left.
            if (bench.isOpen())
                bench.drag(view(), {30, 10});
            // Typing goes to whatever has the focus and needs no view, so it is not guarded. The
            // line break at the end lets an input finish.
            bench.type("1\n");
            bench.rest();
            if (bench.isOpen() && needsSearch)
                bench.touchAll(*view());
            if (bench.isOpen() && needsSearch)
                bench.touchAll(bench.screen()); // in a dialog that has opened
            bench.rest();
            // A place counts as unmoved after all gestures have failed on it. Its name is
            // collected instead of ending the test, so one run tells all the places at fault.
            if (bench.isOpen() && needsSearch)
                unmoved << place.name;
        }
        if (bench.isOpen()) { // nearly all kinds tell of a long press
            bench.hold(bench.find("IN_TABS")->getAtomView());
            bench.rest();
        }
        // The last resort for kinds that no finger has moved: the event is raised directly, so the
        // form is closed from within an event all the same.
        if (bench.isOpen())
            bench.find("IN_TABS")->raiseNestedEvent(WidgetEvent::ValueChanged);
        // Closes a form that has outlived even that, so that `leftBehind()` does not report a form
        // that is merely still open.
        bench.close();
    });
    QVERIFY(!bench.isOpen());
    QCOMPARE(unmoved.join(' '), "");
    QCOMPARE(left.join('\n'), "");
}

// The form closes in an event that a page, the satellites or another device raises.
void tst_ClosingForms::inEventFromOutside_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<int>("event");
    QTest::newRow("an address is found") << "LocAddr" << int(WidgetEvent::AddressFound);
    QTest::newRow("a map's page has loaded") << "NaverMapView" << int(WidgetEvent::MapLoaded);
    QTest::newRow("a device is connected") << "LumoBluetooth" << int(WidgetEvent::ConnectEnded);
}

void tst_ClosingForms::inEventFromOutside()
{
    QFETCH(QString, name);
    QFETCH(int, event);
    // The two calls of `everyWidget()` have to give the same container, or comparing the iterators
    // would mean nothing.
    const auto kind = std::ranges::find(everyWidget(), name, &WidgetKind::name);
    QVERIFY(kind != everyWidget().end());
    FullBench bench;
    // The fix and the address agree: 3730.000 is 37 degrees and 30 minutes, or 37.5, and 12700.000
    // is 127. The Bluetooth service likewise has the number that the widget is told to look for
    // below.
    FileLib::makeFile(plat::Device::folder() + "/track.nmea", "$GPRMC,120000,A,3730.000,N,12700.000,E,0,0,240424,,\n");
    FileLib::makeFile(plat::Device::folder() + "/addresses.json", R"([{"latitude": 37.5, "longitude": 127}])");
    FileLib::makeFile(plat::Device::folder() + "/bluetooth.json",
                      R"([{"service": "0000AB00-0000-1000-8000-00805F9B34FB"}])");
    // One function serves all three rows. Each cast gives null for the other kinds, so the map
    // widget passes through unchanged.
    const Fill listen = [](sample::Form &, sample::Widget &widget) {
        if (const auto place = std::dynamic_pointer_cast<sample::LocAddrAttrib>(widget.record()))
            place->followsDevice = true;
        if (const auto link = std::dynamic_pointer_cast<sample::LumoBluetoothAttrib>(widget.record()))
            link->uuid = "0000AB00-0000-1000-8000-00805F9B34FB";
    };
    const QStringList left = leftBehind([&] {
        for (const WidgetPlace &place : widgetPlaces()) {
            // Each place has a new form with a handler for that place alone, so it is certain
            // whose event has closed it.
            sample::Form form = formWithPlaces(*kind, listen);
            form.script.text = QStringLiteral("on IN_%1.%2() { form.233(); }").arg(place.name).arg(event);
            bench.open(form);
            if (event == WidgetEvent::ConnectEnded) {
                for (int tap = 0; tap < 2; ++tap) { // looks for devices, and shows them
                    bench.tap(bench.find("IN_" + place.name)->getAtomView());
                    bench.step(1);
                }
                bench.tap(&bench.screen(), {100, 90}); // the first one
            }
            for (int i = 0; bench.isOpen() && i < 3; ++i) // one thing leads to the next
                bench.rest();
            // Inside a lambda `QVERIFY2` returns from the lambda, not from the test. A failure
            // skips the remaining places, and the check of what was left still runs.
            QVERIFY2(!bench.isOpen(), qPrintable(place.name));
        }
    });
    QCOMPARE(left.join('\n'), "");
}

void tst_ClosingForms::whileItLoads()
{
    QFETCH(WidgetKind, kind);
    sample::Form closing = formWithPlaces(kind);
    // This form closes in its own open event. The loop's first check finds it closed and then
    // begins a plain form at each of the three moments.
    closing.script.text = "on open() { form.233(); }";
    AppBench bench;
    const QStringList left = leftBehind([&] {
        bench.open(closing);
        for (const double moment : {0.0, 0.3, 0.6}) { // it slides in, loads, and has just loaded
            QVERIFY(!bench.isOpen());
            // `begin()` is used here because `open()` would let the form finish loading, and the
            // moments in between would be lost.
            bench.begin(formWithPlaces(kind));
            bench.step(moment);
            bench.close();
        }
    });
    QVERIFY(!bench.isOpen());
    QCOMPARE(left.join('\n'), "");
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_ClosingForms::beforeTheServerAnswers_data()
{
    // Each row is a piece of script that asks the server for something; %1 stands for the server's
    // address and is filled in by the test.
    QTest::addColumn<QString>("request");
    QTest::newRow("a file for a script") << R"(openServerFile("%1/a.txt", "@PATH:/in");)";
    QTest::newRow("a picture") << R"(LOGO.265 = "%1/a.png";)";
    QTest::newRow("a photo") << R"(PHOTO.203 = "%1/a.png";)";
    QTest::newRow("an attachment") << R"(PAPER.203 = "%1/a.txt";)";
}

// The form closes before the answer. The next one has the same names, and hears nothing of it.
void tst_ClosingForms::beforeTheServerAnswers()
{
    QFETCH(QString, request);
    TestServer server;
    // Whatever is asked for, the answer is held back, so that the request is still under way when
    // the form closes.
    server.on("/*", TestServer::Reply("late").late(0.5));
    // Both forms come from here and so have the same widget names, which a late answer could
    // mistake for its own. HEARD takes down every event 96, making a stray one visible. With an
    // empty script the form asks for nothing itself.
    const auto formWith = [](const QString &script) {
        sample::Form form("Form");
        form.add<sample::Square>("HEARD");
        form.add<sample::DecorImage>("LOGO", {0, 100, 100, 100});
        form.add<sample::LumoAttach>("PAPER", {0, 200, 100, 100});
        form.add<sample::Scan>("PHOTO", {0, 300, 100, 100});
        form.script.text = "on 96(kind, name) { HEARD.value = kind & name; } " + script;
        return form;
    };
    // Continues the open event begun where the script is put together: it sets a timer of 2000 ms
    // and closes the brace, and then event 39 closes the form. The request has to be sent before
    // the timer runs out.
    const QString closesLater = " form.267(1101, 1, 2000); } on 39() { form.233(); }";
    AppBench bench;
    const QStringList left = leftBehind([&] {
        // Clears the requests counted so far, so that the 1 expected below is this form's own.
        server.forget();
        bench.begin(formWith("on open() { " + request.arg(server.url()) + closesLater));
        // 1.5 seconds are long enough to load and send, but shorter than the timer, so the form is
        // still open. The 3 seconds further down go past it.
        bench.step(1.5);
        // The request travels in real time, not in the bench's, so it is waited for. Closing
        // before it has reached the server would not test a late answer.
        QTRY_COMPARE_WITH_TIMEOUT(server.requests().size(), 1, kPatience);
        QVERIFY(bench.isOpen());
        bench.step(3);
        QVERIFY(!bench.isOpen());
        bench.open(formWith({}));
        // The new form has the same HEARD, so an answer delivered by name would show up here; an
        // alert about the failed request would be a trace as well.
        QCOMPARE(bench.find("HEARD")->getContentString(false), "");
        QVERIFY(!plat::shownAlert());
        bench.close();
    });
    QCOMPARE(left.join('\n'), "");
    QCOMPARE(bench.faults().join('\n'), "");
}

static const TestCase s_case = testCase<tst_ClosingForms>();
#include "tst_ClosingForms.moc"
