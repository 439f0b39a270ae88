/*
 * Drives a guest database form whose fields are spread over the form itself and two pages of a tab
 * view, and checks that records, required values, focus and scrolling work across the page
 * borders. guestForm() builds the design, and Guests creates the table, serves it and opens the
 * form before a test types into it. The tests then compare the visible texts with the rows in the
 * table. Input and page moves take simulated time, so the bench has to be stepped between an
 * action and its check.
 */
#include "engine/document/page/LightDMTView.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Button.h"
#include "platform/screen/Alert.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Containers.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/PageContainers.h"
#include "samples/widgets/Values.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/container/ContainerClasses.h"
#include "widgets/container/TabBar.h"
#include "widgets/container/TabView.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/Input.h"
#include "widgets/value/ValueClasses.h"

#include <QTest>

namespace {

using Record = sample::InputScndAttrib;

// A guest's fields on the pages of that number, of which 0 is the form itself. MEMO on the last page has no field.
sample::Form guestForm(const QList<int> &pages, unsigned cityFlags = 0)
{
    sample::Form form("Guests");
    form.dataSources = {"SHOP"};
    // The tests work out screen positions from this frame and the tab height. A widget at y on a
    // page stands at 200 + 90 + y on the form, and at 10 + 1 + x across, the 1 being the border.
    auto &tabs = form.add<sample::TabView>("TABS", {10, 200, 340, 340});
    tabs.attrib.alignment = sample::TabViewAttrib::Top;
    tabs.attrib.tabHeight = 90;
    tabs.attrib.slidingStyle = sample::TabViewAttrib::Slide;
    form.addPage(tabs, {.name = "One"});
    form.addPage(tabs, {.name = "Two"});
    const auto input = [&](const QString &name, int line, int page) -> sample::Input & {
        return form.add<sample::Input>(name, {10, 10 + 50 * line, 200, 40}, page);
    };
    form.data.tie(input("NAME", 0, pages[0]), {"GUEST", "NAME", Record::Char, 20, Record::LoadField});
    // The flags decide the role of CITY: LoadField makes it a second part of the key, Required
    // makes review() refuse an empty value, and 0 leaves it a plain column.
    form.data.tie(input("CITY", 1, pages[1]), {"GUEST", "CITY", Record::Char, 20, cityFlags});
    form.data.tie(input("STORY", 2, pages[2]), {"GUEST", "STORY", Record::Text, 0, Record::NotSaved});
    input("MEMO", 3, 2);
    return form;
}

// The table must exist and be served before open(). Its columns match the ties in guestForm(), so
// a test that ties another column has to add it to the table itself.
struct Guests : TestForm
{
    explicit Guests(sample::Form form) : TestForm(std::move(form)), tabs(find<TabView>("TABS"))
    {
        server.run("CREATE TABLE GUEST (NAME TEXT, CITY TEXT, STORY TEXT)");
        server.serve(*appSetting, AppServer::Json);
        document->initDbIndexToKeyArray();
        open();
        bench.step();
    }
    Input *input(const QString &name) const { return find<Input>(name); }
    // The answer is taken before the clock moves on; the 1.1 seconds then let a page change caused
    // by the focus come to rest.
    bool focus(const QString &name)
    {
        const bool isTaken = input(name)->becomeFirstResponder();
        bench.step(1.1);
        return isTaken;
    }
    // Selecting all first makes the new text replace the old. Resigning afterwards ends the input,
    // and for a key field that is the moment its record is loaded.
    void type(const QString &name, const QString &text)
    {
        focus(name);
        plat::Screen::selectAll();
        bench.type(text);
        input(name)->resignAtom(nullptr);
        bench.step(1);
    }
    // Three commas join four fields, so an empty form reads ",,," and a text in MEMO alone reads
    // ",,,Mine".
    QString shown()
    {
        bench.step();
        QStringList texts;
        for (const char *name : {"NAME", "CITY", "STORY", "MEMO"})
            texts << input(name)->VxTextView()->text();
        return texts.join(',');
    }
    int save(int operation = LightDMTView::Save) { return document->DBIO(false, operation, nullptr, nullptr); }
    // A NULL in a concatenation makes the whole result NULL, hence IFNULL for STORY. The rows are
    // expected in the order they were inserted, so an updated row keeps its place.
    QStringList stored() { return server.column("SELECT NAME || ',' || CITY || ',' || IFNULL(STORY, '') FROM GUEST"); }

    AppServer server;
    TabView *tabs;
};

} // namespace

// What a form does with widgets on the pages of a tab view.
class tst_FormPages : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        registerContainerClasses();
        registerInputClasses();
        registerValueClasses();
    }
    void record_data();
    void record();
    void starsOfTheRecord();
    void keyOnTwoPages();
    void missingValue();
    void nextKey();
    void nextKeyInALongPane();
    void leavingThePage();
    void keyboardLift();
};

void tst_FormPages::record_data()
{
    QTest::addColumn<QList<int>>("pages");
    QTest::newRow("the key on the form itself") << QList{0, 1, 2};
    QTest::newRow("the key on the first tab") << QList{1, 2, 2};
    QTest::newRow("the key on the last tab") << QList{2, 1, 0};
}

// Walks one record through insert, load, step, update and delete. The expected texts are the same
// for each layout, since the page a field is on must make no difference to the record.
void tst_FormPages::record()
{
    QFETCH(QList<int>, pages);
    Guests form(guestForm(pages));
    form.server.run("INSERT INTO GUEST VALUES ('Bob', 'Busan', 'Old')");
    form.type("NAME", "Ann");
    form.type("CITY", "Seoul");
    form.type("STORY", "Long");
    QCOMPARE(form.save(), 1);
    QCOMPARE(form.stored(), QStringList({"Bob,Busan,Old", "Ann,Seoul,Long"}));
    QCOMPARE(form.shown(), ",,,");

    form.type("NAME", "Ann");
    QCOMPARE(form.shown(), "Ann,Seoul,Long,");
    // Next follows the key and not the order of insertion: Bob was stored first but comes after
    // Ann. At the end the call returns 0 and the fields keep Bob.
    form.document->DBIO(true, LightDMTView::Next, nullptr, nullptr);
    QCOMPARE(form.shown(), "Bob,Busan,Old,");
    QCOMPARE(form.document->DBIO(true, LightDMTView::Next, nullptr, nullptr), 0);
    QCOMPARE(form.shown(), "Bob,Busan,Old,");
    form.type("CITY", "Daegu");
    form.type("MEMO", "Mine");
    form.save();
    QCOMPARE(form.stored(), QStringList({"Bob,Daegu,Old", "Ann,Seoul,Long"}));
    // Saving empties the tied fields and leaves MEMO, which belongs to no column. Clearing the
    // screen empties MEMO too.
    QCOMPARE(form.shown(), ",,,Mine");
    form.document->clearScreen(-1, true);
    QCOMPARE(form.shown(), ",,,");

    form.type("NAME", "Ann");
    form.type("NAME", "Eve"); // a new guest has nothing of the one before
    QCOMPARE(form.shown(), "Eve,,,");
    form.type("NAME", "Bob");
    form.save(LightDMTView::Delete);
    QCOMPARE(form.stored(), QStringList({"Ann,Seoul,Long"}));
    QCOMPARE(form.shown(), ",,,");
}

void tst_FormPages::starsOfTheRecord()
{
    sample::Form design = guestForm({0, 1, 2});
    auto &stars = design.add<sample::RatingBar>("STARS", {10, 110, 200, 40}, 1);
    design.data.tie(stars, {"GUEST", "STARS", Record::Int});
    Guests form(std::move(design));
    form.server.run("ALTER TABLE GUEST ADD STARS INTEGER");
    form.server.run("INSERT INTO GUEST VALUES ('Ann', '', '', 1), ('Bob', '', '', 5)");
    const auto hasLastStar = [&form] {
        form.bench.step();
        // The bar spans x 21 to 221 and y 400 to 440 on the form, so this point lies near its
        // right end and is black for Bob's 5 but not for Ann's 1.
        return form.bench.pixel(200, 421) == Qt::black;
    };
    form.type("NAME", "Bob");
    QVERIFY(hasLastStar());
    form.type("NAME", "Ann");
    QVERIFY(!hasLastStar());
    form.document->DBIO(true, LightDMTView::Next, nullptr, nullptr);
    QVERIFY(hasLastStar());
    form.document->clearScreen(-1, true);
    QVERIFY(!hasLastStar());
}

// Both NAME and CITY are keys here. Each existing row matches just one of them, so Ann in Seoul is
// a new record, and neither row may be overwritten.
void tst_FormPages::keyOnTwoPages()
{
    Guests form(guestForm({1, 2, 2}, Record::LoadField));
    form.server.run("INSERT INTO GUEST VALUES ('Ann', 'Busan', 'Old'), ('Bob', 'Seoul', 'His')");
    form.type("NAME", "Ann");
    form.type("CITY", "Seoul");
    form.type("STORY", "New");
    form.save();
    QCOMPARE(form.stored(), QStringList({"Ann,Busan,Old", "Bob,Seoul,His", "Ann,Seoul,New"}));
}

void tst_FormPages::missingValue()
{
    Guests form(guestForm({0, 1, 2}, Record::Required));
    form.bench.tap(form.tabs->tabBar()->button(1)); // the pages are still on their way
    // CITY is empty and on the first page, while the tap has started a move to the second. The
    // refusal turns the tab view back, and answering the alert puts the focus in CITY. Its place
    // at rest is 10 + 1 + 10 = 21 across and 200 + 90 + 60 = 350 down.
    QVERIFY(!form.document->review());
    QCOMPARE(form.tabs->selectedPage(), 0);
    plat::answer(0);
    form.bench.step(1.1);
    QCOMPARE(plat::TextBox::focused(), form.input("CITY")->VxTextView());
    QCOMPARE(form.input("CITY")->getAtomView()->map({0, 0}, nullptr), QPointF(21, 350));
}

void tst_FormPages::nextKey()
{
    Guests form(guestForm({0, 1, 2}));
    form.focus("NAME");
    // Pages count from 0 here, whereas guestForm() counts them from 1. The key leads from the form
    // into the first page and on to the second, so the page changes once in three steps.
    for (const auto &[name, page] : {std::pair("CITY", 0), {"STORY", 1}, {"MEMO", 1}}) {
        form.document->selectedAtom()->asKeyboardField()->keyboardButton(KeyboardField::MoveNextTabAtom);
        form.bench.step(0.3);
        QCOMPARE(plat::TextBox::focused(), form.input(name)->VxTextView());
        QCOMPARE(form.tabs->selectedPage(), page);
    }
    QCOMPARE(form.raisedCount(67), 1);
    form.tabs->setProperty(286, {}, true); // hidden, with all that it holds
    QVERIFY(!form.focus("CITY"));
}

void tst_FormPages::nextKeyInALongPane()
{
    sample::Form design("Long");
    auto &pane = design.add<sample::ScrollViewAtom>("PANE", {10, 10, 300, 300});
    const int page = design.addPage(pane, {.name = "One"});
    // Twice the height of the form puts LAST well outside the pane, so it has to be scrolled to.
    const int below = 2 * design.frame.size.height();
    design.add<sample::Input>("FIRST", {10, 10, 200, 40}, page);
    design.add<sample::Input>("LAST", {10, below, 200, 40}, page);
    design.add<sample::Input>("BESIDE", {500, below, 200, 40}, page);
    TestForm form(std::move(design));
    form.open();
    form.bench.step();
    QVERIFY(form.find<Input>("FIRST")->becomeFirstResponder());
    form.find<Input>("FIRST")->keyboardButton(KeyboardField::MoveNextTabAtom);
    // The selection moves at once, but the scrolling needs time. It goes just far enough to show
    // the field's far edge: LAST ends at below + 40 in a pane 300 high, and BESIDE ends at 500 +
    // 200 = 700 across.
    QCOMPARE(form.document->selectedAtom(), form.find<CAtom>("LAST"));
    form.bench.step(1);
    QCOMPARE(form.find<CAtom>("PANE")->scrollView()->offset(), QPointF(0, below + 40 - 300));
    QCOMPARE(form.screen.visibleBottom, 310); // that of the pane
    form.find<Input>("LAST")->keyboardButton(KeyboardField::MoveNextTabAtom);
    form.bench.step(1);
    QCOMPARE(form.find<CAtom>("PANE")->scrollView()->offset(), QPointF(700 - 300, below + 40 - 300));
}

void tst_FormPages::leavingThePage()
{
    Guests form(guestForm({0, 1, 2}));
    form.bench.tap(form.input("CITY")->getAtomView());
    form.bench.step(1);
    form.bench.type("Seoul");
    // CITY is left without being resigned first, so the page change itself has to end the input
    // and keep the typed text.
    form.bench.tap(form.tabs->tabBar()->button(1));
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(form.input("CITY")->getContentString(false), "Seoul");

    form.bench.step(1.1);
    form.focus("NAME"); // stands beside the tab view
    // This changes the page again, but NAME is not on a page that goes away, so it keeps the
    // focus.
    form.tabs->setProperty(450, {}, 0);
    QVERIFY(plat::TextBox::focused());
}

void tst_FormPages::keyboardLift()
{
    Guests form(guestForm({0, 1, 2}));
    form.focus("MEMO");
    QCOMPARE(form.screen.visibleBottom, 200 + 90 + 160 + 40); // tab view, bar, its place on the page, its height
}

static const TestCase s_case = testCase<tst_FormPages>();
#include "tst_FormPages.moc"
