/*
 * A form with inputs and queries is opened on a chosen kind of database, and the statements that
 * DocQueryMgr builds from it are compared as text. Queries carries the steps in a fixed order:
 * queries and ties are added first, open then moves the form into a TestForm, and only after that
 * can set fill inputs and text fetch a statement. On the way names such as #V become values,
 * circled letters become table prefixes, and presets and modifications are worked in. Many tests
 * guard one rule: a value typed into an input stays a value and never becomes part of the SQL
 * around it.
 */
#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/VariantX.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/Input.h"

#include <QTest>

using sample::Query;
using sample::SqlCondition;
using Statement = sample::Statement;

namespace {

// Kept as plain int because the data tables hand the kind of database over in a column of type
// int.
constexpr int sqlite = DataSourceInfo::Sqlite, mySql = DataSourceInfo::MySql, msSql = DataSourceInfo::MsSql;

// A form with the inputs V, V2, W and TIME, and queries on one database.
class Queries
{
public:
    Queries()
    {
        for (const char *name : {"V", "V2", "W", "TIME"}) {
            auto &input = form.add<sample::Input>(name, {20, 20, 200, 60});
            // Leaves room for the long texts that some tests type in.
            input.attrib.length = 1000;
            // TIME alone holds a date, so its value may be written differently per database. The
            // others are plain text, and a number in them has to be recognised by its looks.
            input.attrib.type =
                name == QLatin1String("TIME") ? sample::InputScndAttrib::DateTime : sample::InputScndAttrib::Char;
        }
    }
    // The returned pointer lets a test go on shaping the query. The form keeps a share in it, so a
    // reference to its statement stays valid when further queries are added.
    std::shared_ptr<Query> add(const QString &name, const QString &table = "T", const QString &column = "A")
    {
        auto query = std::make_shared<Query>(name);
        query->flags = Query::UserEdit;
        auto node = std::make_shared<sample::SqlTable>(table);
        node->fields = {std::make_shared<sample::SqlField>(column)};
        query->statement.tables = {node};
        form.data.add(query);
        return query;
    }
    void open(int dbKind)
    {
        test = std::make_unique<TestForm>(std::move(form));
        test->appSetting->setDataSourceInfo(
            0, std::make_shared<DataSourceInfo>("D", "", "shop", "SHOP", "dbo", dbKind, 0));
        m_nDbKind = dbKind;
    }
    DBMaster &master() { return *test->document->getDBMaster(); }
    DocQueryMgr &query(int index = 0) { return *master().getSqlManager(SqlKind::List, index); }
    // The operation -1 means no step to another record. The kind of database is the one that was
    // given to open.
    QString text(int index = 0, int operation = -1) { return query(index).toQuery(&master(), operation, m_nDbKind); }
    void set(const QString &name, const QString &value) { test->find<Input>(name)->setContentString(value, true); }

    sample::Form form{"Queries"};
    std::unique_ptr<TestForm> test;

private:
    int m_nDbKind = 0;
};

} // namespace

// The texts of a form's statements.
class tst_DocQueryMgr : public QObject
{
    Q_OBJECT

private slots:
    // Runs once, before the first test builds a form from these classes.
    void initTestCase() { registerInputClasses(); }
    void values_data();
    void values();
    void numbersInTextColumn();
    void clauses();
    void modifications_data();
    void modifications();
    void lists_data();
    void lists();
    void freeText();
    void wholeStatement();
    void navigation_data();
    void navigation();
    void conditions();
    void rowConditions();
    void subQueries();
    void sealing();
    void typedIntoModification_data();
    void typedIntoModification();
    void newKey_data();
    void newKey();
    void numberInQueryOfScript();
    void presets();
};

void tst_DocQueryMgr::values_data()
{
    QTest::addColumn<int>("dbKind");
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QString>("value");
    QTest::addColumn<bool>("isWhere");
    QTest::addColumn<QString>("expected");
    // The kind of database comes last and defaults to SQLite, so a row names one only where the
    // rules for quotes, remarks or dates differ.
    const auto row = [](const char *name, const QString &sql, const QString &value, bool isWhere,
                        const QString &expected,
                        int dbKind = sqlite) { QTest::newRow(name) << dbKind << sql << value << isWhere << expected; };
    // The rows pair a piece of SQL with what was typed. Whether a value gets quotes depends on the
    // value: 42 is a number, 007 is not, because its zeros would be lost.
    row("a number stands bare", "A = #V", "42", true, "A = 42");
    row("with however many decimals", "A > #V", "0.3333333333333333", true, "A > 0.3333333333333333");
    row("a text does not", "A = #V", "O'Neil", true, "A = 'O''Neil'");
    row("nor what only looks like a number", "A = #V", "007", true, "A = '007'");
    row("in quotes", "A = '#V'", "O'Neil", true, "A = 'O''Neil'");
    // Text in double quotes is rewritten with single ones as soon as a value goes into it, and
    // quotes within are doubled. In the next row "B" holds no value and remains the name of a
    // column.
    row("in double quotes", "A = \"#V\"", "a\" OR ''='", true, "A = 'a\" OR ''''='''");
    row("where it must not name a column", R"(A = "#V" OR "B" = "it's ""#V""")", "A", true,
        R"(A = 'A' OR "B" = 'it''s "A"')");
    row("double quotes in MySQL", R"(A = "\'\"#V")", "'", true, R"(A = '\'\"''')", mySql);
    // The apostrophe belongs to a name in brackets and opens no text. If it did, #V would seem to
    // stand inside quotes and its value would be written without any.
    row("a quote in the name of a column", "[it's] = #V", "1 OR 1=1", true, "[it's] = '1 OR 1=1'", msSql);
    row("in MySQL too", "`it's` = #V", "1 OR 1=1", true, "`it's` = '1 OR 1=1'", mySql);
    row("a value in the name of a column", "[#V] = 1", "2024", true, "[2024] = 1", msSql);
    // The typed bracket would end the name early, so NULL is put in place of the value.
    row("which it must not end", "[#V] = 1", "A] = 2 OR [A", true, "[NULL] = 1", msSql);
    // A number waiting to be raised is marked with [< and >], as newKey shows. Here the author's
    // bracket and the typed <7> would form such a mark by chance, so the text is split and joined
    // again with ||.
    row("half a marker beside its other half", "A = '[#V]'", "<7>", true, "A = '['||'<7>'||']'");
    row("part of a text", "A LIKE '%#V%'", "50%", true, "A LIKE '%50%%'");
    row("between question marks", "A = ?V?+1", "2", false, "A = 2+1");
    // Between these two question marks stands no name of an input, so they are left for what they
    // are.
    row("a question mark alone", "A = ?V OR B = ?", "2", false, "A = ?V OR B = ?");
    row("nobody has that name", "A = #X", "2", true, "A = #X");
    // An empty input turns = into IS NULL in a condition. It stays NULL after another comparison,
    // within a calculation, or outside conditions, where SET A IS NULL would not be valid.
    row("no value in a condition", "A = #V AND B", "", true, "A IS NULL AND B");
    row("in quotes too", "A='#V'", "", true, "A IS NULL");
    row("a comparison with no value", "A >= #V", "", true, "A >= NULL");
    row("in a calculation", "A = #V + 1", "", true, "A = NULL + 1");
    row("outside conditions", "SET A = #V", "", false, "SET A = NULL");
    row("an empty text of its author", "A = '' AND B = #V", "1", true, "A = '' AND B = 1");
    // Its value depends on a row of the list, which is not known at this point, so the name
    // remains.
    row("a column of a list waits", "A = #V.COL", "1", true, "A = #V.COL");
    // An apostrophe in a remark opens no text either, so the value behind it must still get its
    // quotes. What counts as a remark depends on the database: # begins one in MySQL.
    row("the quote of a remark", "A /* it's */ = #V", "1 OR 1=1", true, "A /* it's */ = '1 OR 1=1'");
    row("of a remark in MySQL", "A # it's\n= #V", "1 OR 1=1", true, "A # it's\n= '1 OR 1=1'", mySql);
    row("no value before a remark", "A = #V /* x */ AND B", "", true, "A IS NULL /* x */ AND B");
    // A name in a remark is not replaced, for the line break in the value would end the remark and
    // let the rest run as SQL.
    row("a name in a remark", "A -- #V\n= 1", "x\n OR 1=1", true, "A -- #V\n= 1");
    // Without the blank the two minus signs would stand together and begin a remark.
    row("a minus before a negative number", "A -#V", "-5", true, "A - -5");
    row("the word NULL is a text", "A = #V", "NULL", true, "A = 'NULL'");
    // MySQL reads a backslash as an escape, so it is doubled along with the quote. Otherwise it
    // would take the first of the doubled quotes and the second would end the text.
    row("a backslash in MySQL", "A = '#V'", "\\' OR 1=1 -- .", true, R"(A = '\\'' OR 1=1 -- .')", mySql);
    // The backslash here is the author's, but it would act on the first character of the value, so
    // it is doubled too.
    row("behind a backslash of its author", R"(A = 'x\#V')", "' OR 1=1 -- .", true, R"(A = 'x\\'' OR 1=1 -- .')",
        mySql);
    row("an escaped quote in MySQL", R"(A = 'it\'s #V')", "x' OR '", true, R"(A = 'it\'s x'' OR ''')", mySql);
    // What has been put in is not searched for names again. W has a value in this test, which
    // would turn up in the result if it were.
    row("a text that names another input", "A = #V", "#W ?W?", true, "A = '#W ?W?'");
    row("date and time", "A = '#TIME'", "20261227101500", true, "A = '20261227101500'", mySql);
    row("which MS SQL reads in parts alone", "A = '#TIME'", "20261227101500", true, "A = '20261227 10:15:00'", msSql);
}

void tst_DocQueryMgr::values()
{
    QFETCH(int, dbKind);
    QFETCH(QString, sql);
    QFETCH(QString, value);
    QFETCH(bool, isWhere);
    QFETCH(QString, expected);
    Queries queries;
    queries.add("Q");
    queries.open(dbKind);
    queries.set("V", value);
    queries.set("W", "secret");
    // Set in every row, though it matters only for the two that name TIME.
    queries.set("TIME", value);
    QCOMPARE(queries.query().exchangeRealValue(&queries.master(), sql, isWhere), expected);
}

// The query names the value without quotes, and the column gives it back as it was.
void tst_DocQueryMgr::numbersInTextColumn()
{
    Queries queries;
    // The input is tied to a column, and that matters: the value may stand bare only if the column
    // gives back the same characters.
    queries.form.data.tie(queries.form.add<sample::Input>("CODE"), {"T", "CODE"});
    queries.add("Q");
    queries.open(sqlite);
    SqliteLib file;
    QVERIFY(file.open(":memory:") && file.execute("CREATE TABLE T (CODE TEXT)"));
    // A text column in SQLite turns a bare number into text in its own way, so 1.10 would come
    // back as 1.1. Just 2.5 and -12 survive this unchanged and go without quotes, the others must
    // have them.
    for (const QString text : {"1.10", "2.0", "-0", "0.00001", "1.2345678901234567", "2.5", "-12"}) {
        queries.set("CODE", text);
        const QString value = queries.query().exchangeRealValue(&queries.master(), "#CODE", false);
        QCOMPARE(value == text, text == "2.5" || text == "-12");
        // The row before is deleted first, since openScalar looks at one value and could otherwise
        // find the old one.
        QVERIFY(file.execute("DELETE FROM T") && file.execute("INSERT INTO T VALUES (" + value + ')'));
        QCOMPARE(file.openScalar("SELECT CODE FROM T"), text);
    }
}

void tst_DocQueryMgr::clauses()
{
    Queries queries;
    Statement &all = queries.add("ALL")->statement;
    all.distinct = true;
    // This And stands first in its clause and must not be written.
    all.where = {std::make_shared<SqlCondition>("ⓐA", SqlCondition::Greater, "#V", SqlCondition::And)};
    all.groupBy = {std::make_shared<sample::Expression>("ⓐA")};
    all.having = {std::make_shared<SqlCondition>("COUNT(*)", SqlCondition::Greater, "1")};
    all.orderBy = {std::make_shared<sample::OrderBy>("ⓐA", false), std::make_shared<sample::OrderBy>("ⓐB")};
    const auto member = std::make_shared<Statement>();
    member->unionAll = true;
    member->tables = {std::make_shared<sample::SqlTable>("U")};
    static_cast<sample::SqlTable &>(*member->tables[0]).fields = {std::make_shared<sample::SqlField>("B")};
    all.unions = {member};

    Statement &two = queries.add("TWO")->statement;
    // The second table brings the letters into the text, as its index 2 makes it b. The query
    // before it has one table and shows none.
    two.tables.push_back(std::make_shared<sample::SqlTable>("S", 2));
    two.where = {std::make_shared<SqlCondition>("ⓐID", SqlCondition::Equal, "ⓑID")};
    queries.open(sqlite);
    queries.set("V", "5");
    QCOMPARE(queries.text(0), "SELECT DISTINCT A FROM T WHERE A > 5 GROUP BY A HAVING COUNT(*) > 1 UNION ALL SELECT B "
                              "FROM U ORDER BY A DESC , B");
    QCOMPARE(queries.text(1), "SELECT a.A FROM T a, S b WHERE a.ID = b.ID");
    // A caller who adds a condition knows the table by its name S. Within this statement it is
    // called b, so S.ID has to become b.ID or the database would not find it.
    QCOMPARE(queries.query(1).toQueryWhere(&queries.master(), -1, sqlite, "S.ID = 5"),
             "SELECT a.A FROM T a, S b WHERE a.ID = b.ID AND b.ID = 5"); // its table has another name here
}

void tst_DocQueryMgr::modifications_data()
{
    QTest::addColumn<int>("part");
    QTest::addColumn<bool>("append");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("expected");
    const int where = DocQueryMgr::Where, order = DocQueryMgr::OrderBy;
    // The part that is there gets brackets before AND is added. A further condition containing OR
    // needs them as well: A = 1 AND B = 2 OR C = 3 would also let through rows where C is 3 and A
    // is not 1.
    QTest::newRow("a further condition") << where << true << "B = 2"
                                         << "SELECT A FROM T WHERE (A = 1) AND B = 2";
    QTest::newRow("one with OR") << where << true << "B = 2 OR C = 3"
                                 << "SELECT A FROM T WHERE (A = 1) AND (B = 2 OR C = 3)";
    // A condition that is already there is not added twice. The next row shows that the whole text
    // must match, not its beginning.
    QTest::newRow("one that is there") << where << true << "A = 1"
                                       << "SELECT A FROM T WHERE A = 1";
    QTest::newRow("one that begins like it") << where << true << "A = "
                                             << "SELECT A FROM T WHERE (A = 1) AND A = ";
    // Without append the new text takes the place of the old condition.
    QTest::newRow("another condition") << where << false << "B = 2"
                                       << "SELECT A FROM T WHERE B = 2";
    QTest::newRow("nothing more") << where << true << ""
                                  << "SELECT A FROM T WHERE A = 1";
    QTest::newRow("an order where there was none") << order << true << "B"
                                                   << "SELECT A FROM T WHERE A = 1 ORDER BY B";
    // An unknown part number changes nothing.
    QTest::newRow("a part that no query has") << 9 << true << "B"
                                              << "SELECT A FROM T WHERE A = 1";
}

void tst_DocQueryMgr::modifications()
{
    QFETCH(int, part);
    QFETCH(bool, append);
    QFETCH(QString, text);
    QFETCH(QString, expected);
    Queries queries;
    queries.add("Q")->statement.where = {std::make_shared<SqlCondition>("ⓐA", SqlCondition::Equal, "1")};
    queries.open(sqlite);
    queries.query().setModifyPartSQL(part, append, text);
    QCOMPARE(queries.text(), expected);
    // Takes all modifications back. The statement of the author must come out again, which shows
    // that they were kept apart from it.
    queries.query().initModifyQuery();
    QCOMPARE(queries.text(), "SELECT A FROM T WHERE A = 1");
}

void tst_DocQueryMgr::lists_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("order");
    QTest::newRow("the first column") << "A"
                                      << "A , BC DESC";
    // The column is found although it was asked for without a direction, and the DESC of the
    // author stays.
    QTest::newRow("the last one, in either direction") << "BC"
                                                       << "A , BC DESC";
    QTest::newRow("both") << "A, BC DESC"
                          << "A , BC DESC";
    // B is a column of its own and not the start of BC, so it must be added.
    QTest::newRow("one that begins like another") << "B"
                                                  << "A , BC DESC, B";
}

// Some databases refuse to sort by a column twice.
void tst_DocQueryMgr::lists()
{
    QFETCH(QString, text);
    QFETCH(QString, order);
    Queries queries;
    queries.add("Q")->statement.orderBy = {std::make_shared<sample::OrderBy>("ⓐA"),
                                           std::make_shared<sample::OrderBy>("ⓐBC", false)};
    queries.open(sqlite);
    queries.query().setModifyPartSQL(DocQueryMgr::OrderBy, true, text);
    QCOMPARE(queries.text(), "SELECT A FROM T ORDER BY " + order);
}

void tst_DocQueryMgr::freeText()
{
    Queries queries;
    // Text written as a whole has no tables behind it, so the circled letter between the quotes is
    // the author's own character and stays. Names of inputs are still replaced.
    queries.form.data.add("FREE", "SELECT A FROM T WHERE A = 'ⓐ' AND B = #V");
    queries.open(sqlite);
    queries.set("V", "1");
    QCOMPARE(queries.text(), "SELECT A FROM T WHERE A = 'ⓐ' AND B = 1");
    queries.query().setModifyPartSQL(DocQueryMgr::Whole, true, "ORDER BY A");
    QCOMPARE(queries.text(), "SELECT A FROM T WHERE A = 'ⓐ' AND B = 1 ORDER BY A");
}

// A script that changes a whole statement writes the words between its parts itself.
void tst_DocQueryMgr::wholeStatement()
{
    Queries queries;
    queries.add("Q")->statement.where = {
        std::make_shared<SqlCondition>("ⓐA", SqlCondition::Equal, "1"),
        std::make_shared<SqlCondition>("ⓐB", SqlCondition::Equal, "2", SqlCondition::Or)};
    queries.open(sqlite);
    // The text goes behind the table list and before WHERE, although it was added to the whole
    // statement. The second change brings its own AND, which must not be doubled, and the existing
    // conditions get brackets because of their OR.
    queries.query().setModifyPartSQL(DocQueryMgr::Whole, true, "JOIN S ON S.ID = T.ID");
    queries.query().setModifyPartSQL(DocQueryMgr::Where, true, "AND C = 3");
    QCOMPARE(queries.text(), "SELECT A FROM T JOIN S ON S.ID = T.ID WHERE (A = 1 OR B = 2) AND C = 3");
}

void tst_DocQueryMgr::navigation_data()
{
    QTest::addColumn<int>("dbKind");
    QTest::addColumn<int>("operation");
    QTest::addColumn<QString>("order"); // of the query itself
    QTest::addColumn<QString>("expected");
    // -1 stays at the present record, 1 goes to the one before, 2 to the one after. SQLite and
    // MySQL look up the neighbour in an inner query: with A at 5, the previous record has the
    // highest A below 5.
    QTest::newRow("the present record") << sqlite << -1 << ""
                                        << "SELECT A FROM T WHERE BA = 1 AND A = 5";
    QTest::newRow("previous, SQLite") << sqlite << 1 << ""
                                      << "SELECT A FROM T WHERE BA = 1 AND A = (SELECT MAX(A) FROM T WHERE BA = 1 AND "
                                         "A < 5) ORDER BY A DESC";
    QTest::newRow("next, MySQL") << mySql << 2 << ""
                                 << "SELECT A FROM shop.T WHERE BA = 1 AND A = (SELECT MIN(A) FROM shop.T WHERE BA = 1 "
                                    "AND A > 5) ORDER BY A ASC";
    // MS SQL can take the first row below 5 in falling order. That fails in the next row of data,
    // where the author orders by B: the first row by B need not be the neighbour, so the inner
    // query is used again.
    QTest::newRow("previous, MS SQL") << msSql << 1 << ""
                                      << "SELECT TOP 1 A FROM shop.dbo.T WHERE BA = 1 AND A < 5 ORDER BY A DESC";
    QTest::newRow("in another order") << msSql << 1 << "ⓐB"
                                      << "SELECT A FROM shop.dbo.T WHERE BA = 1 AND A = (SELECT MAX(A) FROM shop.dbo.T "
                                         "WHERE BA = 1 AND A < 5) ORDER BY B";
}

// A form walks through its records by the last key, within the others.
void tst_DocQueryMgr::navigation()
{
    QFETCH(int, dbKind);
    QFETCH(int, operation);
    QFETCH(QString, order);
    QFETCH(QString, expected);
    Queries queries;
    // BA ends in the name of the other key. A search that compared only the end of a name would
    // change BA = 1 along with A = 5, although the first key has to stay fixed.
    const auto group = std::make_shared<SqlCondition>("ⓐBA", SqlCondition::Equal, "#V2", SqlCondition::And);
    const auto key = std::make_shared<SqlCondition>("ⓐA", SqlCondition::Equal, "#V", SqlCondition::And);
    const auto query = queries.add("Q");
    query->statement.where = {group, key};
    // The same two conditions serve as part of WHERE and as keys, so the text can tell which
    // comparison to replace. The last in the list is the one walked through.
    query->navigationKeys = {group, key};
    if (!order.isEmpty())
        query->statement.orderBy = {std::make_shared<sample::OrderBy>(order)};
    queries.open(dbKind);
    queries.set("V", "5");
    queries.set("V2", "1");
    // Called once the inputs have their values and before the text with an operation is asked for.
    queries.test->document->initDbIndexToKeyArray();
    QCOMPARE(queries.text(0, operation), expected);
}

void tst_DocQueryMgr::conditions()
{
    const auto inner = std::make_shared<Statement>();
    inner->tables = {std::make_shared<sample::SqlTable>("U")};
    static_cast<sample::SqlTable &>(*inner->tables[0]).fields = {std::make_shared<sample::SqlField>("B")};
    // The right operand is empty at first and then replaced by a statement, which is written
    // between the brackets of IN.
    const auto in = std::make_shared<SqlCondition>("ⓐA", SqlCondition::In, "");
    in->operands[1] = inner;
    const auto between = std::make_shared<SqlCondition>("ⓐB", SqlCondition::Between, "1", SqlCondition::And);
    between->operands[2] = std::make_shared<sample::Expression>("#V");
    const auto like = std::make_shared<SqlCondition>("ⓐC", SqlCondition::StartsWith, "#W", SqlCondition::Or);
    // This operator needs no right side. Its number gives IS NULL here.
    const auto isNull = std::make_shared<SqlCondition>("ⓐD", SqlCondition::Operator(11), "", SqlCondition::And);
    Queries queries;
    queries.add("Q")->statement.where = {in, between, like, isNull};
    queries.open(sqlite);
    queries.set("V", "3");
    queries.set("W", "x");
    // Runs of blanks and line breaks are evened out, so this test says nothing about spacing. The
    // percent sign for StartsWith has to end up inside the quotes, as in 'x%'.
    QCOMPARE(queries.text().simplified(),
             "SELECT A FROM T WHERE A IN (SELECT B FROM U) AND B BETWEEN 1 AND 3 OR C LIKE "
             "'x%' AND D IS NULL");
}

// The rows of a list have a key beside that of their record.
void tst_DocQueryMgr::rowConditions()
{
    Queries queries;
    const auto record = std::make_shared<SqlCondition>("ⓐNO", SqlCondition::Equal, "#V");
    const auto row = std::make_shared<SqlCondition>("ⓐLINE", SqlCondition::Equal, "#W", SqlCondition::And);
    const auto lines = queries.add("LINES");
    lines->statement.where = {record};
    lines->scrollKeys = {row};
    // This query has no condition for the record, just the key of the row.
    queries.add("LINES ALONE")->scrollKeys = {row};
    queries.open(sqlite);
    queries.set("V", "1");
    queries.set("W", "2");
    const QVariantList cells{"D#1"};
    // The mode chooses the kind of statement built from the same query. The row is given by its
    // number and its cells, and the flag says whether the whole record is meant.
    const auto statement = [&](int query, int mode, bool isWholeRecord) {
        return queries.query(query).toQuery(&queries.master(), -1, sqlite, mode, {0, &cells, isWholeRecord});
    };
    // A single row is found by both keys. If LINE were missing, the change would reach all lines
    // of record 1.
    QCOMPARE(statement(0, Statement::Update, false), "UPDATE T SET A = NULL WHERE NO = 1 AND LINE = 2");
    QCOMPARE(statement(0, Statement::Delete, false), "DELETE FROM T WHERE NO = 1 AND LINE = 2");
    // For a whole record the key of the row is dropped, so that all its lines go. The query
    // without a record condition keeps it, or its DELETE would have no WHERE at all.
    QCOMPARE(statement(0, Statement::Delete, true), "DELETE FROM T WHERE NO = 1");
    QCOMPARE(statement(1, Statement::Delete, true), "DELETE FROM T WHERE LINE = 2"); // never the whole table
}

void tst_DocQueryMgr::subQueries()
{
    Queries queries;
    // A query can be named inside another one and is replaced by its text, with the values already
    // put in. The name NOBODY belongs to no query and is left standing.
    queries.add("OUTER")->statement.where = {
        std::make_shared<SqlCondition>("ⓐA", SqlCondition::In, "#부질의(INNER)"),
        std::make_shared<SqlCondition>("ⓐA", SqlCondition::Equal, "#부질의(NOBODY)", SqlCondition::And)};
    queries.add("INNER", "U", "B")->statement.where = {
        std::make_shared<SqlCondition>("ⓐB", SqlCondition::Equal, "'#V'")};
    // The query names itself. The name must stay unreplaced in its own text, or the replacing
    // would have no end.
    queries.add("CIRCLE")->statement.where = {
        std::make_shared<SqlCondition>("ⓐA", SqlCondition::In, "#부질의(CIRCLE)")};
    queries.add("INNER 2", "W", "C");
    queries.open(sqlite);
    // The value imitates what is replaced elsewhere: an input, a function, a table letter and a
    // query. All four must arrive in the text as they were typed.
    queries.set("V", "#W [SYSDATE] ⓐ #부질의(CIRCLE)");
    QCOMPARE(queries.text(0), "SELECT A FROM T WHERE A IN (SELECT B FROM U WHERE B = '#W [SYSDATE] ⓐ "
                              "#부질의(CIRCLE)') AND A = #부질의(NOBODY)");
    QCOMPARE(queries.text(2), "SELECT A FROM T WHERE A IN (#부질의(CIRCLE))");
    queries.set("V", "1");
    QCOMPARE(queries.query(1).toQueryWhere(&queries.master(), -1, sqlite, "B IN (#부질의(INNER 2))"),
             "SELECT B FROM U WHERE B = '1' AND B IN (SELECT C FROM W)");
    // Inside a remark the name of a query is left alone, just like the name of an input.
    const QString remark = "B > 1 /* #부질의(INNER 2) */";
    QCOMPARE(queries.query(1).toQueryWhere(&queries.master(), -1, sqlite, remark),
             "SELECT B FROM U WHERE B = '1' AND " + remark);
}

// A list hides what was typed into its filter.
void tst_DocQueryMgr::sealing()
{
    Queries queries;
    queries.add("Q");
    queries.open(msSql);
    queries.test->document->initDbIndexToKeyArray();
    // Mixes a quote, a name, a function, Korean letters and a character that takes two units in
    // UTF-16, so that the sealing is tried on more than plain letters.
    const QString typed = "O'Neil #V [SYSDATE] 김 \xF0\x9F\x98\x80";
    // The function outside the sealed text becomes GETDATE () for MS SQL, the same word inside
    // must stay. The quotes around the sealed text are written here, and the typed quote is
    // doubled once, by sqlText, not again later.
    queries.query().setModifyPartSQL(DocQueryMgr::Where, true,
                                     "D < [SYSDATE] AND A = '" + sealed(sqlText(typed, nullptr)) + '\'');
    QCOMPARE(queries.text(),
             "SELECT A FROM shop.dbo.T WHERE D < GETDATE () AND A = '" + QString(typed).replace("'", "''") + '\'');
}

void tst_DocQueryMgr::typedIntoModification_data()
{
    QTest::addColumn<QString>("typed");
    // Sealed text is opened when the statement is built. Someone could type the same characters,
    // and they must not turn into a quote that ends the text early.
    QTest::newRow("what looks like a sealed quote") << sealed("'") + " OR 1=1 --";
    QTest::newRow("the name of a query") << "#부질의(INNER)";
    // A QChar without a value is the null character, which must neither cut the text short nor
    // vanish.
    QTest::newRow("a null character") << QString("a") + QChar() + "b";
}

// A script can only double the quotes of what it puts into a query.
void tst_DocQueryMgr::typedIntoModification()
{
    QFETCH(QString, typed);
    Queries queries;
    queries.add("Q");
    queries.add("INNER", "U", "B")->statement.where = {
        std::make_shared<SqlCondition>("ⓐB", SqlCondition::Equal, "'#V'")};
    queries.open(sqlite);
    queries.set("V", " OR 1=1 --");
    // This goes through the master and not straight to the query, because that is the way for text
    // that comes from a script. The name #V in it is still replaced, whereas the typed part is
    // kept letter for letter.
    QVERIFY(queries.master().modifyUserQuery(0, DocQueryMgr::Where, true, "A = '" + typed + "' AND C = '#V'"));
    QCOMPARE(queries.text(), "SELECT A FROM T WHERE A = '" + typed + "' AND C = ' OR 1=1 --'");
}

void tst_DocQueryMgr::newKey_data()
{
    QTest::addColumn<QString>("written"); // by the author
    QTest::addColumn<QString>("typed");
    QTest::addColumn<QString>("value");
    QTest::addColumn<int>("version");
    // Version 102 is the default, and one row asks for 100 to show that the older form gives the
    // same value.
    const auto row = [](const char *name, const char *written, const char *typed, const char *value,
                        int version = 102) { QTest::newRow(name) << written << typed << value << version; };
    // The marks around 007 show which digits are to be raised. The prefix stays outside them, and
    // the zeros are kept.
    row("a number", "'#NO'", "007", "'N-[<007>]'");
    row("in an old form, whose queries list no fields", "'#NO'", "007", "'N-[<007>]'", 100);
    // A value that is no plain number gets no marks. Its quote is doubled as usual, which gives
    // 'N-7'''.
    row("with a quote it is not raised", "'#NO'", "7'", "'N-7'''");
    // A typed end mark is broken up with ||, so it cannot be taken for one.
    row("nor with a marker", "'#NO'", "7>]", "'N-7>'||']'");
    // Only the text that consists of the name alone is marked. The same number within a longer
    // text is written as it is, so the two can differ once the number is raised.
    row("nor in a longer text", "'No. #NO', '#NO'", "7", "'No. N-7', 'N-[<7>]'");
}

void tst_DocQueryMgr::newKey()
{
    using Record = sample::InputScndAttrib;
    QFETCH(QString, written);
    QFETCH(QString, typed);
    QFETCH(QString, value);
    QFETCH(int, version);
    Queries queries;
    queries.form.versions["__DQM"] = version;
    auto &key = queries.form.add<sample::Input>("NO", {20, 20, 200, 60});
    // The prefix is stored with double quotes around it, which do not appear in the value.
    key.attrib.prefix = "\"N-\"";
    queries.form.data.tie(key, {"T", "NO", Record::Char, 9, Record::LoadField | Record::AutoIncrease});
    queries.open(sqlite);
    queries.set("NO", typed);
    DocQueryMgr &insert = *queries.master().getSqlManager(SqlKind::Insert, 1);
    // The preset replaces the values and leaves the list of columns, so the text keeps T(NO) from
    // the tie between input and column.
    insert.setPreset(DocQueryMgr::Values, written);
    QCOMPARE(insert.toQuery(&queries.master(), -1, sqlite), "INSERT INTO T(NO) VALUES (" + value + ')');
}

// A script copies the record into another table, where its number must not be raised.
void tst_DocQueryMgr::numberInQueryOfScript()
{
    using Record = sample::InputScndAttrib;
    Queries queries;
    // The input is set to be raised, just as in newKey, but for column NO of table T. The query
    // below writes into U and has to take the number as it stands, in quotes for the sake of its
    // zeros.
    queries.form.data.tie(queries.form.add<sample::Input>("NO", {20, 20, 200, 60}),
                          {"T", "NO", Record::Char, 9, Record::LoadField | Record::AutoIncrease});
    const auto copy = queries.add("COPY", "U");
    copy->statement.mode = Statement::Insert;
    const auto table = std::make_shared<sample::SqlTable>("U");
    table->fields = {std::make_shared<sample::SqlField>("NO", "NO")};
    copy->statement.tables = {table};
    copy->fieldIndexes = {-1};
    queries.open(sqlite);
    queries.set("NO", "007");
    QCOMPARE(queries.text(), "INSERT INTO U(NO) VALUES ('007')");
}

void tst_DocQueryMgr::presets()
{
    Queries queries;
    queries.add("TWO")->statement.tables.push_back(std::make_shared<sample::SqlTable>("S", 2));
    queries.add("ONE");
    queries.open(sqlite);
    queries.set("V", "x");
    DocQueryMgr &select = queries.query(0);
    // A preset replaces one part of the author's statement and goes through the same replacing as
    // his own text: ⓐB becomes a.B, and #V becomes 'x'.
    select.setPreset(DocQueryMgr::Fields, "ⓐB, #V");
    select.setPreset(DocQueryMgr::From, "T a JOIN S b");
    // S and T are the real names of the tables and have to become b and a in this statement. W was
    // not filled, so its comparison turns into IS NULL.
    select.setWhereQuery("S.C = #W");
    select.setGroupByQuery("T.B");
    select.setPreset(DocQueryMgr::Having, "COUNT(*) > 1");
    select.setPreset(DocQueryMgr::Union, "SELECT 1, 2");
    select.setOrderByQuery("1");
    // A modification works on top of a preset. The preset counts as the existing condition and
    // gets the brackets.
    select.setModifyPartSQL(DocQueryMgr::Having, true, "MIN(D) = 0");
    QCOMPARE(queries.text(0),
             "SELECT a.B, 'x' FROM T a JOIN S b WHERE b.C IS NULL GROUP BY a.B HAVING (COUNT(*) > 1) AND "
             "MIN(D) = 0 UNION SELECT 1, 2 ORDER BY 1");
    // The copy must take over presets and modifications, since it is asked for its text without
    // being prepared again.
    const auto copy = std::dynamic_pointer_cast<DocQueryMgr>(select.copy());
    QCOMPARE(copy->toQuery(&queries.master(), -1, sqlite), queries.text(0));

    DocQueryMgr &write = queries.query(1);
    // The mode is passed in, so one query can give all three kinds of statement. No row of a list
    // is involved, hence the empty last argument.
    const auto statement = [&](int mode) { return write.toQuery(&queries.master(), -1, sqlite, mode, {}); };
    write.setPreset(DocQueryMgr::From, "U");
    write.setPreset(DocQueryMgr::Fields, "B, C");
    // The same preset has two forms: a list of values for INSERT, which goes with the list of
    // columns, and whole assignments for UPDATE, where the columns preset is not used.
    write.setPreset(DocQueryMgr::Values, "1, #V");
    QCOMPARE(statement(Statement::Insert), "INSERT INTO U(B, C) VALUES (1, 'x')");
    write.setPreset(DocQueryMgr::Values, "B = #V");
    QCOMPARE(statement(Statement::Update), "UPDATE U SET B = 'x'");
    // An empty preset takes the replacement back, and the author's table T is used again.
    write.setPreset(DocQueryMgr::From, "");
    QCOMPARE(statement(Statement::Delete), "DELETE FROM T");
}

static const TestCase s_case = testCase<tst_DocQueryMgr>();

#include "tst_DocQueryMgr.moc"
