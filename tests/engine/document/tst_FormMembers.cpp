/*
 * Tests that use a form as a script does, through names and numbers of members, and check what
 * reaches the widgets, the page and the events. Field and Rows write the calls they receive into
 * s_log, so a test can compare the route of a call: to the widget itself, to one row of its list
 * or to all rows. FieldRecord and RowsRecord describe these widgets under the class numbers 9101
 * and 9102, which initTestCase has to register before such a form is built. As s_log is shared by
 * the tests, it is emptied before a test makes its calls.
 */
#include "engine/data/DBMaster.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/VxUIView.h"
#include "engine/script/ScriptError.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/bases/Virtual.h"
#include "foundation/io/FileLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/ScrollView.h"
#include "support/NoRows.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QDir>
#include <QTest>

// What scripts reach of a form and its widgets.
class tst_FormMembers : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void widgets_data();
    void widgets();
    void unknownWidgets_data();
    void unknownWidgets();
    void cellThatLostTheFocus();
    void functions();
    void properties_data();
    void properties();
    void answers_data();
    void answers();
    void queries();
    void queriesAtTheEndOfASearch();
    void pageColour();
    void pagePicture();
    void transaction();
    void timers();
    void emptying_data();
    void emptying();
    void scrolling_data();
    void scrolling();
};

namespace {

enum Way { Read, Write, Run };

QStringList s_log;

// A call with "row gives", CELL, 2 and 203 logs "row gives CELL 2 203". The expected texts of the
// data rows follow this pattern.
void note(const char *what, const QString &name, int row, int id)
{
    s_log.append(QStringLiteral("%1 %2 %3 %4").arg(what, name).arg(row).arg(id));
}

class Field : public Touch
{
    STORED_CLASS(Field, Touch)
public:
    // The word "wholly" in the log tells whether loadFields was set, which is how the rows of
    // emptying_data tell a full clearing from one that spares the keys.
    bool clearContent(bool loadFields, bool) override
    {
        s_log.append(getProperVar() + (loadFields ? " wholly" : ""));
        return true;
    }
    // The logged row is 0, since a widget called directly has none. Done tells the document that
    // the call was served.
    ScriptResult setProperty(int id, const CVarArrayX &, const VariantX &) override
    {
        note("write", getProperVar(), 0, id);
        return ScriptResult::Done;
    }
    ScriptResult action(int id, const CVarArrayX &, VariantX &) override
    {
        note("run", getProperVar(), 0, id);
        return ScriptResult::Done;
    }
};

struct FieldRecord : sample::WidgetOf<sample::InputScndAttrib>
{
    FieldRecord() : WidgetOf(9101) { attrib.id = 87; }
};

// A list that answers for the widgets bound to it. The document comes here through asRowScroll
// instead of calling the widget, and passes the widget's name and the row along.
class Rows : public Virtual, public NoRows
{
    STORED_CLASS(Rows, Virtual)
public:
    RowScroll *asRowScroll() override { return this; }
    // Member 347 counts as an action of a cell and any other number as a property. The answer
    // decides whether a call ends in bindAtomAction or in getCellProperty.
    bool isBindAtomAction(int id) const override { return id == 347; }
    void bindAtomAction(const QString &name, int row, int id, VariantX &) override { note("row runs", name, row, id); }
    void getCellProperty(const QString &name, int row, int id, VariantX &) override
    {
        note("row gives", name, row, id);
    }
    void cellPropertyChange(const QString &name, int row, int id, const VariantX &) override
    {
        note("row takes", name, row, id);
    }
    // The -1 in the log stands for "no single row", as the call is for all of them.
    ScriptResult setPropertyAllRow(CAtom *atom, int id, const CVarArrayX &, const VariantX &) override
    {
        note("rows take", atom->getProperVar(), -1, id);
        return ScriptResult::Done;
    }
    ScriptResult actionAllRow(CAtom *atom, int id, const CVarArrayX &, VariantX &) override
    {
        note("rows run", atom->getProperVar(), -1, id);
        return ScriptResult::Done;
    }
};

struct RowsRecord : sample::VirtualWidget<sample::Attrib>
{
    RowsRecord() : VirtualWidget(9102) {}
};

// Two widgets, CELL in the rows of a list and ALONE outside.
sample::Form listForm(bool isOneBased = false)
{
    // The log outlives a test and its data rows, so each new form from here starts with an empty
    // one.
    s_log.clear();
    sample::Form form("Members");
    form.script.oneBased = isOneBased;
    // The positions matter to scrolling(): ALONE reaches from 100 to 160, and the list begins at
    // 300.
    const auto &cell = form.add<FieldRecord>("CELL", {0, 300, 100, 60});
    form.add<RowsRecord>("LIST", {0, 300, 400, 200}).bind(cell);
    form.add<FieldRecord>("ALONE", {0, 100, 100, 60});
    return form;
}

// The value stays empty, because these tests follow the route of a call and not what it carries.
// The row may come in brackets within the name or as the first of args.
ScriptResult call(TestForm &form, Way way, const QString &name, int id, const CVarArrayX &args)
{
    VariantX value;
    switch (way) {
    case Read:
        return form.document->getPropertyWithObjName(name, id, value);
    case Write:
        return form.document->setPropertyWithObjName(name, id, args, value);
    default:
        return form.document->actionWithString(name, id, args, value);
    }
}

// The index -1 addresses the form itself; widgets have script indexes of their own.
ScriptResult run(TestForm &form, int id, const CVarArrayX &args)
{
    VariantX value;
    return form.document->action(-1, id, args, value);
}

VariantX read(TestForm &form, int id)
{
    VariantX value;
    form.document->getProperty(-1, id, value);
    return value;
}

} // namespace

void tst_FormMembers::initTestCase()
{
    TestForm::registerClasses();
    RuntimeClasses::add<Field>(9101);
    RuntimeClasses::add<Rows>(9102);
}

void tst_FormMembers::widgets_data()
{
    QTest::addColumn<int>("way");
    QTest::addColumn<QString>("name");
    QTest::addColumn<int>("id");
    QTest::addColumn<CVarArrayX>("args");
    QTest::addColumn<QString>("zeroBased");
    QTest::addColumn<QString>("oneBased");
    const CVarArrayX none = CVarArrayX::arguments({});
    const CVarArrayX two = CVarArrayX::arguments({2});
    const auto row = [](const char *title, Way way, const char *name, int id, const CVarArrayX &args,
                        const char *zeroBased, const char *oneBased) {
        QTest::newRow(title) << int(way) << name << id << args << zeroBased << oneBased;
    };
    // Reading a widget by its name arrives at its action(), so the log says "run".
    row("read", Read, "ALONE", 203, none, "run ALONE 0 203", "run ALONE 0 203");
    row("write", Write, "ALONE", 203, none, "write ALONE 0 203", "write ALONE 0 203");
    // A call without a number is passed on as member 0.
    row("run, without number", Run, "ALONE", -1, none, "run ALONE 0 0", "run ALONE 0 0");
    // The script's row 2 is the list's row 2 when rows count from 0, and its row 1 when they count
    // from 1.
    row("read a cell", Read, "CELL[2]", 203, none, "row gives CELL 2 203", "row gives CELL 1 203");
    // x is no row number. It becomes -1 in both ways of counting and is not shifted to -2.
    row("read a cell without row", Read, "CELL[x]", 203, none, "row gives CELL -1 203", "row gives CELL -1 203");
    row("write a cell", Write, "CELL[2]", 203, none, "row takes CELL 2 203", "row takes CELL 1 203");
    row("write a cell, row as argument", Write, "CELL", 0, two, "row takes CELL 2 0", "row takes CELL 1 0");
    // 203 is no action of the list, so even a call ends in reading the property. The other way
    // round, reading 347 below runs the action.
    row("run a cell's property", Run, "CELL[2]", 203, none, "row gives CELL 2 203", "row gives CELL 1 203");
    row("run a cell's property, row as argument", Run, "CELL", -1, two, "row gives CELL 2 0", "row gives CELL 1 0");
    row("read a cell's action", Read, "CELL[2]", 347, none, "row runs CELL 2 347", "row runs CELL 1 347");
    row("run a cell's action", Run, "CELL[2]", 347, none, "row runs CELL 2 347", "row runs CELL 1 347");
}

void tst_FormMembers::widgets()
{
    QFETCH(int, way);
    QFETCH(QString, name);
    QFETCH(int, id);
    QFETCH(CVarArrayX, args);
    QFETCH(QString, zeroBased);
    QFETCH(QString, oneBased);
    for (bool isOneBased : {false, true}) {
        TestForm form(listForm(isOneBased));
        QCOMPARE(call(form, Way(way), name, id, args), ScriptResult::Done);
        QCOMPARE(s_log, QStringList(isOneBased ? oneBased : zeroBased));
    }

    // By script index a widget of a list changes in all rows.
    TestForm form(listForm());
    VariantX value;
    const int cell = form.document->getAtomScriptIndex("CELL");
    form.document->setProperty(cell, 286, {}, value);
    form.document->action(cell, 286, {}, value);
    QCOMPARE(s_log, (QStringList{"rows take CELL -1 286", "rows run CELL -1 286"}));
}

void tst_FormMembers::unknownWidgets_data()
{
    QTest::addColumn<int>("way");
    QTest::addColumn<QString>("name");
    // ALONE does exist, but it stands in no list and therefore has no rows to choose from.
    for (const char *name : {"NOBODY", "NOBODY[1]", "ALONE[1]", " "}) {
        QTest::addRow("read %s", name) << int(Read) << name;
        QTest::addRow("write %s", name) << int(Write) << name;
        QTest::addRow("run %s", name) << int(Run) << name;
    }
}

void tst_FormMembers::unknownWidgets()
{
    QFETCH(int, way);
    QFETCH(QString, name);
    TestForm form(listForm());
    // A wrong widget name throws, whereas an unknown function or member number of the form just
    // answers NotServed.
    QVERIFY_THROWS_EXCEPTION(ScriptError, call(form, Way(way), name, 203, CVarArrayX::arguments({})));
}

// A list tells its script the column of this widget.
void tst_FormMembers::cellThatLostTheFocus()
{
    TestForm form(listForm());
    // Only a widget in a list is remembered. Selecting ALONE, and then a name that no widget has,
    // must leave CELL in place.
    for (const char *name : {"CELL", "ALONE", "NOBODY"})
        form.document->setSelectedAtom(form.find<CAtom>(name));
    QCOMPARE(form.document->selectedScrollColAtom(), form.find<CAtom>("CELL"));
}

void tst_FormMembers::functions()
{
    sample::Form functions("Functions");
    functions.script.text = "function twice(number) { return number * 2; }";
    TestForm form(std::move(functions));
    VariantX value;
    for (const char *name : {"twice", "@twice"}) {
        // The result of the round before is also 8. Without clearing it, a second call that wrote
        // nothing would go unnoticed.
        value.clear();
        QCOMPARE(form.document->actionWithString(name, -1, CVarArrayX::arguments({4}), value), ScriptResult::Done);
        QCOMPARE(value.toInt(), 8);
    }
    QCOMPARE(form.document->actionWithString("thrice", -1, CVarArrayX::arguments({4}), value), ScriptResult::NotServed);
}

void tst_FormMembers::properties_data()
{
    QTest::addColumn<int>("shortNumber");
    QTest::addColumn<int>("id");
    QTest::addColumn<QString>("value");
    QTest::newRow("saves run in a transaction") << 3 << 254 << "0";
    // As a signed number of 32 bits 0xff112233 is -15654349: 4279312947 - 4294967296.
    QTest::newRow("colour of the page") << 13 << 263 << "-15654349";
    QTest::newRow("name of the form") << 29 << 257 << "Orders";
    QTest::newRow("busy indicator") << 71 << 561 << "0";
}

void tst_FormMembers::properties()
{
    QFETCH(int, shortNumber);
    QFETCH(int, id);
    QFETCH(QString, value);
    TestForm form;
    // If the form already had this value, reading it back would prove nothing.
    QVERIFY(read(form, id).toStringX() != value);
    QCOMPARE(form.document->setProperty(-1, shortNumber, {}, value), ScriptResult::Done);
    QCOMPARE(read(form, id).toStringX(), value);
    // The property is written by its short number and must read the same through either number.
    QCOMPARE(read(form, shortNumber).toStringX(), value);
}

void tst_FormMembers::answers_data()
{
    QTest::addColumn<int>("id");
    QTest::addColumn<CVarArrayX>("args");
    QTest::addColumn<int>("answer");
    const CVarArrayX none = CVarArrayX::arguments({});
    QTest::newRow("unknown") << 9999 << none << int(ScriptResult::NotServed);
    QTest::newRow("no number") << -1 << none << int(ScriptResult::NotServed);
    // Closing answers NotServed although it takes place, so answers() counts the closings of the
    // screen separately.
    QTest::newRow("close") << 233 << none << int(ScriptResult::NotServed);
    QTest::newRow("timer without id") << 267 << CVarArrayX::arguments({1101}) << int(ScriptResult::BadArguments);
    QTest::newRow("empty all pages") << 273 << none << int(ScriptResult::Done);
    // An empty list of arguments means all pages, but a CVarArrayX that was never made a list is
    // rejected.
    QTest::newRow("empty, without a list of arguments") << 273 << CVarArrayX() << int(ScriptResult::BadArguments);
    QTest::newRow("play nothing") << 564 << none << int(ScriptResult::BadArguments);
    QTest::newRow("play an unknown animation")
        << 564 << CVarArrayX::arguments({QString("x")}) << int(ScriptResult::Done);
}

void tst_FormMembers::answers()
{
    QFETCH(int, id);
    QFETCH(CVarArrayX, args);
    QFETCH(int, answer);
    TestForm form;
    QCOMPARE(int(run(form, id, args)), answer);
    QCOMPARE(form.screen.closed, int(id == 233));
}

// Whichever number a script uses, the form hears that the search has ended.
void tst_FormMembers::queries()
{
    TestForm form;
    int count = 0;
    // These four numbers all run a query. A name that the form does not know still ends the
    // search, and event 42 is raised once for each call.
    for (int id : {11, 225, 54, 763}) {
        QCOMPARE(run(form, id, CVarArrayX::arguments({QString("unknown")})), ScriptResult::Done);
        QCOMPARE(form.raisedCount(42), ++count);
    }
}

// Each query ends with the event whose handler runs the queries.
void tst_FormMembers::queriesAtTheEndOfASearch()
{
    sample::Form details("Details");
    // The handler starts two queries, and the end of either one calls the handler again. A limit
    // has to stop this, and it must start afresh with the second load below, which doubles n.
    details.script.text = "var n = 0; on searched() { n = n + 1; form.11(\"LINES\"); form.11(\"TOTAL\"); }";
    TestForm form(std::move(details));
    form.document->DBIO(true, 0, nullptr, nullptr);
    const int count = form.value("n").toInt();
    QVERIFY(count >= 1000 && count < 2000);
    form.document->DBIO(true, 0, nullptr, nullptr);
    QCOMPARE(form.value("n").toInt(), 2 * count);
}

void tst_FormMembers::pageColour()
{
    TestForm form;
    // The colour does not fit into a positive int. The cast keeps its 32 bits and makes the number
    // negative.
    form.document->setProperty(-1, 263, {}, int(0xff112233));
    // The page is drawn during the step, so the pixel can be read only afterwards.
    form.bench.step();
    QCOMPARE(form.bench.pixel(200, 400), QColor(0x11, 0x22, 0x33));
}

void tst_FormMembers::pagePicture()
{
    TestForm form; // its page was designed without a picture
    auto *page = form.bench.screen().add<VxUIView>(QRectF(0, 0, 390, 600));
    page->setDMTView(form.document->getFirstView());
    form.document->setUIView(page, 0);
    QImage picture(390, 600, QImage::Format_RGB32);
    picture.fill(Qt::green);
    const QString folder = FileLib::getDocumentsDirectory() + "/document";
    // @DOCUMENT: leads to this folder. The file has to be there before the property names it.
    QVERIFY(QDir().mkpath(folder) && FileLib::makeFile(folder + "/green.png", plat::png(picture)));

    form.document->setProperty(-1, 265, {}, QString("@DOCUMENT:/green.png"));
    form.bench.step();
    QCOMPARE(form.bench.pixel(200, 400), QColor(Qt::green));
}

// A form can save in the transaction of another one.
void tst_FormMembers::transaction()
{
    TestForm form;
    TestForm other;
    form.document->getDBMaster()->openTransXMgr();
    other.document->setProperty(-1, 255, {}, read(form, 255));
    const auto open = other.document->getDBMaster()->sharedTransXMgr();
    // Checked separately, since two forms without a transaction would also compare as equal.
    QVERIFY(open);
    QCOMPARE(open, form.document->getDBMaster()->sharedTransXMgr());
    // A value that stands for no transaction is ignored, and the form keeps the one it shares.
    other.document->setProperty(-1, 255, {}, 1); // holds no transaction
    QCOMPARE(other.document->getDBMaster()->sharedTransXMgr(), open);
}

void tst_FormMembers::timers()
{
    TestForm form;
    run(form, 267, CVarArrayX::arguments({1101, 5, 250}));
    form.bench.step(0.6);
    // At 250 milliseconds timer 5 goes off after 0.25 and 0.5 seconds, so twice within 0.6.
    QCOMPARE(form.raisedCount(39), 2);
    run(form, 267, CVarArrayX::arguments({0, 5}));
    run(form, 267, CVarArrayX::arguments({1101, 6})); // each second
    form.bench.step(1.1);
    // Timer 6 adds one event after a second. Had the call with 0 not stopped timer 5, about four
    // more would have come in the same time.
    QCOMPARE(form.raisedCount(39), 3);
}

void tst_FormMembers::emptying_data()
{
    QTest::addColumn<CVarArrayX>("args");
    QTest::addColumn<QStringList>("emptied");
    QTest::newRow("everything") << CVarArrayX::arguments({}) << QStringList{"MAIN wholly", "TAB wholly"};
    QTest::newRow("one page") << CVarArrayX::arguments({1}) << QStringList{"TAB wholly"};
    // -1 chooses all pages. The false at the end spares the keys, and the widgets hear it as
    // loadFields being off.
    QTest::newRow("not the keys") << CVarArrayX::arguments({-1, true, false}) << QStringList{"MAIN", "TAB"};
    // Pages count from 0 and the form has two. A page that does not exist empties nothing, yet the
    // call still answers Done.
    QTest::newRow("no such page") << CVarArrayX::arguments({2}) << QStringList();
}

void tst_FormMembers::emptying()
{
    QFETCH(CVarArrayX, args);
    QFETCH(QStringList, emptied);
    sample::Form pages("Pages");
    pages.addPage();
    pages.add<FieldRecord>("MAIN");
    pages.add<FieldRecord>("TAB", {0, 0, 50, 50}, 1);
    TestForm form(std::move(pages));
    // This form does not come from listForm, so the log has to be emptied here.
    s_log.clear();
    QCOMPARE(run(form, 273, args), ScriptResult::Done);
    QCOMPARE(s_log, emptied);
}

void tst_FormMembers::scrolling_data()
{
    QTest::addColumn<CVarArrayX>("args");
    QTest::addColumn<double>("offset");
    const auto to = [](const char *name, int alignment) { return CVarArrayX::arguments({QString(name), alignment}); };
    QTest::newRow("a number") << CVarArrayX() << 50.;
    QTest::newRow("a widget") << CVarArrayX::arguments({QString("ALONE")}) << 100.;
    // The upper edge of ALONE at 100 plus its height of 60 gives 160.
    QTest::newRow("its lower edge") << to("ALONE", 1096) << 160.;
    // The list begins at 300, but a content of 800 in a view of 600 can be scrolled by 200 at
    // most.
    QTest::newRow("the last widgets stay at the lower edge") << to("LIST", 1095) << 200.;
    // An unknown name scrolls to the top and does not leave the page at the 50 set before.
    QTest::newRow("no such widget") << to("NOBODY", 1095) << 0.;
}

void tst_FormMembers::scrolling()
{
    QFETCH(CVarArrayX, args);
    QFETCH(double, offset);
    TestForm form(listForm());
    form.screen.scroll = form.bench.screen().add<plat::ScrollView>(QRectF(0, 0, 390, 600));
    form.screen.scroll->setContent({390, 800});
    // Starting at 50 makes sure that the other rows show a movement, and by itself tests the
    // property written as a number.
    form.document->setProperty(-1, 488, {}, 50);
    if (!args.isEmpty())
        QCOMPARE(run(form, 488, args), ScriptResult::Done);
    QCOMPARE(read(form, 81).toDouble(), offset);
}

static const TestCase s_case = testCase<tst_FormMembers>();
#include "tst_FormMembers.moc"
