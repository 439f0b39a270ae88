/*
 * Checks a tab view of four coloured pages: where its bar and pages stand, how taps, swipes and
 * scripts change the page, and what survives resizing or closing during a move. tabForm() makes
 * the design and lets a test alter it, and Tabs opens it and reads back the result. Two sources
 * are compared: the colour in the middle of the widget tells which page is seen, and a log kept by
 * the form's own script tells which events were raised. Page changes run on simulated time, so a
 * check before the bench is stepped sees the start or middle of a move.
 */
#include "engine/document/page/LightDMTView.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Containers.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/container/TabBar.h"
#include "widgets/container/TabView.h"
#include "widgets/container/TabViewAttrib.h"

#include <QTest>

namespace {

using Design = sample::TabViewAttrib;

// The position of a colour is the number of its page, counted from 0; seenPage() relies on this to
// turn a pixel back into a page.
const QList<QColor> g_colours = {Qt::red, Qt::green, Qt::blue, Qt::yellow};

// Four pages in these colours. The script notes each event as "from>to", with "?" before the change and "t" for a tap.
sample::Form tabForm(const std::function<void(Design &)> &design = {})
{
    sample::Form form("Tabs");
    auto &tabs = form.add<sample::TabView>("TABS", {20, 100, 300, 240});
    tabs.attrib.tabWidth = 60;
    tabs.attrib.tabHeight = 30;
    for (const QColor &colour : g_colours)
        form.page(form.addPage(tabs, {.name = colour.name()})).look.color = int(colour.rgba());
    // Runs after the defaults are set, so a test can override the tab sizes as well as set the
    // alignment and the styles.
    if (design)
        design(tabs.attrib);
    // A finished tap from page 0 to 3 leaves "0>3?t 0>3t", one entry before the change and one
    // after it. A swipe leaves the same without the "t".
    form.script.text = R"(
        var log = "";
        on TABS.67(from, to, isBefore, isTap) {
            log = log & from & ">" & to;
            if (isBefore) { log = log & "?"; }
            if (isTap) { log = log & "t"; }
            log = log & " ";
        })";
    return form;
}

sample::Form slidingForm(int style)
{
    return tabForm([style](Design &design) { design.slidingStyle = style; });
}

struct Tabs : TestForm
{
    explicit Tabs(sample::Form form) : TestForm(std::move(form)), widget(find<TabView>("TABS"))
    {
        open();
        bench.step();
    }
    plat::Button *tab(int page) const { return widget->tabBar()->button(page); }
    // Both corners are mapped to the form and the designed corner (20, 100) is taken off. A widget
    // moved by a script therefore shows its shift in the result.
    QRectF placeOf(const plat::View *view) const // in the widget as designed
    {
        const QRectF bounds = view->bounds();
        return QRectF(view->map(bounds.topLeft(), nullptr), view->map(bounds.bottomRight(), nullptr))
            .translated(-20, -100);
    }
    // View 0 is the form itself, so the pages of the tab view start at 1.
    QRectF pagePlace(int page) const { return placeOf(document->getUIView(page + 1)); }
    // x = 170 is the middle of the widget, 20 + 300 / 2. The answer is -1 if the pixel has none of
    // the page colours, as when the widget is hidden or two pages are blended.
    int seenPage() const { return int(g_colours.indexOf(bench.pixel(170, 200))); }
    // Negative values drag to the left or upwards, which leads to the next page.
    void swipe(double across, double down = 0) { bench.drag(widget->getAtomView(), {across, down}, 0.2); }
    QString log() const { return value("log").trimmed(); }
    // The result of the call is dropped, so a property that isn't answered gives an untouched
    // VariantX. Tests that need the status call getProperty() themselves.
    VariantX get(int id, const CVarArrayX &args = CVarArrayX::arguments({})) const
    {
        VariantX answer;
        widget->getProperty(id, args, answer);
        return answer;
    }
    // The step after the change lets it reach the views before they are measured. It doesn't
    // finish a page move; for that the test has to step on.
    ScriptResult set(int id, const VariantX &to, const CVarArrayX &args = CVarArrayX::arguments({}))
    {
        const ScriptResult result = widget->setProperty(id, args, to);
        bench.step();
        return result;
    }

    TabView *widget;
};

void addSlidingStyles()
{
    QTest::addColumn<int>("style");
    // The index of a name is the style number given to the design, so a new style has to be added
    // at its own place. The last one has a number that no style uses.
    const char *names[] = {"no swipes", "sliding", "box",          "at once", "fading",
                           "covers",    "ring",    "upright ring", "unknown"};
    for (int style = 0; style < int(std::size(names)); ++style)
        QTest::newRow(names[style]) << style;
}

} // namespace

class tst_TabView : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerContainerClasses(); }
    void versions_data();
    void versions();
    void pageCursor();
    void places_data();
    void places();
    void looks();
    void tapOnTab_data() { addSlidingStyles(); }
    void tapOnTab();
    void swipes();
    void swipeInScrollingForm();
    void scriptScrollsToAWidget();
    void middleOfMove();
    void turningTheCarousel();
    void stepsOfTheEvent();
    void selectionByScript();
    void pageMembers();
    void newPlaceByScript();
    void newSizeOfCarousel();
    void goesDuringMove();
    void absurdSizes();
};

void tst_TabView::versions_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<QList<int>>("read"); // start, width, page style, sliding style
    QTest::newRow("101 has no start") << 101 << QList{10, 60, 0, 0};
    QTest::newRow("102 has one") << 102 << QList{4, 60, 0, 0};
    QTest::newRow("134 has no styles") << 134 << QList{4, 60, 0, 0};
    QTest::newRow("135 has them, and no bar has no size") << 135 << QList{4, 0, 3, 2};
}

void tst_TabView::versions()
{
    QFETCH(int, version);
    sample::Form form = tabForm([](Design &design) {
        design.tabStart = 4;
        design.pageStyle = Design::NoBar;
        design.slidingStyle = Design::Box;
    });
    // The design sets a start of 4, no bar and the box style in all rows, but an older format
    // can't carry them all. What it lacks reads as a default: a start of 10 in version 101, and
    // styles of 0 up to 134.
    form.versions["__CAttrib"] = version;
    const Tabs tabs(std::move(form));
    const auto &attrib = *tabs.widget->getAttrib<TabViewAttrib>();
    QTEST(QList({attrib.tabStart(), attrib.tabWidth(), attrib.pageStyle(), attrib.slidingStyle()}), "read");
    QCOMPARE(tabs.seenPage(), 0);
}

void tst_TabView::pageCursor()
{
    sample::Form form = tabForm();
    form.add<sample::TabView>("EMPTY", {20, 350, 300, 50});
    auto &second = form.add<sample::TabView>("SECOND", {20, 410, 300, 200});
    // Page numbers run through the whole form. TABS takes 1 to 4 and EMPTY none, so the page of
    // SECOND is 5, which is also its group index, and INNER adds the next one.
    auto &inner = form.add<sample::TabView>("INNER", {0, 0, 200, 100}, form.addPage(second, {}));
    form.add<sample::Action>("DEEP", {0, 0, 50, 50}, form.addPage(inner, {}));
    // INNER now describes two pages while the form has one for it. Its second tab must still be
    // there and be selectable.
    inner.attrib.pages.append(sample::TabPage()); // which the file lacks
    Tabs tabs(std::move(form));

    QCOMPARE(tabs.find<TabView>("EMPTY")->tabBar()->frame().height(), 0);
    QCOMPARE(tabs.find<TabView>("SECOND")->tabGroupIndex(), 5);
    auto *innerTabs = tabs.find<TabView>("INNER");
    auto *deep = tabs.find<CAtom>("DEEP");
    QCOMPARE(innerTabs->getTabViewAtom(), tabs.find<CAtom>("SECOND"));
    QCOMPARE(deep->getTabViewAtom(), innerTabs);
    QCOMPARE(deep->getAtomListInCurrentTabView()->atoms(), QList{deep});
    QVERIFY(tabs.document->getAllChildren().contains(innerTabs));
    tabs.bench.tap(deep->getAtomView());
    tabs.bench.step(1);
    QCOMPARE(tabs.raisedCount(53), 1);
    tabs.bench.tap(innerTabs->tabBar()->button(1));
    QCOMPARE(innerTabs->selectedPage(), 1);
}

void tst_TabView::places_data()
{
    QTest::addColumn<int>("alignment");
    QTest::addColumn<int>("width");
    QTest::addColumn<int>("style");
    QTest::addColumn<QRectF>("lastTab");
    QTest::addColumn<QRectF>("page");
    // Tabs start at 10, so the fourth stands at 10 + 3 * 60 = 190. A border of 1 on each side
    // leaves 298 by 238, and the bar takes 30 of the height, which gives 208.
    QTest::newRow("top") << 0 << 60 << 0 << QRectF(190, 0, 60, 30) << QRectF(1, 30, 298, 208);
    QTest::newRow("bottom") << 1 << 60 << 0 << QRectF(190, 210, 60, 30) << QRectF(1, 1, 298, 209);
    QTest::newRow("left") << 2 << 50 << 0 << QRectF(0, 160, 30, 50) << QRectF(30, 1, 268, 238);
    QTest::newRow("right") << 3 << 50 << 0 << QRectF(270, 160, 30, 50) << QRectF(1, 1, 269, 238);
    QTest::newRow("an unknown edge is the bottom")
        << 9 << 60 << 0 << QRectF(190, 210, 60, 30) << QRectF(1, 1, 298, 209);
    // Three tabs end at 10 + 3 * 90 = 280 and a fourth would pass 300, so it starts a second row
    // at y = 30 and the page loses another 30. Tabs that are each wider than the bar stay in one
    // row instead, with the fourth at 10 + 3 * 400 = 1210.
    QTest::newRow("two rows") << 0 << 90 << 0 << QRectF(10, 30, 90, 30) << QRectF(1, 60, 298, 178);
    QTest::newRow("tabs wider than the bar") << 0 << 400 << 0 << QRectF(1210, 0, 400, 30) << QRectF(1, 30, 298, 208);
    QTest::newRow("dots") << 1 << 60 << 1 << QRectF(205, 211.5, 24, 24) << QRectF(1, 1, 298, 209);
    QTest::newRow("no bar") << 1 << 60 << 3 << QRectF(10, 240, 0, 0) << QRectF(1, 1, 298, 238);
}

void tst_TabView::places()
{
    QFETCH(int, alignment);
    QFETCH(int, width);
    QFETCH(int, style);
    const Tabs tabs(tabForm([&](Design &design) {
        design.alignment = alignment;
        design.tabWidth = width;
        design.pageStyle = style;
    }));
    QTEST(tabs.placeOf(tabs.tab(3)), "lastTab");
    QTEST(tabs.pagePlace(0), "page");
}

void tst_TabView::looks()
{
    const QColor grey(230, 230, 230);
    for (const int style : {Design::Tabs, Design::Dots, Design::Numbers}) {
        Tabs tabs(tabForm([style](Design &design) { design.pageStyle = style; }));
        // The selected tab differs from the others by its background, except in the Numbers style,
        // where the title is the page number counted from 1 and bold type marks the selection.
        tabs.bench.tap(tabs.tab(1));
        if (style == Design::Numbers) {
            QCOMPARE(tabs.tab(1)->title(), "2");
            QVERIFY(tabs.tab(1)->label().font().bold() && !tabs.tab(0)->label().font().bold());
            continue;
        }
        QCOMPARE(tabs.tab(0)->state().background, grey);
        QCOMPARE(tabs.tab(1)->state().background, QColor(style == Design::Dots ? Qt::black : Qt::white));
    }
}

void tst_TabView::tapOnTab()
{
    QFETCH(int, style);
    Tabs tabs(slidingForm(style));
    for (const int page : {3, 1}) {
        tabs.bench.tap(tabs.tab(page));
        // A tap changes the selected page at once, before the pages have moved. For a swipe the
        // old page stays selected until the move ends.
        QCOMPARE(tabs.get(450).toInt(), page);
        tabs.bench.step(1.1);
        QCOMPARE(tabs.seenPage(), page);
    }
    QCOMPARE(tabs.log(), "0>3?t 0>3t 3>1?t 3>1t");
    // Tapping the tab that is already selected raises both events again, so two entries join the
    // four.
    tabs.bench.tap(tabs.tab(1));
    tabs.bench.step(1.1);
    QCOMPARE(tabs.seenPage(), 1);
    QCOMPARE(tabs.log().count('>'), 6);
}

void tst_TabView::swipes()
{
    {
        Tabs tabs(slidingForm(Design::NoSwipe));
        tabs.swipe(-100);
        tabs.bench.step(1);
        QCOMPARE(tabs.log(), "");
    }
    Tabs tabs(slidingForm(Design::Slide));
    tabs.swipe(100); // nothing lies before the first page
    tabs.swipe(-100);
    // The first event comes when the finger lets go, the second when the pages have come to rest.
    // Until then the old page is the selected one.
    QCOMPARE(tabs.log(), "0>1?");
    tabs.bench.tap(tabs.tab(3)); // both are dropped while the pages move
    tabs.set(450, 2);
    QCOMPARE(tabs.get(450).toInt(), 0);
    tabs.bench.step(1);
    QCOMPARE(tabs.log(), "0>1? 0>1");
    // From page 1 the first two swipes lead to 2 and 3. The third finds nothing behind the last
    // page and logs nothing, and the last one leads back to 2.
    for (const int way : {-100, -100, -100, 100}) {
        tabs.swipe(way);
        tabs.bench.step(1);
    }
    QCOMPARE(tabs.log(), "0>1? 0>1 1>2? 1>2 2>3? 2>3 3>2? 3>2");
    QCOMPARE(tabs.seenPage(), 2);
}

void tst_TabView::swipeInScrollingForm()
{
    Tabs tabs(slidingForm(Design::AtOnce));
    auto *scroll = tabs.bench.screen().add<plat::ScrollView>(tabs.bench.screen().bounds());
    scroll->setContent({scroll->bounds().width(), 2000});
    scroll->insert(tabs.widget->getAtomView());
    // The direction of a drag decides who gets it: mostly sideways it turns the page in spite of
    // the 10 downwards, and straight up it scrolls the form and leaves the page alone.
    tabs.swipe(-100, 10);
    tabs.bench.step(1);
    QCOMPARE(tabs.seenPage(), 1);
    tabs.swipe(0, -100);
    QVERIFY(scroll->offset().y() > 0);
    QCOMPARE(tabs.widget->selectedPage(), 1);
}

void tst_TabView::scriptScrollsToAWidget()
{
    sample::Form form = tabForm();
    form.add<sample::Action>("DEEP", {20, 50, 100, 40}, 1);
    Tabs tabs(std::move(form));
    tabs.screen.scroll = tabs.bench.screen().add<plat::ScrollView>(tabs.bench.screen().bounds());
    tabs.screen.scroll->setContent({390, 2000});
    VariantX unused;
    tabs.document->action(-1, 488, CVarArrayX::arguments({QString("DEEP")}), unused);
    // The sum is 100 for the tab view, 1 for its border and 50 for the place of DEEP on its page.
    QCOMPARE(tabs.screen.scroll->offset().y(), 151); // the tab view has a border
}

void tst_TabView::middleOfMove()
{
    for (const int style : {Design::Slide, Design::Box, Design::Fade}) {
        Tabs tabs(slidingForm(style));
        tabs.set(450, 2);
        tabs.bench.step(0.5);
        // The points lie 60 to each side of the middle. Halfway from page 0 to 2 the left one
        // still shows the old page and the right one the new, with page 1 left out. A fade has the
        // same blend of red and blue at both.
        const QColor left = tabs.bench.pixel(110, 200), right = tabs.bench.pixel(230, 200);
        if (style == Design::Fade) {
            QVERIFY(left == right && left.red() > left.green() && left.blue() > left.green());
        } else {
            QCOMPARE(left, g_colours[0]);
            QCOMPARE(right, g_colours[2]);
        }
        tabs.bench.step(0.6);
        tabs.set(450, 1); // the page that was passed over comes from the left
        tabs.bench.step(0.5);
        if (style != Design::Fade)
            QCOMPARE(tabs.bench.pixel(110, 200), g_colours[1]);
    }
}

void tst_TabView::turningTheCarousel()
{
    Tabs tabs(slidingForm(Design::Covers));
    // Even this longer swipe turns the carousel by a single page.
    tabs.swipe(-200);
    tabs.bench.step(2);
    QCOMPARE(tabs.log(), "0>1? 0>1");
    tabs.bench.tap(tabs.widget->getAtomView(), {285, 100}); // on the next cover
    tabs.bench.step(2);
    // The tap lands on a cover and not on a tab, so the change is logged like a swipe, without
    // "t".
    QCOMPARE(tabs.log(), "0>1? 0>1 1>2? 1>2");
    QCOMPARE(tabs.seenPage(), 2);
    QCOMPARE(tabs.widget->selectedPage(), 2);
}

void tst_TabView::stepsOfTheEvent()
{
    for (const bool cancels : {true, false}) {
        sample::Form form = tabForm();
        sample::Entry &entry = form.page().widgets.front()->processing.before(67);
        // When the entry doesn't go on, the script handler is skipped but the page still changes
        // to the tapped one. Otherwise its step selects page 3, which replaces page 1 as the
        // target.
        entry.goesOn = !cancels;
        if (!cancels)
            entry.step<sample::WidgetStep>("TABS", 450).input = "3";
        Tabs tabs(std::move(form));
        tabs.bench.tap(tabs.tab(1));
        tabs.bench.step(1);
        QCOMPARE(tabs.log().isEmpty(), cancels);    // only the handler is left out
        QCOMPARE(tabs.seenPage(), cancels ? 1 : 3); // a step that selects a page doesn't call itself
        QCOMPARE(tabs.widget->selectedPage(), tabs.seenPage());
    }
}

void tst_TabView::selectionByScript()
{
    for (const int first : {0, 1}) {
        sample::Form form = slidingForm(Design::Covers);
        form.script.oneBased = first;
        // The script counts pages from 0 or from 1, so first + 2 means the third page in both
        // runs.
        form.script.text += QStringLiteral("on open() { TABS.450 = %1; }").arg(first + 2);
        Tabs tabs(std::move(form));
        tabs.bench.step(1);
        QCOMPARE(tabs.seenPage(), 2);
        // A page outside the range is accepted without an error and changes nothing. For pages
        // counted from 1 the first number past the end is 5.
        for (const int outside : {-1, first + 4})
            QCOMPARE(tabs.set(12, outside), ScriptResult::Done);
        QCOMPARE(tabs.get(12).toInt(), first + 2);
        tabs.set(450, first + 1);
        tabs.set(450, first + 1);
        // Selecting through the property logs the finished change alone, with no "?" entry, and
        // does so even when the page is already selected.
        QCOMPARE(tabs.log(), first ? "3>2 2>2" : "2>1 1>1"); // no handler runs inside that of the opening
    }
}

void tst_TabView::pageMembers()
{
    Tabs tabs(tabForm());
    const CVarArrayX second = CVarArrayX::arguments({1}), beyond = CVarArrayX::arguments({4});
    tabs.set(447, QString("Two"), second);
    QCOMPARE(tabs.get(0, second).toStringX(), "Two");
    QCOMPARE(tabs.tab(1)->title(), "Two");
    // A page past the end is ignored quietly and reads as empty, whereas leaving out the page
    // altogether is an error.
    QCOMPARE(tabs.set(447, QString("Five"), beyond), ScriptResult::Done);
    QCOMPARE(tabs.get(447, beyond).type(), VariantX::Empty);
    QCOMPARE(tabs.set(447, QString("None")), ScriptResult::BadArguments);
    tabs.set(455, sample::argb(1, 2, 3), second);
    QCOMPARE(tabs.tab(1)->state().background, QColor(1, 2, 3));

    QCOMPARE(tabs.set(288, true, second), ScriptResult::BadArguments);
    // Here the page must be followed by the number of a font member. The size is converted on the
    // way: 18 becomes 24 pixels, a factor of 4 / 3.
    tabs.set(288, true, CVarArrayX::arguments({1, 1128}));
    tabs.set(288, 18, CVarArrayX::arguments({1, 1127}));
    QVERIFY(tabs.tab(1)->label().font().bold());
    QCOMPARE(tabs.tab(1)->label().font().pixelSize(), 24);
    VariantX answer;
    QCOMPARE(tabs.widget->getProperty(288, second, answer), ScriptResult::NotServed);
    for (const int fixed : {454, 302})
        QCOMPARE(tabs.set(fixed, 2), ScriptResult::Done);
    // The writes above are accepted but have no effect, so the answer is still four pages.
    QCOMPARE(tabs.widget->action(454, {}, answer), ScriptResult::Done);
    QCOMPARE(answer.toInt(), 4);
}

void tst_TabView::newPlaceByScript()
{
    Tabs tabs(tabForm());
    tabs.set(450, 1);
    tabs.set(449, 1095);
    tabs.set(452, 40);
    // The second tab stands at 10 + 60 = 70. The taller bar leaves 240 - 2 - 40 = 198 for the
    // page.
    QCOMPARE(tabs.placeOf(tabs.tab(1)), QRectF(70, 0, 60, 40));
    QCOMPARE(tabs.pagePlace(1), QRectF(1, 40, 298, 198));
    tabs.set(449, 1092);
    // The value isn't kept as given: it reads back as 1096, and the bar then stands at the bottom.
    QCOMPARE(tabs.get(449).toInt(), 1096);
    tabs.set(300, 200); // room for three tabs
    VariantX none;
    tabs.widget->action(306, CVarArrayX::arguments({5, 7}), none);
    // The action moves the widget by 5 and 7. The fourth tab has wrapped to the start of the lower
    // row, so it is at 5 + 10 = 15 and 7 + 240 - 40 = 207. The two rows leave the page 159 of the
    // height, from 8 to 167.
    QCOMPARE(tabs.placeOf(tabs.tab(3)), QRectF(15, 207, 60, 40));
    QCOMPARE(tabs.pagePlace(1), QRectF(6, 8, 198, 159));
    // The next page waits directly to the right of the one shown, at 6 + 198.
    QCOMPARE(tabs.pagePlace(2).left(), 204);
    tabs.set(286, true);
    QCOMPARE(tabs.seenPage(), -1);
    tabs.set(286, false);
    QCOMPARE(tabs.seenPage(), 1);
}

void tst_TabView::newSizeOfCarousel()
{
    for (const int style : {Design::Covers, Design::Ring, Design::RingDown}) {
        Tabs tabs(slidingForm(style));
        const QRectF before = tabs.widget->getAtomView()->frame();
        tabs.set(450, 1);
        // Resizing lays the carousel out again while it is still turning. It must neither lose the
        // page it was heading for nor leave the widget with another frame.
        tabs.set(300, 240); // before the carousel has turned
        tabs.set(300, 300);
        QCOMPARE(tabs.widget->getAtomView()->frame(), before);
        tabs.bench.step(1);
        QCOMPARE(tabs.seenPage(), 1);

        const bool isDown = style == Design::RingDown;
        // The upright ring turns with vertical swipes, the other two with horizontal ones.
        tabs.swipe(isDown ? 0 : -100, isDown ? -100 : 0);
        tabs.bench.step(0.1);
        tabs.set(300, 100); // while it rolls on
        tabs.set(300, 300);
        tabs.bench.step(1);
        QCOMPARE(tabs.seenPage(), 2);
        QCOMPARE(tabs.widget->selectedPage(), 2);
    }
}

void tst_TabView::goesDuringMove()
{
    Tabs tabs(slidingForm(Design::Slide));
    tabs.swipe(-100);
    // Closing in the middle of a move drops the second event, so the log keeps the entry from the
    // start alone.
    tabs.document->closeModel();
    tabs.bench.step(1);
    QCOMPARE(tabs.log(), "0>1?");
    tabs.swipe(-100);
    // The shared pointer keeps the widget alive after its document is gone, and with it the raw
    // pointer that tab() uses. Nothing is compared afterwards: the moves and taps just have to run
    // without a document.
    const std::shared_ptr<TabView> kept = shared(tabs.widget);
    tabs.document.reset();
    tabs.bench.step(1);
    tabs.bench.tap(kept->getAtomView());
    tabs.bench.tap(tabs.tab(0));
    tabs.bench.step(1);
}

void tst_TabView::absurdSizes()
{
    for (const int style : {Design::Box, Design::Fade, Design::Ring}) {
        for (const int size : {INT_MIN, -1, 0, INT_MAX}) {
            Tabs tabs(tabForm([&](Design &design) {
                design.slidingStyle = style;
                // The place of a tab is a sum of start and widths, which the extreme values push
                // past the range of an int, while 0 and -1 leave nothing to lay out.
                design.tabWidth = design.tabHeight = design.tabStart = size;
            }));
            tabs.set(450, 1);
            tabs.bench.step(0.3);
            // Reading a pixel makes the widget paint in the middle of the move; the colour itself
            // doesn't matter. The width then drops to 0 before the move has ended, and page 1 must
            // still be selected.
            tabs.bench.pixel(170, 200);
            tabs.set(300, 0);
            tabs.bench.step(1);
            QCOMPARE(tabs.widget->selectedPage(), 1);
        }
    }
}

static const TestCase s_case = testCase<tst_TabView>();
#include "tst_TabView.moc"
