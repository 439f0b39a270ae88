/*
 * Checks a chart widget from the outside: how lines become its items, where its rows come from and
 * what it then draws. Most tests describe a form, add a chart to it and move it into ChartForm,
 * which opens it, so whatever the design should hold must be set before the move. Rows then come
 * from fill, a list, a table as a query gives it, or script property 203, and drawn() returns the
 * figures in view as one text, row after row. Functions ending in _data supply the rows for the
 * test of the same name.
 */
#include "ChartForm.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionAttrib.h"
#include "foundation/io/FileLib.h"
#include "samples/widgets/ReportList.h"
#include "samples/widgets/Scrolls.h"
#include "support/TestCase.h"
#include "widgets/chart/ChartAttrib.h"
#include "widgets/chart/ChartItemAttribList.h"
#include "widgets/chart/builder/ChartToolbar.h"
#include "widgets/chart/builder/VxButtonGridView.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/scroll/Scrollable.h"

#include <QTest>

namespace {

// Gives the document a model path that a test can set while the form is open. The chart looks for
// its saved settings beside that model, under the same name with the last suffix replaced:
// Sales.v2.QPM leads to Sales.v2.properties.
struct ScreenWithFile : TestScreen
{
    QString ModelPath() const override { return path; }
    QString path;
};

} // namespace

class tst_ChartAtom : public QObject
{
    Q_OBJECT

private slots:
    void itemLine_data();
    void itemLine();
    void firstCategoryItemMovesToTheFront();
    void recordVersions_data();
    void recordVersions();
    void oneItemIsNoChart();
    void followsItsListAndNoOther();
    void columnsAreFoundByTheirNames();
    void columnsOfAQuery_data();
    void columnsOfAQuery();
    void savedSettings();
    void toolbarStaysWithTheWidget();
    void scriptReadsAndWritesRows();
    void serviceChangesACell();
    void scriptMembers_data();
    void scriptMembers();
    void scriptChangeShows();
    void rowActionsShow();
    void newSizeInAListRow();
};

// The first eight fields are shared by most rows; what varies is the tail behind them. A tail
// field that is left out shows its default: size 0, range 0 to 100, low type 0 and low value 0.
void tst_ChartAtom::itemLine_data()
{
    QTest::addColumn<QString>("line");
    QTest::addColumn<QString>("parsed");
    // Two blanks follow this text in the first row because the database name and the data type are
    // empty there, and QDebug still puts a blank after each of them.
    const QString head = "T;QTY;1;qty;Quantity;1;2;3", read = "T QTY 1 qty Quantity 1 2 3 ";
    QTest::newRow("outer blanks go") << "  " + head + "\t" << read + "  0 0 100 0 0";
    // The ninth field ("any") shows up nowhere in the result; the storage fields start behind it.
    QTest::newRow("storage tail") << head + ";any;DB;double;8" << read + "DB double 8 0 100 0 0";
    // A number is read as far as it goes, so " 10x" gives 10, and a field beyond the last known
    // one is ignored.
    QTest::newRow("both tails") << head + ";;DB;int;4; 10x;90;2;-5;more" << read + "DB int 4 10 90 2 -5";
    // The tail may stop anywhere: the lower limit 10 is taken although the upper one is missing
    // and stays 100.
    QTest::newRow("half a tail") << head + ";;DB;int;4;10" << read + "DB int 4 10 100 0 0";
    // The category is a text and stays empty, while the function and the type become 0. That makes
    // four blanks after the first 0: name, title and category are all empty.
    QTest::newRow("too short") << "T;QTY"
                               << "T QTY 0    0 0   0 0 100 0 0";
}

void tst_ChartAtom::itemLine()
{
    QFETCH(QString, line);
    const ChartItemAttrib item = *ChartItemAttribList::makeItemAttribList({line}).front();
    QString text;
    QDebug(&text).noquote() << item.tableName << item.fieldName << item.dbIndex << item.itemName << item.itemTitle
                            << item.chartCategory << item.chartFunction << item.chartType << item.dbName
                            << item.dataType << item.dataSize << item.yRangeLow << item.yRangeHigh << item.yLowType
                            << item.yLowValue;
    // QDebug leaves a blank behind the last value, which trimming takes away; the double blanks
    // inside stand for empty fields and must stay.
    QTEST(text.trimmed(), "parsed");
}

// The sixth field marks a category item by exactly "0". Item b has " 0" and doesn't count, so c is
// the first one and goes ahead of a and b; d is a category too but keeps its place. Hence "cabd".
void tst_ChartAtom::firstCategoryItemMovesToTheFront()
{
    const ChartItems items = ChartItemAttribList::makeItemAttribList({";;;a;;1", ";;;b;; 0", ";;;c;;0", ";;;d;;0"});
    QCOMPARE(ChartItemAttribList::namesOf(items).join(""), "cabd");
}

// The versions stand in pairs on both sides of a limit. What the test expects changes at 120, 124
// and 131; the pairs around 108 and 116 must give the same result as each other.
void tst_ChartAtom::recordVersions_data()
{
    QTest::addColumn<int>("version");
    for (const int version : {107, 108, 115, 116, 119, 120, 123, 124, 130, 131})
        QTest::addRow("%d", version) << version;
}

// Writes one fully set record under an older or newer version number and reads it back through the
// opened form. Settings the version doesn't know must come out as defaults, without disturbing
// what follows them.
void tst_ChartAtom::recordVersions()
{
    QFETCH(int, version);
    sample::Form form;
    form.versions["__CAttrib"] = version;
    sample::ChartAtom &written = addChart(form);
    // If the reader took one byte too many or too few for some version, this number would come out
    // wrong.
    written.listSqlIndex = 77;
    sample::ChartAttrib &record = written.attrib;
    record.addColumn("T", "K");
    record.flat = false;
    record.yTitle = "Won";
    record.legendBorder = record.yScaleStyle = 2;
    record.toolbar = record.xStaggered = true;
    record.background = sample::argb(1, 2, 3);
    record.gridColor = sample::argb(4, 5, 6);
    record.titleColor = sample::argb(7, 8, 9);
    record.yDivisor = 1000;
    const ChartForm open(std::move(form));

    QCOMPARE(open.chart->listSqlIndex(), 77); // stands behind the record
    auto *attrib = open.chart->getAttrib<ChartAttrib>();
    const ChartSettings &look = open.chart->settings();
    QCOMPARE(attrib->getChartItemsWithType(1).size(), 3);
    QVERIFY(look.b3D && look.yAxisTitle == "Won" && look.nLegendBorder == 2);
    // One comparison serves every version: from 120 on all three settings must have arrived, below
    // it at least one of them must not have.
    QCOMPARE(attrib->isToolBar() && look.isXaxisLabelStaggered && look.nYaxisScaleStyle == 2, version >= 120);
    QCOMPARE(look.yAxisGridLineColor == QColor(4, 5, 6), version >= 120);
    // Here the older versions are checked for their exact default, white, and not just for a
    // difference.
    QCOMPARE(look.colorBackground, version >= 120 ? QColor(1, 2, 3) : QColor(Qt::white));
    QCOMPARE(look.colorFontYAxisTitle == QColor(7, 8, 9), version >= 124);
    QCOMPARE(look.nYaxisDivideFactor, version >= 131 ? 1000 : 0);
}

// A single item leaves nothing to draw against a category, so even with rows there is no chart
// view, just one label in its place.
void tst_ChartAtom::oneItemIsNoChart()
{
    sample::Form form;
    addChart(form).attrib.queryItems.resize(1);
    ChartForm open(std::move(form));
    QVERIFY(open.chart->browseStart(0)); // the chart has no query either
    open.fill();
    QVERIFY(!open.chart->chartView());
    QCOMPARE(viewsIn<plat::Label>(open.chart->getAtomView()).size(), 1);
}

// The chart is tied to LIST by name. Both lists have their columns in the order B, K, A, whereas
// the chart draws A before B, so the row "5,a,1234" must appear as "1234 5".
void tst_ChartAtom::followsItsListAndNoOther()
{
    sample::Form form;
    addChart(form).attrib.list = "LIST";
    for (const char *name : {"LIST", "OTHER"}) {
        auto &list = form.add<sample::ReportBrowse>(name, {0, 400, 320, 200});
        for (const QString field : {"B", "K", "A"})
            list.attrib.addColumn("T", field, field == "K" ? "char" : "int");
    }
    ChartForm open(std::move(form));
    for (const auto &[name, row] : {std::pair("LIST", "5,a,1234"), std::pair("OTHER", "8,b,9")}) {
        open.find<Browse>(name)->setRowData(-1, QString(row).split(u','), true);
        open.find<Browse>(name)->reloadDataTable();
        // Each list gets its turn to pass rows on. OTHER comes last, so if the chart listened to
        // it, "9 8" would be drawn.
        open.bench.step();
    }
    QCOMPARE(open.drawn(), "1234 5");
    // B is 6, K is c and A is 7 here, which the chart shows as "7 6".
    open.fill("6,c,7"); // a script writes in the order of the list's columns
    QCOMPARE(open.drawn(), "7 6");
    open.find<Browse>("LIST")->clear();
    // Showing the chart of an emptied list has to take the old view away, not leave the last
    // figures standing.
    open.find<Browse>("LIST")->showChart();
    QVERIFY(!open.chart->chartView());
}

// Two ways to a chart whose items are ordered differently from the columns: a chart made at run
// time from a list and a button's items, and a table set directly. Both must match columns by
// name, not by position.
void tst_ChartAtom::columnsAreFoundByTheirNames()
{
    sample::Form form;
    addChart(form);
    auto &list = form.add<sample::ReportBrowse>("LIST", {0, 400, 320, 200});
    for (const QString field : {"A", "K", "B"})
        list.attrib.addColumn("T", field, field == "K" ? "char" : "int");
    auto &button = form.add<sample::Action>("BUTTON", {0, 620, 100, 40}).attrib;
    button.action = 8;
    // The items are K and B, while the list has A, K, B. By position the second item would meet
    // the text "a"; by name it finds 7.
    button.chartItems = sample::chartObjects(sample::chartLines("T", {"K", "B"}));
    ChartForm open(std::move(form));
    open.find<Browse>("LIST")->setRowData(-1, QStringList{"5", "a", "7"}, true);
    open.find<Browse>("LIST")->reloadDataTable();

    // This chart belongs to no form description, so it has to be given the document and be
    // initialised before the action can run on it.
    const std::shared_ptr<ChartAtom> large = ChartAtom::makeAtRunTime(open.bench.screen());
    large->setDocument(open.document.get());
    large->initControl();
    large->executeChartAction(*open.find<Browse>("LIST"), open.find<Action>("BUTTON")->getAttrib<ActionAttrib>());
    QCOMPARE(ChartForm::drawn(*large), "7");

    const auto found = std::make_shared<VxDataTable>(); // as a query of its own gives it
    found->setColumnNameList({"A", "B", "K"});
    found->setColumnCount(3);
    found->addRow(QStringList{"5", "7", "a"});
    open.chart->setDataTable(found);
    // Row 0, column 1 counts in the table's own order A, B, K, so B becomes 8 and A stays 5.
    // Counted in the order of the items it would have hit A and given "8 7".
    open.chart->setProperty(203, CVarArrayX::arguments({0, 1}), 8);
    QCOMPARE(open.drawn(), "5 8");
}

// In each case the test adds the row 7, 5, 3 under the given column names, so the drawn figures
// tell which columns were chosen.
void tst_ChartAtom::columnsOfAQuery_data()
{
    QTest::addColumn<QStringList>("items"); // table;field;source;name;title;category;function;type
    QTest::addColumn<QStringList>("columns");
    QTest::addColumn<QString>("drawn");
    const QString category = "T;K;1;k;;0;0;0";
    // TOTAL finds the column "total" whatever the case of its letters, which holds 5. The field
    // PRICE is no column at all.
    QTest::newRow("the field differs from the column, the name doesn't")
        << QStringList{category, "T;PRICE;1;TOTAL;Sum;1;0;0"} << QStringList{"x", "total", "k"} << "5";
    // Neither avg nor max is a column here, so both items fall back on their field A and show the
    // same 5.
    QTest::newRow("two figures of one column")
        << QStringList{category, "T;A;1;avg;Average;1;3;0", "T;A;1;max;Maximum;1;4;0"} << QStringList{"b", "a", "k"}
        << "5 5";
    // Both items have the field A, so the field can't tell them apart: sum has to get SUM(A),
    // which is 5, and max MAX(A), which is 3.
    QTest::newRow("one name for two columns") << QStringList{category, "T;A;1;sum;;1;0;0", "T;A;1;max;;1;0;0"}
                                              << QStringList{"k", "SUM(A)", "MAX(A)"} << "5 3";
}

void tst_ChartAtom::columnsOfAQuery()
{
    QFETCH(QStringList, items);
    QFETCH(QStringList, columns);
    sample::Form form;
    addChart(form).attrib.queryItems = items;
    ChartForm open(std::move(form));
    const auto found = std::make_shared<VxDataTable>();
    found->setColumnNameList(columns);
    found->setColumnCount(3);
    found->addRow(QStringList{"7", "5", "3"});
    open.chart->setDataTable(found);
    // The first cell holds 7 already, so this write changes no figure; it has the chart take up
    // the table as it was found.
    open.chart->setProperty(203, CVarArrayX::arguments({0, 0}), 7);
    QTEST(open.drawn(), "drawn");
}

// Settings a user saved replace the designed ones when the widget starts, and saving rewrites the
// chart's own line without touching those of others.
void tst_ChartAtom::savedSettings()
{
    sample::Form form;
    addChart(form).attrib.title = "Designed";
    // Declared before the form and thus destroyed after it, so the document's pointer to this
    // screen stays valid even when a failed check returns early.
    ScreenWithFile screen;
    ChartForm open(std::move(form));
    screen.path = plat::Device::temporary() + "/Sales.v2.QPM";
    const QString path = plat::Device::temporary() + "/Sales.v2.properties";
    open.document->setUIViewController(&screen);
    ChartSettings &look = open.chart->settings();
    // Takes the widget down and starts it again, which makes it read the settings file anew. The
    // reference "look" is used across these restarts, so the settings object must live on.
    const auto start = [&open] {
        open.chart->removeControl();
        open.chart->initControl();
    };

    // An entry with too few fields is passed over as a whole, and the designed title remains.
    FileLib::makeFile(path, "OTHER=5$$$$0$0\nCHART=3$Too short\n");
    start();
    QCOMPARE(look.chartTitle, "Designed");

    FileLib::makeFile(path, "OTHER=5$$$$0$0\nCHART=3$Sales$Month$$2$1\n");
    start();
    QCOMPARE(open.chart->getChartItem()[2]->chartType, ChartType::Line);
    // The dollar sign separates the fields of an entry. Written as it is, it would shift those
    // behind it, so the file gets a blank instead: "US ".
    look.chartTitle = "US$";
    open.fill(); // neither a new view nor a new size brings the saved title back
    open.chart->setProperty(300, {}, 200);
    open.chart->openChartBuilder(ChartBuilderDelegate::SaveSettings);
    QFile file(path);
    QVERIFY(file.open(QIODevice::ReadOnly));
    // The line of OTHER has dollar signs of its own and must come back byte for byte.
    QCOMPARE(file.readAll(), "OTHER=5$$$$0$0\nCHART=3$US $Month$$2$1\n");
    open.document->setUIViewController(&open.screen);
}

// The chart view is replaced when rows or the dimension change, but the toolbar belongs to the
// widget: one bar, however often the chart is filled.
void tst_ChartAtom::toolbarStaysWithTheWidget()
{
    sample::Form form;
    addChart(form).attrib.toolbar = true;
    ChartForm open(std::move(form));
    open.fill();
    open.fill();
    // These pointers are used until the end of the test, which works only if the bar outlives the
    // views that come and go.
    const auto bars = viewsIn<ChartToolbar>(open.chart->getMainView());
    QCOMPARE(bars.size(), 1);
    QCOMPARE(bars[0]->frame(), QRectF(10, 55, 285, 45));

    // A QPointer turns null when its object is deleted. A plain pointer could by chance equal a
    // new view at the same address.
    const QPointer<ChartGLView> flat = open.chart->chartView();
    open.bench.tap(bars[0]->toolbarPanel().getButtonWithTag(ChartToolbar::Dimensions));
    QVERIFY(open.chart->settings().b3D && open.chart->chartView() != flat);
    open.bench.tap(bars[0]->toolbarPanel().getButtonWithTag(ChartToolbar::TouchMode));
    QCOMPARE(open.chart->settings().iControlType, ChartSettings::Move);

    open.chart->setProperty(300, {}, 200);
    QCOMPARE(open.chart->chartView()->frame().width(), 200);
    QCOMPARE(bars[0]->frame().width(), 200);
    open.chart->setProperty(286, {}, true);
    QVERIFY(bars[0]->isHidden());
}

// Property 203 addresses rows and cells. The script counts from 1 here, so {1} is the first row
// and {2, 3} the third cell of the second.
void tst_ChartAtom::scriptReadsAndWritesRows()
{
    sample::Form form;
    addChart(form);
    form.script.oneBased = true;
    ChartForm open(std::move(form));
    open.fill("a,1,2;b,3,4");
    VariantX before, value;
    // Read without arguments, the property gives the whole table. It has to be a copy that the
    // writes below don't reach, since it is put back at the end.
    open.chart->getProperty(203, {}, before);

    // The row is one value short: its last cell becomes empty and is drawn as 0.
    open.chart->setProperty(203, CVarArrayX::arguments({1}), ChartForm::cells("c,5"));
    // Row 9 lies past the end, so the values are appended as the third row.
    open.chart->setProperty(203, CVarArrayX::arguments({9}), ChartForm::cells("d,6,7"));
    // Of the two values the second, 8, ends up in the addressed cell.
    open.chart->setProperty(203, CVarArrayX::arguments({2, 3}), ChartForm::cells("0,8"));
    // A negative row is ignored. The rows are now 5 0, 3 8 and 6 7.
    open.chart->setProperty(203, CVarArrayX::arguments({-2}), ChartForm::cells("e,9,9"));
    QCOMPARE(open.drawn(), "5 0 3 8 6 7");
    open.chart->getProperty(203, CVarArrayX::arguments({1}), value);
    QCOMPARE(value.toArray(), (QStringList{"c", "5", ""}));
    open.chart->getProperty(203, CVarArrayX::arguments({3, 1}), value);
    QCOMPARE(value.toStringX(), "d");

    open.chart->setProperty(203, {}, before);
    QCOMPARE(open.drawn(), "1 2 3 4");
}

// A service reaches the chart through its DataList side, where rows count from 0: row 1 in the
// last column, B, turns the 4 into 7.
void tst_ChartAtom::serviceChangesACell()
{
    sample::Form form;
    sample::ChartAtom &written = addChart(form);
    for (const char *field : {"K", "A", "B"})
        written.attrib.addColumn("T", field);
    ChartForm open(std::move(form));
    open.fill("a,1,2;b,3,4");
    DataList &list = *open.chart->asDataList();
    list.setData("7", 1, open.chart->getColumnVars().last());
    list.reloadTableView();
    QCOMPARE(open.drawn(), "1 2 3 7");
}

// Each row writes a text to a script property of one item and gives the text that reading it must
// return. Items count from 0, and the chart has three, so item 3 is past the end.
void tst_ChartAtom::scriptMembers_data()
{
    QTest::addColumn<int>("id");
    QTest::addColumn<int>("item");
    QTest::addColumn<QString>("written");
    QTest::addColumn<QString>("read");
    QTest::newRow("type") << 502 << 1 << "1147"
                          << "1147";
    // A number that is no chart type is still accepted, but reads back as 1214.
    QTest::newRow("no type constant") << 502 << 1 << "1200"
                                      << "1214";
    QTest::newRow("type past the end leaves the result") << 502 << 3 << "1147"
                                                         << "untouched";
    QTest::newRow("function") << 503 << 2 << "1225"
                              << "1225";
    // The semicolon separates the fields of an item line, so it is replaced by a blank in a name.
    QTest::newRow("a name can't shift the fields") << 350 << 1 << "x;y"
                                                   << "x y";
    QTest::newRow("the title of an item is fixed") << 351 << 1 << "x"
                                                   << "A";
    QTest::newRow("data type as its constant") << 310 << 1 << "x"
                                               << "1080";
    QTest::newRow("no such item") << 308 << -1 << "x"
                                  << "";
    QTest::newRow("real-time unit") << 505 << 0 << "1034"
                                    << "1034";
    QTest::newRow("no such unit") << 505 << 0 << "1035"
                                  << "1037";
}

// The value starts as "untouched" so that a getter which leaves it alone can be told from one that
// returns an empty text. Whether the write was accepted isn't checked, as some rows write what has
// no effect.
void tst_ChartAtom::scriptMembers()
{
    QFETCH(int, id);
    QFETCH(int, item);
    QFETCH(QString, written);
    sample::Form form;
    addChart(form);
    const ChartForm open(std::move(form));
    VariantX value(QString("untouched"));
    open.chart->setProperty(id, CVarArrayX::arguments({item}), written);
    QCOMPARE(open.chart->getProperty(id, CVarArrayX::arguments({item}), value), ScriptResult::Done);
    QTEST(value.toStringX(), "read");
}

// Changes by script must show in the open chart without another fill.
void tst_ChartAtom::scriptChangeShows()
{
    sample::Form form;
    addChart(form);
    ChartForm open(std::move(form));
    open.fill("a,1,2;a,3,4");
    // Without an item number the function can't be set, and the call has to say so.
    QCOMPARE(open.chart->setProperty(503, {}, 1223), ScriptResult::BadArguments);
    for (const int item : {1, 2})
        open.chart->setProperty(503, CVarArrayX::arguments({item}), 1223);
    // Both rows have the category "a" and are summed into one: 1 + 3 and 2 + 4.
    QCOMPARE(open.drawn(), "4 6");
    // The script changes the working items; the designed ones keep their function.
    QCOMPARE(open.chart->getChartItemOrigin()[1]->chartFunction, ChartFunction::Raw);
    open.chart->setProperty(279, {}, QString("Sums"));
    open.chart->setProperty(527, {}, true);
    QCOMPARE(open.chart->chartView()->renderer().glFrame().size(), 3);
}

void tst_ChartAtom::rowActionsShow()
{
    enum { Clear = 273, InsertRow = 378 };
    sample::Form form;
    addChart(form);
    ChartForm open(std::move(form));
    open.fill("a,1,2");
    VariantX answer;
    open.chart->action(InsertRow, CVarArrayX::arguments({0, ChartForm::cells("b,3,4")}), answer);
    // Inserting at 0 puts the new row ahead of the existing one.
    QCOMPARE(open.drawn(), "3 4 1 2");
    open.chart->action(Clear, {}, answer);
    QVERIFY(!open.chart->chartView());
}

// A chart inside a list is a pattern from which each row gets its own. The test resizes the chart
// of row 0, not the one the form describes.
void tst_ChartAtom::newSizeInAListRow()
{
    registerScrollClasses();
    sample::Form form;
    auto &list = form.add<sample::Scrollable>("LIST", {0, 0, 380, 400});
    list.attrib.allRows = list.attrib.visibleRows = 1;
    list.bind(addChart(form));
    ChartForm open(std::move(form));
    // The list needs a step to build its rows; before that there is no chart to find in row 0.
    open.bench.step();
    auto *chart = dynamic_cast<ChartAtom *>(open.find<Scrollable>("LIST")->findAtom("CHART", 0));
    QVERIFY(chart);
    // The items come first, since the rows written next are drawn by them.
    chart->setChartItem(open.chart->getChartItem());
    chart->setProperty(203, {}, ChartForm::cells("a,1,2"));
    QVERIFY(chart->chartView());
    chart->setProperty(300, {}, 200);
    QCOMPARE(chart->chartView()->frame().width(), 200);
}

static const TestCase s_case = testCase<tst_ChartAtom>();
#include "tst_ChartAtom.moc"
