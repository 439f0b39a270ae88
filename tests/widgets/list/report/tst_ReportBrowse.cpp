/*
 * Tests the report list from its stored record to the pixels and events on the screen. Most tests
 * describe a form, open it as a ReportForm, fill in rows as text and then tap, hold or sort,
 * looking at the labels, the marks of the rows and the events raised. Scripts on the form serve as
 * probes: one keeps a diary of the events in their order, others clear or remove the list while it
 * is still handling a touch.
 */
#include "engine/document/page/AtomList.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/Events.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/TestOpener.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/report/ReportBrowseAttrib.h"
#include "widgets/list/report/ReportForm.h"

#include <QTest>

namespace {

using Flag = sample::BrowseAttrib;

// Each handler appends its word and a blank to one variable, so a single comparison checks which
// events came, how often and in what order.
const char *const Diary = R"(
    var told = "";
    on LIST.52() { told = told & "change "; }
    on LIST.83() { told = told & "changed "; }
    on LIST.53() { told = told & "click "; }
    on LIST.54() { told = told & "double "; }
    on LIST.50(row) { told = told & "long" & row & " "; }
    on LIST.91(row, isOn) { told = told & "box" & row; if (isOn) { told = told & "+ "; } else { told = told & "- "; } }
)";

// A script that writes to it removes all widgets of the form, itself too.
class Remover : public Input
{
    STORED_CLASS(Remover, Input)
public:
    // A script reaches this by writing property 203. The widget itself is among those removed, so
    // nothing may touch its members after this call.
    void setContentString(const QString &, bool) override { getDocument()->getFirstView()->getAtomList()->removeAll(); }
};

// Each text with the place of its column in the frame: "a@0,0".
QString places(const plat::View *parent, const UIReportBrowse &frame, double lineHeight)
{
    QStringList texts;
    for (const plat::Label *label : ReportForm::all<plat::Label>(parent)) {
        // The label stands 4 points inside its column, which is taken off again: a label at 36
        // gives "A@32". The line is the height divided by that of one line, so the second line is
        // 1.
        const int x = qRound(label->map({0, 0}, &frame).x()) - 4;
        texts.append(QString("%1@%2,%3").arg(label->text()).arg(x).arg(qRound(label->frame().y() / lineHeight)));
    }
    return texts.join(u' ');
}

} // namespace

class tst_ReportBrowse : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase()
    {
        ReportForm::registerClasses();
        // The number under which a stored form asks for this class; handlerRemovesTheList gives it
        // to an ordinary input to get a Remover.
        RuntimeClasses::add<Remover>(2003);
    }
    void readsEveryVersion_data();
    void readsEveryVersion();
    void titlesStandOverTheirColumns_data();
    void titlesStandOverTheirColumns();
    void headerMenuWraps();
    void colours();
    void gridLines();
    void staysAtItsTop();
    void presses();
    void handlerClearsTheList();
    void handlerRemovesTheList_data();
    void handlerRemovesTheList();
    void checkBoxes();
    void headerSorts();
    void headerSortsNumbersByValue();
    void sumRowsHaveNoRecord();
    void detailFormGetsTheLoadFields();
};

void tst_ReportBrowse::readsEveryVersion_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("headerHeight");
    QTest::addColumn<int>("fixedColumns");
    // -1 stands for a file that has no entry for this class at all, so even the wrapping keeps its
    // default.
    QTest::newRow("absent: nothing is read") << -1 << 0 << 0;
    // The record holds 20 for the items and 50 for the header. Version 100 must yield the 20, the
    // later ones the 50, and the fixed columns arrive with 102.
    QTest::newRow("100: the height of the items counts") << 100 << 20 << 0;
    QTest::newRow("101: no fixed columns") << 101 << 50 << 0;
    QTest::newRow("102") << 102 << 50 << 2;
}

void tst_ReportBrowse::readsEveryVersion()
{
    QFETCH(int, version);
    const auto description = std::make_shared<sample::ReportBrowse>();
    description->attrib.itemHeight = 20;
    description->attrib.headerHeight = 50;
    description->attrib.fixedColumns = 2;
    description->attrib.wraps = true;
    sample::Versions versions = sample::newestVersions();
    versions["__ReportBrowse"] = version;
    if (version < 0)
        versions.remove("__ReportBrowse");
    TestForm::registerClasses();
    CArchiveX archive(sample::Archive(versions).object(description).int32(4711).file());
    archive.serializeVersionMap();
    const auto list = archive.readObject<ReportBrowse>();
    // Written behind the list, this number is read correctly only if the reader stopped exactly at
    // the end of what the version contains.
    QCOMPARE(archive.toInt(), 4711);
    const auto *attrib = list->getAttrib<ReportBrowseAttrib>();
    QTEST(attrib->rowHeight(), "headerHeight");
    QTEST(attrib->fixedColumn(), "fixedColumns");
    QCOMPARE(attrib->autoWrap(), version >= 0);
}

void tst_ReportBrowse::titlesStandOverTheirColumns_data()
{
    QTest::addColumn<QString>("kind");
    QTest::addColumn<QString>("fixed");
    QTest::addColumn<QString>("moving");
    QTest::addColumn<double>("width");
    QTest::newRow("side by side") << ""
                                  << ""
                                  << "A@0,0 B@200,0 C@400,0" << 600.0;
    // The boxes take 32 points, so three columns of 200 need 632. Hiding the first takes 200 off
    // again, which leaves 432.
    QTest::newRow("the last column clears the boxes") << "boxes"
                                                      << ""
                                                      << "A@32,0 B@232,0 C@432,0" << 632.0;
    QTest::newRow("first hidden") << "boxes hidden"
                                  << ""
                                  << "B@32,0 C@232,0" << 432.0;
    QTest::newRow("fixed") << "fixed"
                           << "A@0,0"
                           << "B@200,0 C@400,0" << 600.0;
    // Wrapped, the content is as wide as the list, 320. Beside the boxes 288 remain, too few for
    // two columns of 200, so each gets its own line. The fixed column moves along with the others.
    QTest::newRow("wrapped") << "wraps fixed boxes"
                             << ""
                             << "A@32,0 B@32,1 C@32,2" << 320.0;
}

void tst_ReportBrowse::titlesStandOverTheirColumns()
{
    QFETCH(QString, kind);
    QFETCH(QString, fixed);
    QFETCH(QString, moving);
    sample::Form form;
    sample::ReportBrowseAttrib &record = addList(form, {"A", "B", "C"}).attrib;
    for (const auto &column : record.columns)
        column->width = 200;
    record.listFlags = kind.contains("boxes") ? Flag::CheckBoxes : Flag::ListFlag();
    record.columns[0]->hidden = kind.contains("hidden");
    // The answer of contains() is used as a number: one fixed column or none.
    record.fixedColumns = kind.contains("fixed");
    record.wraps = kind.contains("wraps");
    record.headerHeight = 50;
    ReportForm test(std::move(form));
    // The cells hold the same letters as the titles. Header and row can therefore be compared with
    // the same expected text, which shows that they line up.
    test.fill("A,B,C");
    const UIReportBrowse &view = test.view();
    const double line = ListFrame::lineHeight(test.list->design().rowFont.pixelSize(), 0);
    QCOMPARE(view.measures().rowHeight, line * (kind.contains("wraps") ? 3 : 1));
    QCOMPARE(view.measures().headerHeight, view.measures().rowHeight * 1.5);
    QCOMPARE(places(view.header(), view, line * 1.5), moving);
    QCOMPARE(places(test.cell(0)->content, view, line), moving);
    QCOMPARE(places(view.fixedHeader(), view, line * 1.5), fixed);
    // Without fixed columns there may be no cell here, and an empty text is then expected.
    const plat::Cell *fixedCell = view.fixedTable()->cellAt(0);
    QCOMPARE(fixedCell ? places(fixedCell->content, view, line) : "", fixed);
    QTEST(view.contentWidth(), "width");
}

void tst_ReportBrowse::headerMenuWraps()
{
    sample::Form form;
    addList(form, {"A", "B", "C", "D"}).attrib.fixedColumns = 1;
    ReportForm test(std::move(form));
    test.fill("a,b,c,d");
    test.bench.hold(test.view().header());
    test.bench.step(0.5);
    QVERIFY(plat::shownAlert() && plat::shownAlert()->sheet);
    // Picks the first entry of the sheet, which switches the wrapping on. The four columns need
    // 400 points and the list has 320, so d goes to a second line.
    plat::answer(0);
    test.bench.step(0.5);
    // Building the list again must not bring back the fixed column from the description; the
    // user's choice counts.
    test.list->initControl(); // as when a neighbour grows
    test.bench.step();
    QVERIFY(test.view().fixedTable()->isHidden());
    QCOMPARE(places(test.cell(0)->content, test.view(), test.view().measures().rowHeight / 2),
             "a@0,0 b@100,0 c@200,0 d@0,1");
    QCOMPARE(test.raisedCount(WidgetEvent::LongPressed), 0);
}

void tst_ReportBrowse::colours()
{
    sample::Form form;
    sample::ReportBrowseAttrib &record = addList(form, {"STATUS", "B"}).attrib;
    record.stripes = true;
    record.listFlags = Flag::MultiSelect;
    // Blanks and quotes around the value do not matter, but a condition that cannot be read ends
    // the search. The third one is thus not reached, and the rows with NEW keep their stripes
    // instead of turning blue.
    record.conditions = {{.condition = " STATUS = 'DONE' ", .cellColor = sample::argb(255, 0, 0), .font = {}},
                         {.condition = "ends the search", .font = {}},
                         {.condition = "STATUS=NEW", .cellColor = sample::argb(0, 0, 255), .font = {}}};
    ReportForm test(std::move(form));
    test.fill("NEW,;NEW,;DONE,;NEW,");
    const auto colourOf = [&](int row) {
        // 150 is the middle of the second column, which is left empty so that no letter lies under
        // the point.
        const QPointF at = test.cell(row)->map({150, 8}, nullptr);
        return test.bench.pixel(at.x(), at.y()).name();
    };
    QCOMPARE(colourOf(0), "#f8f8f8");
    QCOMPARE(colourOf(1), "#ffffff");
    QCOMPARE(colourOf(2), "#ff0000");
    test.tap(test.cell(0));
    test.tap(test.cell(1));
    QCOMPARE(colourOf(0), "#e1e6e8");
    // With several rows selectable, a second tap takes away just this row. It gets its stripe back
    // while row 1 stays selected.
    test.tap(test.cell(0));
    QCOMPARE(colourOf(0), "#f8f8f8");
    QCOMPARE(colourOf(1), "#e1e6e8");
    test.list->setProperty(113, CVarArrayX::arguments({3, 1}), sample::argb(0, 255, 0));
    test.bench.step();
    QCOMPARE(colourOf(3), "#00ff00");
}

void tst_ReportBrowse::gridLines()
{
    sample::Form form;
    addList(form, {"A", "B"});
    ReportForm test(std::move(form));
    test.fill(",");
    const auto hasLine = [&](QPointF point) {
        const QPointF at = test.cell(0)->map(point, nullptr);
        return test.bench.pixel(at.x(), at.y()) != Qt::white;
    };
    // 1238 draws the lines between rows, 1239 those between columns, 1240 both and 0 none. The
    // cells are empty, so a pixel that is not white must be a line; the points lie just inside the
    // lower edge and the right edge of the first column.
    for (int lines : {1238, 1239, 1240, 0}) {
        test.list->setProperty(363, {}, lines);
        test.bench.step();
        QCOMPARE(hasLine({50, test.view().measures().rowHeight - 0.6}), lines == 1238 || lines == 1240);
        QCOMPARE(hasLine({99.4, 8}), lines == 1239 || lines == 1240);
    }
}

void tst_ReportBrowse::staysAtItsTop()
{
    sample::Form form;
    addList(form, {"A"}).rect.setHeight(310);
    ReportForm test(std::move(form));
    test.fill("a");
    const plat::Table &rows = *test.view().table();
    // One row more than fits completely: a frame 310 high with rows of 20 would give 16. One row
    // is there already, so count - 1 are added. The list must then stay at its top instead of
    // moving to show the last row.
    const int count = int(rows.frame().height() / test.view().measures().rowHeight) + 1; // the last one just peeks out
    test.fill(QStringList(count - 1, "a").join(';'));
    test.bench.step(1);
    QVERIFY(rows.cellAt(count - 1));
    QCOMPARE(rows.offset().y(), 0);
}

void tst_ReportBrowse::presses()
{
    sample::Form form;
    addList(form, {"A"});
    form.script.text = Diary;
    ReportForm test(std::move(form));
    test.fill("a;b;c");
    test.tap(test.cell(1));
    // No time passes after this tap, so the next one makes it a double tap. The diary then has
    // "double" and no "click" for row 0, while the selection has changed just once.
    test.bench.tap(test.cell(0));
    test.tap(test.cell(0));
    test.bench.hold(test.cell(2));
    test.bench.step(0.5);
    QCOMPARE(test.value("told"), "change changed click change changed double change changed long2 ");
    QCOMPARE(test.list->getSelectedIndices(RowMarks::Selected), QList{2});
    // A wait that is begun but not ended would leave the form blocked.
    QCOMPARE(test.screen.waits, 0);
}

void tst_ReportBrowse::handlerClearsTheList()
{
    sample::Form form;
    addList(form, {"A"}).attrib.listFlags = Flag::CheckBoxes;
    form.script.text = "on LIST.52() { LIST.64(); } on LIST.91(row, isOn) { LIST.64(); }";
    ReportForm test(std::move(form));
    test.fill("a;b");
    // Selecting calls the handler, which empties the list while the tap is still being handled.
    // The same is then tried with a check box and with a long press, whose own event must not come
    // any more, as its row is gone.
    test.tap(test.cell(1));
    test.fill("a;b");
    test.tap(test.cell(1)->checkBox);
    test.fill("a;b");
    test.bench.hold(test.cell(1));
    test.bench.step(0.5);
    QCOMPARE(test.view().table()->rowCount(), 0);
    QCOMPARE(test.list->getLastSelectedRow(), -1);
    QCOMPARE(test.raisedCount(WidgetEvent::LongPressed), 0);
    QCOMPARE(test.screen.waits, 0);
}

void tst_ReportBrowse::handlerRemovesTheList_data()
{
    QTest::addColumn<int>("event");
    for (int event : {52, 83, 53, 54, 50, 91, 80})
        QTest::addRow("%d", event) << event;
}

void tst_ReportBrowse::handlerRemovesTheList()
{
    QFETCH(int, event);
    sample::Form form;
    addList(form, {"A"}).attrib.listFlags = Flag::CheckBoxes;
    form.add<sample::Input>("REMOVER", {0, 320, 100, 40}).id = 2003;
    form.script.text = QString("on LIST.%1() { REMOVER.203 = 1; }").arg(event);
    AppServer server;
    server.run("CREATE TABLE T (A); INSERT INTO T VALUES (1), (2)");
    ReportForm test(std::move(form), &server);
    // Becomes null when the view is destroyed, which shows that the removal really freed it and
    // nothing still holds on to it.
    const QPointer<plat::View> view(&test.view());
    test.fill("a;b");
    // Every event needs its own gesture: the box for 91, a search for 80, holding for 50, two
    // quick taps for 54. A single tap raises the remaining three.
    if (event == 91) {
        test.tap(test.cell(1)->checkBox);
    } else if (event == 80) {
        test.list->browseStart(0);
    } else if (event == 50) {
        test.bench.hold(test.cell(1));
    } else {
        if (event == 54)
            test.bench.tap(test.cell(1));
        test.tap(test.cell(1));
    }
    test.bench.step(0.5);
    QVERIFY(!test.find<CAtom>("LIST"));
    QVERIFY(!view);
    QCOMPARE(test.screen.waits, 0);
}

void tst_ReportBrowse::checkBoxes()
{
    sample::Form form;
    addList(form, {"A"}).attrib.listFlags = Flag::CheckBoxes;
    form.script.text = Diary;
    ReportForm test(std::move(form));
    test.fill("a;b;c");
    test.tap(test.cell(1)->checkBox);
    QCOMPARE(test.list->getSelectedIndices(RowMarks::Checked), QList{1});
    QCOMPARE(test.list->getLastSelectedRow(), 1);
    // The header has a button of its own that checks or clears the boxes of all rows.
    plat::Button *all = ReportForm::all<plat::Button>(test.view().header()).first();
    test.tap(all);
    QCOMPARE(test.list->getSelectedIndices(RowMarks::Checked), (QList{0, 1, 2}));
    QVERIFY(all->isSelected() && test.cell(2)->checkBox->isSelected());
    test.tap(all);
    QVERIFY(test.list->getSelectedIndices(RowMarks::Checked).isEmpty());
    // Checking a box also selects its row, hence the change behind box1. The button in the header
    // reports once with row -1 instead of once for each row.
    QCOMPARE(test.value("told"), "box1+ change changed box-1+ box-1- ");
}

void tst_ReportBrowse::headerSorts()
{
    sample::Form form;
    addList(form, {"A", "B", "NUMBER"}).attrib.columns[2]->type = "int";
    ReportForm test(std::move(form));
    test.fill("b,1,9;10,1,10;A,1,;9,1,-2");
    test.list->marks().set(RowMarks::Checked, 0, true);
    test.tap(test.cell(2));
    test.tapHeader(0);
    // As texts, the digits come before the letters and 10 before 9.
    QCOMPARE(test.column(0), "10,9,A,b");
    // The check mark moves with its record b from the first row to the last. The tapped record A
    // does not stay selected; the row data now come from the first row, 10.
    QCOMPARE(test.list->getSelectedColData(0, RowMarks::Checked), QStringList{"b"});
    QCOMPARE(test.list->getSelectedRowData().value(0), "10");
    test.tapHeader(0);
    QCOMPARE(test.column(0), "b,A,9,10");
    QCOMPARE(test.cell(0)->labels()[0]->text(), "b");
    test.tapHeader(1); // equal rows keep their order
    QCOMPARE(test.column(0), "b,A,9,10");
    QCOMPARE(test.list->findBrowseAtomWithID(0)->sortOrder(), BrowseAtom::Unsorted);
    // This column is a number, so 9 comes before 10, and the empty value stands in front of -2.
    test.tapHeader(2);
    QCOMPARE(test.column(2), ",-2,9,10");
    test.tapHeader(0);
    test.tapHeader(0);
    // Switches the sorting by the header off. The tap after it must change nothing; otherwise the
    // order would turn back to 10,9,A,b.
    test.list->setProperty(383, {}, false);
    test.tapHeader(0);
    QCOMPARE(test.column(0), "b,A,9,10");
}

void tst_ReportBrowse::headerSortsNumbersByValue()
{
    sample::Form form;
    addList(form, {"A"}).attrib.addColumn("T", "N", "int");
    ReportForm test(std::move(form));
    // The values rise as empty, -3, 2, 2.5, 10. Compared as texts, 10 would come before 2. The
    // second tap gives the exact reverse, the empty one last.
    test.fill("a,10;b,2;c,;d,-3;e,2.5");
    test.tapHeader(1);
    QCOMPARE(test.column(0), "c,d,b,e,a");
    test.tapHeader(1);
    QCOMPARE(test.column(0), "a,e,b,d,c");
}

void tst_ReportBrowse::sumRowsHaveNoRecord()
{
    sample::Form form;
    sample::ReportBrowseAttrib &record = addList(form, {"DEPT"}).attrib;
    sample::BrowseAtom &amount = record.addColumn("T", "AMOUNT", "float");
    amount.flags = sample::BrowseAtom::Summed;
    amount.decimals = 2;
    record.sums = {"Subtotal@T.DEPT"};
    ReportForm test(std::move(form));
    test.fill("A,1000;A,234;B,5");
    // Row 2 is the subtotal of the two rows of A. It has no record behind it, so a tap on it
    // raises no click, and B follows at row 3.
    test.tap(test.cell(2));
    QCOMPARE(test.raisedCount(WidgetEvent::Click), 0);
    test.tap(test.cell(3));
    QCOMPARE(test.list->getSelectedRowData(), (QStringList{"B", "5"}));
    // The sum 1000 + 234 comes with two decimals and grouped thousands, whereas the data of a
    // record, as above, stay as they were filled in.
    QCOMPARE(test.list->makeChartDataTable()->getRow(2)->toStringList(), (QStringList{"Subtotal", "1,234.00"}));
}

void tst_ReportBrowse::detailFormGetsTheLoadFields()
{
    TestOpener opener;
    sample::Form form;
    sample::ReportBrowseAttrib &record = addList(form, {"CODE", "CITY", "NAME"}).attrib;
    record.columns[0]->flags = record.columns[2]->flags = sample::BrowseAtom::LoadField;
    // Pairs a field of the list with a name in the other form; blanks around the parts do not
    // count. CITY has no partner and is not marked as a load field, so it is not passed on.
    record.refName = "CODE=DEPT_CODE, NAME = DEPT_NAME,CITY";
    record.formName = "Dept";
    ReportForm test(std::move(form));
    // Without a row there is nothing to pass on, and the call has to say so instead of opening an
    // empty form.
    QVERIFY(!test.list->openDetailForm(""));
    test.fill("1,Ulm,Sales;2,Jena,Works");
    test.bench.hold(test.cell(1));
    test.bench.step(0.5);
    QCOMPARE(opener.models, QStringList("Dept"));
    QCOMPARE(opener.values, (QStringList{"DEPT_CODE=2", "DEPT_NAME=Works"}));
}

static const TestCase s_case = testCase<tst_ReportBrowse>();
#include "tst_ReportBrowse.moc"
