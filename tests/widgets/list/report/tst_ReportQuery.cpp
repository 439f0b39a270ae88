/*
 * Runs the list widget's searches against a test server and checks which rows arrive, which
 * statements are sent and what remains when a request fails. A test makes a Server with a known
 * table T, describes a form, moves it into a ReportForm and then drives the list by calls, taps
 * and scrolling. The description has to be complete before the move, as the tests work with
 * test.list from then on. Some tests run under both protocols, where Json asks for blocks by
 * number and Xml reads on from a cursor.
 */
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlText.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "widgets/list/report/ReportForm.h"

#include <QTest>

namespace {

// NO counts from 1; K is 'x' for odd numbers.
class Server : public AppServer
{
public:
    explicit Server(int rows) : AppServer(DataSourceInfo::MySql)
    {
        // The recursion starts with 1 and adds rows while I < %1, so 80 gives NO 1 to 80, and even
        // 0 would leave one row. CREDIT_LIMIT is 10 in each row, so its sum is ten times the
        // number of rows.
        run(QString("CREATE TABLE T AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < %1) "
                    "SELECT I AS NO, CASE I % 2 WHEN 1 THEN 'x' ELSE 'y' END AS K, 10 AS CREDIT_LIMIT FROM N")
                .arg(rows));
    }
    // A statement without LIMIT adds an empty entry, so one unlimited search reads as "" and a
    // second one would add a ";". The spaces around the word keep the column name CREDIT_LIMIT
    // from being taken for the clause.
    QString limits() const
    {
        QStringList tails;
        for (const QString &sql : statements())
            tails.append(sql.section(" LIMIT ", 1));
        return tails.join(u';');
    }
};

std::shared_ptr<sample::Query> queryOf(const QList<sample::SqlField> &fields)
{
    const auto table = std::make_shared<sample::SqlTable>("T");
    for (const sample::SqlField &field : fields) {
        table->fields.push_back(std::make_shared<sample::SqlField>(field));
        // size() already counts the field just added, so the first field gets index 0 and the
        // second 1.
        table->fields.back()->fieldIndex = int(table->fields.size()) - 1;
    }
    const auto query = std::make_shared<sample::Query>("Q");
    query->statement.tables.push_back(table);
    return query;
}

std::shared_ptr<sample::SqlCondition> equal(const QString &first, const QString &second)
{
    return std::make_shared<sample::SqlCondition>(first, sample::SqlCondition::Equal, second);
}

void addProtocols()
{
    QTest::addColumn<int>("protocol");
    QTest::newRow("blocks by number") << int(AppServer::Json);
    QTest::newRow("a cursor") << int(AppServer::Xml);
}

} // namespace

// Qt Test runs the private slots in the order of their declaration, after initTestCase(), and
// calls a slot's _data() twin first to get its rows. As the class stands in a source file, the moc
// include at the end has to stay.
class tst_ReportQuery : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { ReportForm::registerClasses(); }
    void jsonBlocks_data();
    void jsonBlocks();
    void cursorBlocksAndServerSort();
    void nextBlockBelongsToTheSearch_data() { addProtocols(); }
    void nextBlockBelongsToTheSearch();
    void failuresLoseNothing();
    void rowsFollowAfterAFailedSearch_data() { addProtocols(); }
    void rowsFollowAfterAFailedSearch();
    void failureIsToldToWhoHasAsked();
    void nothingFollowsTheRowsOfAService_data() { addProtocols(); }
    void nothingFollowsTheRowsOfAService();
    void bindsReplyColumns();
    void bindsColumnsOfOneName_data();
    void bindsColumnsOfOneName();
    void sumsOfColumns_data();
    void sumsOfColumns();
    void sumsOfJoinedTables();
    void scriptsRepeatTheSearch();
    void queryFillsTheColumnsThatItNames();
    void headerSortsWhatIsLoaded();
};

void tst_ReportQuery::jsonBlocks_data()
{
    QTest::addColumn<QString>("kind");
    QTest::addColumn<int>("rows");
    QTest::addColumn<QString>("limits");
    // With 80 rows the first block brings 60, the second the remaining 20, and the third starts at
    // 80 and comes back empty.
    QTest::newRow("each last row asks for the next block") << "" << 80 << "0, 60;60, 60;80, 60";
    // The sum row makes the table one row longer than the data. Counting it would make the next
    // block start at 61 and skip a row.
    QTest::newRow("sum rows do not move the start") << "sums" << 80 << "0, 60;60, 60;80, 60";
    // Five rows don't fill a block, yet the list asks again from 5. The empty answer ends it, so
    // the second scroll sends nothing.
    QTest::newRow("a short list asks once more") << "" << 5 << "0, 60;5, 60";
    QTest::newRow("all rows at once") << "all" << 80 << "";
    QTest::newRow("a limit of its own is fetched once") << "own" << 80 << "80";
}

void tst_ReportQuery::jsonBlocks()
{
    QFETCH(QString, kind);
    QFETCH(int, rows);
    QFETCH(QString, limits);
    Server server(rows);
    sample::Form form;
    auto &list = addList(form, {"NO", "CREDIT_LIMIT"});
    list.attrib.columns[1]->flags = sample::BrowseAtom::Summed;
    if (kind == "sums")
        list.attrib.sums = {"All@TOTAL"};
    if (kind == "all")
        list.attrib.listFlags = sample::BrowseAttrib::LoadsAll;
    // The query brings its own LIMIT, so no block limits may be added to it and scrolling may not
    // repeat it.
    if (kind == "own")
        list.listSqlIndex = form.data.add("OWN", "SELECT NO, CREDIT_LIMIT FROM T LIMIT 80");
    ReportForm test(std::move(form), &server);
    QVERIFY(test.list->browseStart(0));
    test.scrollToEnd();
    test.scrollToEnd();
    QCOMPARE(server.limits(), limits);
    QCOMPARE(test.list->getTotalCount(), rows);
    QCOMPARE(test.view().table()->rowCount(), rows + (kind == "sums"));
    // An empty block raises no ListLoaded: 80 rows in blocks raise it for 0 and 60 but not for 80,
    // the other cases once.
    QCOMPARE(test.raisedCount(WidgetEvent::ListLoaded), limits.contains("60, 60") ? 2 : 1);
}

void tst_ReportQuery::cursorBlocksAndServerSort()
{
    Server server(500);
    server.setBlockSize(100);
    sample::Form form;
    const auto query = queryOf({sample::SqlField("NO")});
    query->statement.orderBy = {std::make_shared<sample::OrderBy>("ⓐNO")};
    addList(form, {"NO"}).listSqlIndex = form.data.add(query);
    ReportForm test(std::move(form), &server, AppServer::Xml);
    // The condition keeps the 250 odd numbers of 500. Starting with 499 after the taps shows that
    // the server has sorted, because the first 100 rows in ascending order end at 199.
    test.list->browseStartWithWhere("T.K = 'x'", false);
    test.bench.step();
    test.tapHeader(0);
    test.tapHeader(0);
    QCOMPARE(test.list->getTotalCount(), 100);
    QVERIFY(test.column(0).startsWith("499,497,"));
    // After the first 100 rows two more blocks bring 200 and then 250, so the last two scrolls
    // have nothing left to fetch.
    for (int i = 0; i < 4; ++i)
        test.scrollToEnd();
    QCOMPARE(test.list->getTotalCount(), 250);
    QVERIFY(test.column(0).endsWith(",5,3,1"));
    QCOMPARE(server.statements().size(), 5);

    test.list->browseStart(0); // forgets the condition and the order
    test.scrollToEnd();
    // Row 100 is the first of the second block. Without the condition it holds 101, whereas the
    // odd numbers alone would give 201.
    QCOMPARE(test.list->getRowData(100), QStringList{"101"});
}

void tst_ReportQuery::nextBlockBelongsToTheSearch()
{
    QFETCH(int, protocol);
    Server server(200);
    sample::Form form;
    const auto query = queryOf({sample::SqlField("NO"), sample::SqlField("K")});
    // #KIND is replaced by the content of the KIND input, which makes the condition depend on when
    // it is read.
    query->statement.where = {equal("ⓐK", "'#KIND'")};
    addList(form, {"NO", "K"}).listSqlIndex = form.data.add(query);
    form.add<sample::Input>("KIND", {0, 310, 100, 40});
    ReportForm test(std::move(form), &server, AppServer::Protocol(protocol));
    test.find<CAtom>("KIND")->setContentString("x", true);
    test.list->browseStart(0);
    // The input changes between two blocks of one search. If the second block read it again, rows
    // with 'y' would follow those with 'x'.
    test.find<CAtom>("KIND")->setContentString("y", true); // the next search's
    const int before = test.list->getTotalCount();
    test.scrollToEnd();
    QVERIFY(test.list->getTotalCount() > before);
    QVERIFY(!test.column(1).contains('y'));
}

void tst_ReportQuery::failuresLoseNothing()
{
    Server server(70);
    sample::Form form;
    addList(form, {"NO"});
    form.add<sample::ReportBrowse>("BARE");
    form.script.text = R"(var told = ""; on LIST.80(first, last) { told = told & first & "-" & last & ";"; })";
    ReportForm test(std::move(form), &server);
    // BARE has no query to run, so the start is refused with false. The failed request further
    // down still returns true.
    QVERIFY(!test.find<ReportBrowse>("BARE")->browseStart(0));

    test.list->browseStart(0);
    server.failNext("busy");
    QVERIFY(test.list->browseStart(0));
    QCOMPARE(test.list->getTotalCount(), 60);
    test.list->browseStart(0);
    // Three starts, one of them with a failure set, leave three entries, and the list keeps its 60
    // rows throughout.
    QCOMPARE(test.value("told"), "1-60;1-60;1-60;");
    server.failNext("busy");
    // A failed block must not move the start of the next one: the repeated call still gets rows 61
    // to 70.
    test.list->getMoreData();
    QCOMPARE(test.list->getTotalCount(), 60);
    test.list->getMoreData();
    QCOMPARE(test.list->getTotalCount(), 70);

    test.list->setIsOpenApi(true); // the rows of a service stay once
    server.failNext("busy");
    test.list->browseStart(0);
    QCOMPARE(test.list->getTotalCount(), 70);

    test.list->browseStart(0);
    test.list->clear();
    test.list->addColumnList({"own"}, "NO");
    test.list->reloadDataTable();
    // The list was filled by hand after the search, so scrolling to the end must not append the
    // next block of that search.
    test.scrollToEnd();
    QCOMPARE(test.column(0), "own");
}

void tst_ReportQuery::rowsFollowAfterAFailedSearch()
{
    QFETCH(int, protocol);
    Server server(100);
    server.setBlockSize(60);
    sample::Form form;
    addList(form, {"NO"});
    ReportForm test(std::move(form), &server, AppServer::Protocol(protocol));
    test.list->browseStart(0);
    server.failNext("busy");
    // The failed search must not leave its condition behind. The scroll continues the first search
    // with its remaining 40 rows; with the condition only 50 rows would match at all.
    test.list->browseStartWithWhere("T.K = 'x'", false);
    test.scrollToEnd();
    QCOMPARE(test.list->getTotalCount(), 100);
}

void tst_ReportQuery::failureIsToldToWhoHasAsked()
{
    Server server(3);
    sample::Form form;
    addList(form, {"NO"}).attrib.listFlags = sample::BrowseAttrib::StartsWithForm;
    auto &search = form.add<sample::Action>("SEARCH", {0, 300, 100, 40}).attrib;
    search.action = sample::ActionAttrib::Search;
    search.refName = "LIST";
    form.add<sample::Action>("SCRIPT", {100, 300, 100, 40});
    form.script.text = "var runs = 0; on SCRIPT.click() { SEARCH.224(); runs = runs + 1; }";
    // The server is gone before the form opens, so the search that starts with the form fails too,
    // and without an alert.
    server.TestServer::die();
    ReportForm test(std::move(form), &server);
    QVERIFY(!plat::shownAlert());
    test.tap(test.find<CAtom>("SCRIPT")->getAtomView());
    // The script runs on after the failed search, as runs reaches 1. Only the tap on SEARCH itself
    // shows the alert.
    QCOMPARE(test.value("runs"), "1");
    QVERIFY(!plat::shownAlert());
    test.tap(test.find<CAtom>("SEARCH")->getAtomView());
    QVERIFY(plat::shownAlert());
}

void tst_ReportQuery::nothingFollowsTheRowsOfAService()
{
    QFETCH(int, protocol);
    Server server(200);
    sample::Form form;
    addList(form, {"NO"});
    ReportForm test(std::move(form), &server, AppServer::Protocol(protocol));
    test.list->browseStart(0);
    test.list->setData("b", 0, "NO");
    test.list->setData("a", 1, "NO");
    test.list->setIsOpenApi(true);
    // Two rows stay of those that the search has loaded, and they hold the values just set. The
    // later sort has to work on them, as the server knows neither "a" nor "b".
    test.list->limitRows(2);
    test.list->reloadDataTable();
    test.scrollToEnd();
    QCOMPARE(test.column(0), "b,a");
    test.tapHeader(0);
    QCOMPARE(test.column(0), "a,b");
}

void tst_ReportQuery::bindsReplyColumns()
{
    Server server(1);
    sample::Form form;
    // The columns find their values in four ways: by the label K, by the name without regard to
    // case, by the variable of the field, and not at all, which leaves the cell empty. The order
    // of the reply differs from that of the columns, so binding by place would fail.
    auto &list = addList(form, {"BY_LABEL", "no", "BY_VARIABLE", "NOWHERE"});
    list.attrib.columns[0]->label = "K";
    list.attrib.columns[3]->name = "";
    list.listSqlIndex = form.data.add(queryOf(
        {sample::SqlField("NO"), sample::SqlField("CREDIT_LIMIT", "#LIST.BY_VARIABLE"), sample::SqlField("K")}));
    ReportForm test(std::move(form), &server);
    test.list->browseStart(0);
    QCOMPARE(test.list->getRowData(0), (QStringList{"x", "1", "10", ""}));
    QCOMPARE(test.list->makeChartDataTable()->columnNameList().first(), "K");
}

void tst_ReportQuery::bindsColumnsOfOneName_data()
{
    QTest::addColumn<QStringList>("variables");
    QTest::addColumn<QStringList>("row");
    // The first field, NO, names LIST.B and so fills the second column; K goes to the first.
    // Without variables the shared alias decides nothing and the order of the reply counts.
    QTest::newRow("by their variables") << QStringList{"LIST.B", "LIST.A"} << QStringList{"x", "1"};
    QTest::newRow("by their places") << QStringList{"", ""} << QStringList{"1", "x"};
}

void tst_ReportQuery::bindsColumnsOfOneName()
{
    QFETCH(QStringList, variables);
    Server server(1);
    sample::SqlField number("NO", variables[0]), kind("K", variables[1]);
    number.alias = kind.alias = "NAME";
    sample::Form form;
    auto &list = addList(form, {"NAME", "NAME"});
    list.attrib.columns[0]->name = "A";
    list.attrib.columns[1]->name = "B";
    list.listSqlIndex = form.data.add(queryOf({number, kind}));
    ReportForm test(std::move(form), &server);
    test.list->browseStart(0);
    QTEST(test.list->getRowData(0), "row");
}

void tst_ReportQuery::sumsOfColumns_data()
{
    QTest::addColumn<QString>("value");
    // The values contain SQL keywords, a quote and the marks # and [ ], none of which may change
    // the statement when they stand inside a literal.
    for (const char *value : {"x", "a ORDER BY b", "a GROUP BY b", "a LIMIT 1", "O'Neil", "#TOTAL", "[SYSDATE]"})
        QTest::newRow(value) << value;
}

void tst_ReportQuery::sumsOfColumns()
{
    QFETCH(QString, value);
    Server server(200);
    const QString text = sqlText(value, nullptr);
    server.run("UPDATE T SET K = '" + text + "' WHERE K = 'x'");
    sample::Form form;
    addList(form, {"NO", "CREDIT_LIMIT"});
    form.add<sample::Input>("TOTAL").attrib.refName = "NO";
    form.add<sample::Input>("CREDIT").attrib.refName = "CREDIT_LIMIT";
    ReportForm test(std::move(form), &server);
    test.list->browseStartWithWhere("T.K = '" + sealed(text) + '\'', false);
    QVERIFY(server.statements().first().startsWith("SELECT SUM(NO), SUM(CREDIT_LIMIT)  FROM "));
    // The odd numbers 1 to 199 add up to 100 * 100 = 10000, and 100 rows of 10 give 1000. Only 60
    // rows are loaded, whose numbers make 3600, so the sums must come from the server.
    QCOMPARE(test.find<CAtom>("TOTAL")->getContentString(false), "10000");
    QCOMPARE(test.find<CAtom>("CREDIT")->getContentString(false), "1000");
    QCOMPARE(test.list->getTotalCount(), 60);
}

void tst_ReportQuery::sumsOfJoinedTables()
{
    Server server(10);
    server.run("CREATE TABLE PRICES AS SELECT NO, 5 AS CREDIT_LIMIT FROM T");
    sample::Form form;
    const auto query = queryOf({sample::SqlField("NO"), sample::SqlField("CREDIT_LIMIT")});
    query->statement.tables.push_back(std::make_shared<sample::SqlTable>("PRICES", 2));
    // Ten pairs of rows match. Both tables have a CREDIT_LIMIT, and the sum has to take that of T:
    // 10 * 10 = 100, while PRICES would give 50.
    query->statement.where = {equal("ⓐNO", "ⓑNO")};
    addList(form, {"NO", "CREDIT_LIMIT"}).listSqlIndex = form.data.add(query);
    form.add<sample::Input>("CREDIT").attrib.refName = "CREDIT_LIMIT";
    ReportForm test(std::move(form), &server);
    test.list->browseStart(0);
    QCOMPARE(test.find<CAtom>("CREDIT")->getContentString(false), "100");
}

void tst_ReportQuery::scriptsRepeatTheSearch()
{
    Server server(4);
    sample::Form form;
    addList(form, {"NO"});
    ReportForm test(std::move(form), &server);
    test.list->browseStartWithWhere("T.K = 'y'", true);
    QCOMPARE(test.list->getTotalCount(), 0); // not shown yet
    for (int id : {371, 372, 345}) {
        // The numbers change before each action, so old rows can't pass: 2,4 become 12,14, then
        // 22,24, then 32,34. The condition of the first search has to hold each time.
        server.run("UPDATE T SET NO = NO + 10");
        VariantX answer;
        QCOMPARE(test.list->action(id, {}, answer), ScriptResult::Done);
        QCOMPARE(answer.toInt(), 1);
        QCOMPARE(test.column(0), server.column("SELECT NO FROM T WHERE K = 'y'").join(u','));
    }
}

// A list can show what another query finds when a script runs it.
void tst_ReportQuery::queryFillsTheColumnsThatItNames()
{
    Server server(3);
    sample::Form form("Test");
    addList(form, {"NO", "K"});
    // The fields come in the opposite order to the columns and find them through their variables.
    // NO + 7 turns 1, 2, 3 into 8, 9, 10.
    form.data.add(queryOf({sample::SqlField("K", "LIST.K"), sample::SqlField("NO + 7", "LIST.NO")}));
    ReportForm test(std::move(form), &server);
    VariantX result;
    test.document->action(-1, 225, CVarArrayX::arguments({QString("Q")}), result);
    QCOMPARE(test.column(0), "8,9,10");
    QCOMPARE(test.column(1), "x,y,x");
}

// A server that sends blocks by number is not asked.
void tst_ReportQuery::headerSortsWhatIsLoaded()
{
    Server server(80);
    sample::Form form;
    addList(form, {"NO"});
    ReportForm test(std::move(form), &server);
    test.list->browseStart(0);
    test.tapHeader(0);
    test.tapHeader(0);
    // The 60 loaded rows are sorted as texts, in descending order, so 60 stands between 7 and 6.
    // Rows 61 to 80 are missing, and the single LIMIT shows that no request was sent.
    QCOMPARE(test.column(0).section(u',', 0, 4), "9,8,7,60,6");
    QCOMPARE(server.limits(), "0, 60");
    test.list->browseStart(0);
    QVERIFY(test.column(0).startsWith("1,2,"));
}

static const TestCase s_case = testCase<tst_ReportQuery>();
#include "tst_ReportQuery.moc"
