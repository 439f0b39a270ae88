#include "engine/widget/MemberId.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Scrolls.h"
#include "samples/widgets/Values.h"
#include "samples/writer/Layout.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/value/ValueClasses.h"
#include "widgets/value/progress/Progress.h"

#include <QTest>

#include <ranges>

namespace {

const QColor barColour(0, 122, 255);

// An open form with the one widget W in its corner.
template <class Kind> struct FormWith : TestForm
{
    using Record = std::remove_reference_t<decltype(Kind().attrib)>;

    FormWith(QSize size, const std::function<void(Record &)> &design = {}, const QString &script = {})
        : TestForm(describe(size, design, script))
    {
        open();
        bench.step();
    }
    static sample::Form describe(QSize size, const std::function<void(Record &)> &design, const QString &script)
    {
        sample::Form form("Test");
        auto &widget = form.add<Kind>("W", {{0, 0}, size});
        if (design)
            design(widget.attrib);
        form.script.text = script;
        return form;
    }

    QString content() const { return widget->getContentString(false); }
    void load(const QString &text) // as a record does
    {
        static_cast<Touch *>(widget)->Touch::setContentString(text, false);
        widget->refresh();
    }
    int read(int id)
    {
        VariantX value;
        widget->getProperty(id, {}, value);
        return value.toInt();
    }
    void write(int id, const VariantX &value) { widget->setProperty(id, {}, value); }
    void call(int id)
    {
        VariantX none;
        widget->action(id, {}, none);
    }
    void drag(const QList<QPointF> &way, double rest = 0)
    {
        plat::Screen::press(way.first());
        if (rest > 0)
            bench.step(rest);
        for (const QPointF &point : way.mid(1)) {
            plat::Screen::move(point);
            bench.step();
        }
        plat::Screen::release();
        bench.step(0.5);
    }

    CAtom *widget = find<CAtom>("W");
};

// Whether a drag that begins on the widget scrolls what lies around.
template <class Form> bool scrolls(Form &&form, QPointF from, QPointF way, double rest = 0)
{
    auto *scroll = form.bench.screen().template add<plat::ScrollView>(QRectF(0, 0, 300, 300));
    scroll->setContent({2000, 2000});
    scroll->insert(form.widget->getAtomView());
    form.drag({from, from + way / 4, from + way / 2, from + way}, rest);
    return !scroll->offset().isNull();
}

} // namespace

class tst_ValueWidgets : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerScrollClasses();
        registerValueClasses();
    }
    void sliderReportsWholeNumbers();
    void sliderFollowsItsRecord();
    void sliderWrites_data();
    void sliderWrites();
    void handlersSeeTheNewValueAndMayWrite();
    void ringStopsAtTheTop();
    void rangeThumbs();
    void uprightAndRoundRanges();
    void keepsTheFingerInAFormThatScrolls();
    void quickSwipeScrollsTheForm();
    void fingerMayRestBeforeItDrags();
    void formulasFollowTheFinger();
    void formulasRunOnceAfterTheHandler();
    void progress_data();
    void progress();
    void progressWrites();
    void stars();
    void emptyPartsShowInOldForms();
    void starPictures();
    void starsHandlerRefusesTheStepsAfterIt();
    void toggle();
    void toggleFillsItsWidget();
    void togglesInRowsTakeANewSize();
    void eachRowHasItsOwnValue();
    void addedRowBeginsAsDesigned();
    void disabledOnesIgnoreTheFinger();
    void senselessLimits();
};

void tst_ValueWidgets::sliderReportsWholeNumbers()
{
    FormWith<sample::Slider> form({228, 30}, [](auto &slider) { slider.value = 10; }); // 2 points for each number
    form.load("10");
    form.drag({{34, 10}, {35, 10}, {36.5, 10}, {37, 10}, {38.5, 10}}, 0.2);
    QCOMPARE(form.content(), "12");
    QCOMPARE(form.raisedCount(98), 2);
}

void tst_ValueWidgets::sliderFollowsItsRecord()
{
    FormWith<sample::VerticalSlider> form({30, 228});
    form.load("40");
    QCOMPARE(form.read(485), 40); // even before it is drawn
    form.bench.step();
    QCOMPARE(form.raisedCount(98), 0);
    QCOMPARE(form.bench.pixel(10, 200), barColour);
    QVERIFY(form.bench.pixel(10, 30) != barColour);

    form.load("150");
    form.bench.step(0.1);
    QCOMPARE(form.content(), "100");
    QCOMPARE(form.raisedCount(98), 1);

    form.load("150"); // and the script widens the range at once
    form.write(232, 200);
    form.bench.step(0.1);
    QCOMPARE(form.content(), "150");

    form.load(""); // nothing is left of the record before
    form.bench.step(0.1);
    QVERIFY(form.bench.pixel(10, 150) != barColour);
    QCOMPARE(form.read(203), 0);
    QCOMPARE(form.content(), "");
    QCOMPARE(form.raisedCount(98), 1);
}

void tst_ValueWidgets::sliderWrites_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<int>("value");
    QTest::addColumn<int>("events");
    QTest::newRow("outside the range") << "W.203 = 101;" << 50 << 0;
    QTest::newRow("0 moves the thumb of an empty slider") << "W.203 = 0;" << 0 << 0;
    QTest::newRow("steps end at the maximum") << "W.485 = 95; W.467(); W.467();" << 100 << 2;
    QTest::newRow("a step beyond 32 bits") << "W.203 = 5; W.466 = 2147483647; W.467();" << 100 << 2;
    QTest::newRow("reset") << "W.231 = 20; W.468();" << 20 << 2;
    QTest::newRow("a limit pushes the value") << "W.203 = 80; W.232 = 60;" << 60 << 2;
    QTest::newRow("a reversed range") << "W.203 = 80; W.231 = 100;" << 80 << 1;
}

void tst_ValueWidgets::sliderWrites()
{
    QFETCH(QString, script);
    const auto design = [](auto &slider) {
        slider.value = 50;
        slider.step = 10;
    };
    FormWith<sample::Slider> form({228, 30}, design,
                                  "var events = 0; on W.98() { events = events + 1; } on open() {" + script + '}');
    QTEST(form.read(203), "value");
    QTEST(form.value("events").toInt(), "events");
}

void tst_ValueWidgets::handlersSeeTheNewValueAndMayWrite()
{
    const auto check = [](auto &&form) {
        form.write(203, 3);
        QCOMPARE(form.value("seen"), "3");
        QCOMPARE(form.content(), "4");
    };
    const QString script = "var seen = 0; on W.98() { seen = W.203; W.203 = seen + 1; }";
    check(FormWith<sample::Slider>({228, 30}, {}, script));
    check(FormWith<sample::RatingBar>({200, 40}, {}, script));
}

void tst_ValueWidgets::ringStopsAtTheTop()
{
    FormWith<sample::RadialSlider> form({200, 200});
    form.drag({{100, 184}, {184, 100}}); // far from the marker
    QCOMPARE(form.content(), "");
    form.drag({{100, 16}, {160, 40}});
    QCOMPARE(form.content(), "100");
    form.drag({{100, 16}, {16, 100}, {100, 184}, {184, 100}});
    QCOMPARE(form.content(), "25");

    form.write(203, 70); // moves only the marker
    form.call(345);
    form.bench.step();
    QCOMPARE(form.read(203), 70);
    QCOMPARE(form.content(), "25");

    form.write(231, -100);
    form.load("0");
    form.bench.step();
    form.drag({{100, 184}, {184, 100}});
    QCOMPARE(form.content(), "-50");
}

void tst_ValueWidgets::rangeThumbs()
{
    FormWith<sample::RangeSlider> form({228, 30}, [](auto &slider) {
        slider.startValue = 20;
        slider.endValue = 53;
    });
    form.drag({{54, 15}, {75, 15}});
    QCOMPARE(form.read(721), 30);
    QCOMPARE(form.read(722), 53);
    QCOMPARE(form.raisedCount(98), 1);

    form.write(722, 15); // below the start
    QCOMPARE(form.read(722), 53);
    form.write(722, 90);
    QCOMPARE(form.read(721), 30);
    QCOMPARE(form.read(722), 90);
    QCOMPARE(form.raisedCount(98), 1);
    form.bench.step();
    form.drag({{75, 15}, {150, 15}, {227, 15}});
    QCOMPARE(form.read(721), 90);
}

void tst_ValueWidgets::uprightAndRoundRanges()
{
    const auto design = [](auto &slider) {
        slider.minValue = 10;
        slider.maxValue = 20;
        slider.startValue = 11;
        slider.endValue = 15;
    };
    {
        FormWith<sample::VerticalRangeSlider> form({30, 228}, design);
        QCOMPARE(form.bench.pixel(15, 150), barColour);
        QVERIFY(form.bench.pixel(15, 70) != barColour);
        form.drag({{15, 114}, {15, 34}});
        QCOMPARE(form.bench.pixel(15, 70), barColour);
        QCOMPARE(form.raisedCount(98), 1);
        QCOMPARE(form.read(721), 11);
        QCOMPARE(form.read(722), 19);

        form.write(721, 12);
        QCOMPARE(form.read(721), 12);
        QCOMPARE(form.read(722), 19);
    }
    FormWith<sample::RadialRangeSlider> form({200, 200}, design);
    form.drag({{100, 16}, {16, 100}});
    form.drag({{100, 16}, {184, 100}});
    QCOMPARE(form.read(721), 25);
    QCOMPARE(form.read(722), 75);
    form.drag({{184, 100}, {100, 184}, {40, 40}}); // the start cannot pass the end
    QCOMPARE(form.read(721), 75);
}

void tst_ValueWidgets::keepsTheFingerInAFormThatScrolls()
{
    const QPointF up(0, -90), left(-90, 0);
    QVERIFY(!scrolls(FormWith<sample::VerticalSlider>({30, 228}), {10, 214}, up));
    QVERIFY(!scrolls(FormWith<sample::VerticalRangeSlider>({30, 228}), {15, 214}, up));
    QVERIFY(!scrolls(FormWith<sample::RadialSlider>({200, 200}), {100, 16}, up));
    QVERIFY(scrolls(FormWith<sample::RadialSlider>({200, 200}), {100, 150}, up)); // beside the marker
    QVERIFY(!scrolls(FormWith<sample::Slider>({228, 30}), {114, 10}, left));
    QVERIFY(!scrolls(FormWith<sample::RatingBar>({200, 40}), {150, 20}, left));
    QVERIFY(!scrolls(FormWith<sample::Slider>({228, 30}), {114, 10}, up, 0.2)); // a finger that has rested there
}

void tst_ValueWidgets::quickSwipeScrollsTheForm()
{
    const auto check = [](auto &&form, QPointF from, QPointF way) {
        QVERIFY(scrolls(form, from, way));
        QCOMPARE(form.raisedCount(98) + form.raisedCount(53), 0);
        QCOMPARE(form.content(), "");
    };
    check(FormWith<sample::Slider>({228, 30}), {180, 10}, {10, -90});
    check(FormWith<sample::VerticalSlider>({30, 228}), {10, 50}, {-90, 0});
    check(FormWith<sample::RatingBar>({200, 40}), {100, 20}, {0, -90});
    check(FormWith<sample::ToggleSwitch>({204, 31}), {150, 15}, {0, -90});
}

void tst_ValueWidgets::fingerMayRestBeforeItDrags()
{
    const auto check = [](auto &&form, QPointF from, QPointF to, int id, int value) {
        form.drag({from, to}, 1);
        QCOMPARE(form.read(id), value);
        QCOMPARE(form.raisedCount(50), 1);
    };
    check(FormWith<sample::Slider>({228, 30}), {14, 10}, {114, 10}, 203, 50);
    check(FormWith<sample::RangeSlider>({228, 30}), {14, 15}, {64, 15}, 721, 25);
    check(FormWith<sample::RadialSlider>({200, 200}), {100, 16}, {16, 100}, 203, 75);
    check(FormWith<sample::RatingBar>({200, 40}), {10, 20}, {100, 20}, 203, 3);
    check(FormWith<sample::ToggleSwitch>({51, 31}), {25, 15}, {25, 15}, 369, 1192);
}

void tst_ValueWidgets::formulasFollowTheFinger()
{
    const auto copied = []<class Kind>(const Kind &) {
        sample::Form design("Test");
        design.add<Kind>("W", {0, 0, 200, 40});
        sample::setFormula(design.add<Kind>("COPY", {0, 50, 200, 40}).attrib, "W", "W");
        TestForm form(std::move(design));
        form.open();
        form.bench.step();
        plat::Screen::press({100, 20});
        plat::Screen::release();
        form.bench.step(0.5);
        return form.find<CAtom>("COPY")->getContentString(false);
    };
    QCOMPARE(copied(sample::RatingBar()), "3.000000");
    QCOMPARE(copied(sample::ToggleSwitch()), "Y");
}

void tst_ValueWidgets::formulasRunOnceAfterTheHandler()
{
    const auto check = []<class Kind>(const Kind &, double sum) {
        sample::Form design("Test");
        design.add<Kind>("W", {0, 0, 228, 40});
        design.add<sample::RatingBar>("MORE", {0, 50, 200, 40}); // a write by itself runs no formula
        sample::setFormula(design.add<sample::Slider>("SUM", {0, 100, 228, 30}).attrib, "W + MORE", "W MORE +");
        design.script.text = "var sums = 0; on W.98() { MORE.203 = 5; } on SUM.98() { sums = sums + 1; }";
        TestForm form(std::move(design));
        form.open();
        form.bench.step();
        plat::Screen::press({114, 10});
        plat::Screen::release();
        form.bench.step(0.5);
        QCOMPARE(form.value("sums"), "1");
        QCOMPARE(form.find<CAtom>("SUM")->getContentString(false).toDouble(), sum);
    };
    check(sample::Slider(), 55);
    check(sample::RatingBar(), 8);
}

void tst_ValueWidgets::progress_data()
{
    QTest::addColumn<int>("least");
    QTest::addColumn<int>("most");
    QTest::addColumn<int>("value");
    QTest::addColumn<QString>("caption");
    QTest::addColumn<int>("filled");
    QTest::newRow("a quarter") << 0 << 200 << 50 << "Done 25%" << 50;
    QTest::newRow("no rounding error") << 0 << 100 << 29 << "Done 29%" << 58;
    QTest::newRow("counts from 0, not from the minimum") << 50 << 150 << 150 << "Done 150%" << 202;
    QTest::newRow("no range") << 5 << 5 << 5 << "Done 0%" << 0;
    QTest::newRow("a range beyond 32 bits") << -2000000000 << 2000000000 << 2000000000 << "Done 50%" << 100;
}

void tst_ValueWidgets::progress()
{
    QFETCH(int, least);
    QFETCH(int, most);
    QFETCH(int, value);
    FormWith<sample::Progress> form({204, 60}, [&](auto &bar) {
        bar.minValue = least;
        bar.maxValue = most;
        bar.value = value;
        bar.title = "Done";
    });
    QTEST(form.find<Progress>("W")->getDisplayValue(), "caption");
    QFETCH(int, filled);
    QVERIFY(filled == 0 || form.bench.pixel(filled + 1, 5) == barColour);
    QVERIFY(form.bench.pixel(filled + 3, 5) != barColour);
}

void tst_ValueWidgets::progressWrites()
{
    FormWith<sample::RadialProgress> form({100, 100});
    form.write(203, 500);
    QCOMPARE(form.read(485), 100);
    form.write(466, 150);
    QCOMPARE(form.read(466), 100);
    form.write(466, 30);
    form.write(231, 100);
    form.call(468);
    form.call(467);
    QCOMPARE(form.read(203), 30);
    form.bench.step();
    QCOMPARE(form.bench.pixel(92, 50), barColour);
    QVERIFY(form.bench.pixel(8, 50) != barColour);
}

void tst_ValueWidgets::stars()
{
    FormWith<sample::RatingBar> form({200, 40});
    form.write(203, 0); // the same as nothing
    form.drag({{10, 20}, {60, 20}, {100, 20}});
    QCOMPARE(form.content(), "3.000000");
    QCOMPARE(form.raisedCount(98), 1);
    QCOMPARE(form.bench.pixel(100, 20), QColor(Qt::black));
    QCOMPARE(form.bench.pixel(140, 20), QColor(Qt::white));

    form.load("1");
    form.drag({{100, 20}}); // the rating of the record before
    QCOMPARE(form.content(), "3.000000");

    form.write(203, 7);
    form.bench.step();
    QCOMPARE(form.content(), "7");
    QCOMPARE(form.read(203), 0);
    QCOMPARE(form.bench.pixel(20, 20), QColor(Qt::white));
}

// Their records have no border colour.
void tst_ValueWidgets::emptyPartsShowInOldForms()
{
    sample::Form old("Test");
    old.versions["__CAttrib"] = 141;
    old.add<sample::Progress>("BAR", {0, 0, 204, 60});
    old.add<sample::RatingBar>("STARS", {0, 100, 200, 40});
    TestForm form(std::move(old));
    form.open();
    form.bench.step();
    const auto shows = [&](int y) {
        return std::ranges::any_of(std::views::iota(0, 200),
                                   [&](int x) { return form.bench.pixel(x, y) != Qt::white; });
    };
    QVERIFY(shows(5));
    QVERIFY(shows(120));
}

void tst_ValueWidgets::starPictures()
{
    sample::Form design("Test");
    const auto picture = [&design](const QColor &colour) {
        QImage image(8, 8, QImage::Format_RGB32);
        image.fill(colour);
        return design.gdi.add(sample::Picture{plat::png(image), colour.name().mid(1) + ".png"});
    };
    auto &stars = design.add<sample::RatingBar>("W", {0, 0, 200, 40}).attrib;
    stars.checkImageKey = picture(Qt::red);
    stars.uncheckImageKey = picture(Qt::blue);
    TestForm form(std::move(design));
    form.open();
    form.find<CAtom>("W")->setContentString("2", true);
    form.bench.step();
    QCOMPARE(form.bench.pixel(60, 20), QColor(Qt::red));
    QCOMPARE(form.bench.pixel(100, 20), QColor(Qt::blue));
}

void tst_ValueWidgets::starsHandlerRefusesTheStepsAfterIt()
{
    sample::Form design("Test");
    auto &stars = design.add<sample::RatingBar>("W", {0, 0, 200, 40});
    stars.processing.after(98).step<sample::WidgetStep>("DONE", 203).input = "W";
    design.add<sample::Slider>("DONE", {0, 50, 200, 20});
    design.script.text = "on W.98() { return W.203 - 3; }";
    TestForm form(std::move(design));
    form.open();
    const auto *done = form.find<CAtom>("DONE");
    form.find<CAtom>("W")->setContentString("2", true);
    QCOMPARE(done->getContentString(false), "");
    form.find<CAtom>("W")->setContentString("4", true);
    QCOMPARE(done->getContentString(false), "4");
}

void tst_ValueWidgets::toggle()
{
    FormWith<sample::ToggleSwitch> form({102, 62}, [](auto &toggle) {
        toggle.onValue = "1";
        toggle.offValue = "0";
    });
    form.load("Y");
    QCOMPARE(form.read(369), 1191);
    form.load("1  "); // as a CHAR column has it
    QCOMPARE(form.read(369), 1192);
    form.load("0  ");
    form.drag({{50, 30}});
    QCOMPARE(form.content(), "1");
    QCOMPARE(form.read(369), 1192);
    form.write(369, -1);
    QCOMPARE(form.content(), "0");
    form.write(369, 7);
    QCOMPARE(form.content(), "0");
    QCOMPARE(form.raisedCount(53), 1);

    form.load("1");
    form.bench.step(0.5);
    form.drag({{50, 30}});
    QCOMPARE(form.content(), "0");
}

void tst_ValueWidgets::toggleFillsItsWidget()
{
    FormWith<sample::ToggleSwitch> form({204, 31}, [](auto &toggle) { toggle.backColor = sample::argb(0, 122, 255); });
    QCOMPARE(form.bench.pixel(100, 15), QColor(Qt::white)); // the thumb is four times as wide, too
    QVERIFY(form.bench.pixel(150, 15) != QColor(Qt::white));
    form.drag({{195, 15}});
    QCOMPARE(form.content(), "Y");
    QCOMPARE(form.bench.pixel(40, 15), barColour);
    QCOMPARE(form.bench.pixel(140, 15), QColor(Qt::white));
}

void tst_ValueWidgets::togglesInRowsTakeANewSize()
{
    sample::Form design("Test");
    auto &list = design.add<sample::Scrollable>("LIST", {0, 0, 380, 50});
    list.attrib.allRows = list.attrib.visibleRows = 2;
    auto &toggle = design.add<sample::ToggleSwitch>("SWITCH", {0, 10, 102, 31});
    toggle.attrib.backColor = sample::argb(0, 122, 255);
    list.bind(toggle);
    design.script.text = R"(on open() {
        "SWITCH"[0].value = "Y";
        "SWITCH"[0].300 = 51;
        "SWITCH"[1].300 = 51;
    })";
    TestForm form(std::move(design));
    form.open();
    form.bench.step(0.5);
    QCOMPARE(form.bench.pixel(12, 25), barColour);
    QCOMPARE(form.bench.pixel(38, 25), QColor(Qt::white)); // the thumb
    QCOMPARE(form.bench.pixel(12, 75), QColor(Qt::white));
    QVERIFY(form.bench.pixel(38, 75) != QColor(Qt::white));
}

void tst_ValueWidgets::eachRowHasItsOwnValue()
{
    sample::Form design("Test");
    auto &list = design.add<sample::Scrollable>("LIST", {0, 0, 380, 50});
    list.attrib.allRows = list.attrib.visibleRows = 3;
    list.bind(design.add<sample::Slider>("SLIDER", {0, 10, 128, 30}));
    list.bind(design.add<sample::RatingBar>("STARS", {150, 10, 150, 30}));
    list.bind(design.add<sample::ToggleSwitch>("SWITCH", {320, 10, 51, 31}));
    TestForm form(std::move(design));
    form.open();
    form.bench.step();
    for (const QPointF at : {QPointF(89, 20), {345, 75}, {225, 25}, {39, 70}}) {
        plat::Screen::press(at);
        plat::Screen::release();
        form.bench.step(0.5);
        QCOMPARE(form.find<Scrollable>("LIST")->getSelectedIndex(), at.y() < 50 ? 0 : 1); // handlers read from there
    }
    const auto row = [&form](int index) {
        QStringList texts;
        for (const char *name : {"SLIDER", "STARS", "SWITCH"})
            texts << form.find<Scrollable>("LIST")->getData(index, name, false);
        return texts.join('|');
    };
    QCOMPARE(row(0), "75|3.000000|");
    QCOMPARE(row(1), "25||Y");
    QCOMPARE(row(2), "||");
    QCOMPARE(form.bench.pixel(60, 20), barColour);
    QVERIFY(form.bench.pixel(70, 70) != barColour);
    QVERIFY(form.bench.pixel(40, 120) != barColour);
}

void tst_ValueWidgets::addedRowBeginsAsDesigned()
{
    sample::Form design("Test");
    auto &list = design.add<sample::ExtensionScroll>("LIST", {0, 0, 380, 50});
    list.attrib.options = sample::ScrollAttrib::Grows;
    list.bind(design.add<sample::Slider>("SLIDER", {0, 10, 128, 30}));
    TestForm form(std::move(design));
    form.open();
    form.bench.step();
    auto &rows = *form.find<ExtensionScroll>("LIST");
    QVERIFY(rows.insertRowWithIndex(-1));
    form.bench.step();
    plat::Screen::press({89, 20});
    plat::Screen::release();
    form.bench.step(0.5);
    QVERIFY(rows.insertRowWithIndex(-1));
    form.bench.step();
    QCOMPARE(rows.getData(0, "SLIDER", false) + '|' + rows.getData(1, "SLIDER", false), "75|");
    QCOMPARE(form.bench.pixel(60, 20), barColour);
    QVERIFY(form.bench.pixel(60, 70) != barColour);
    for (const int row : {0, 1}) {
        VariantX value;
        rows.getCellProperty("SLIDER", row, MemberId::Position, value);
        QCOMPARE(value.toInt(), row == 0 ? 75 : 0);
    }
}

void tst_ValueWidgets::disabledOnesIgnoreTheFinger()
{
    const auto changes = [](auto &&form) {
        form.write(253, true);
        form.bench.step();
        form.drag({{100, 16}, {16, 100}, {180, 16}});
        return form.raisedCount(98) + form.raisedCount(53);
    };
    QCOMPARE(changes(FormWith<sample::Slider>({200, 200})), 0);
    QCOMPARE(changes(FormWith<sample::RadialSlider>({200, 200})), 0);
    QCOMPARE(changes(FormWith<sample::RadialRangeSlider>({200, 200})), 0);
    QCOMPARE(changes(FormWith<sample::RatingBar>({200, 40})), 0);
    QCOMPARE(changes(FormWith<sample::ToggleSwitch>({200, 40})), 0);
}

// The sanitizers judge what senseless limits do.
void tst_ValueWidgets::senselessLimits()
{
    const auto use = [](auto &&form) {
        form.write(231, INT_MAX);
        form.write(232, INT_MIN);
        form.call(467);
        form.drag({{14, 14}, {100, 16}, {199, 30}});
        form.bench.pixel(0, 0);
    };
    const auto reversed = [](auto &record) {
        record.minValue = INT_MAX;
        record.maxValue = INT_MIN;
    };
    for (const QSize size : {QSize(200, 200), QSize(0, 0)}) {
        use(FormWith<sample::Slider>(size, reversed));
        use(FormWith<sample::VerticalRangeSlider>(size, reversed));
        use(FormWith<sample::RadialRangeSlider>(size, reversed));
        use(FormWith<sample::VerticalProgress>(size, reversed));
        use(FormWith<sample::RadialProgress>(size, reversed));
        for (const int count : {INT_MAX, 0, -1})
            use(FormWith<sample::RatingBar>(size, [count](auto &stars) { stars.numStars = count; }));
    }
}

static const TestCase s_case = testCase<tst_ValueWidgets>();
#include "tst_ValueWidgets.moc"
