/*
 * Checks the SQL a board makes for one page and for the number of rows, and the arithmetic of its
 * page numbers. The statement tests hand in a query and compare text, with DataSourceInfo there to
 * tell the kind of database. groupMoves() plays a string of moves on a Paging and compares the
 * page and the group of numbers it ends on.
 */
#include "engine/data/database/DataSourceInfo.h"
#include "support/TestCase.h"
#include "widgets/board/BoardQuery.h"
#include "widgets/board/Paging.h"

#include <QTest>

namespace {

DataSourceInfo sourceOf(int kind)
{
    return DataSourceInfo("", "", "db", "DB", "", kind, 0);
}

} // namespace

class tst_BoardQuery : public QObject
{
    Q_OBJECT
private slots:
    void pageStatement_data();
    void pageStatement();
    void countStatement();
    void groupMoves_data();
    void groupMoves();
};

void tst_BoardQuery::pageStatement_data()
{
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QString>("thread");
    QTest::addColumn<int>("rows");
    QTest::addColumn<QString>("added");
    // The test asks for page 3, and pages count from 1: with 10 rows the offset is (3 - 1) * 10 =
    // 20, with 5 rows it is 10.
    QTest::newRow("newest first") << "SELECT * FROM b"
                                  << "" << 10 << " ORDER BY b.no DESC LIMIT 20, 10";
    QTest::newRow("threads") << "SELECT * FROM b"
                             << "b.t" << 10 << " ORDER BY b.t DESC, b.d ASC LIMIT 20, 10";
    QTest::newRow("its own order stays") << "SELECT * FROM b order by x"
                                         << "b.t" << 10 << " LIMIT 20, 10";
    // A query with its own limit gets nothing added, not even an order.
    QTest::newRow("its own limit stays") << "SELECT * FROM b LIMIT 3"
                                         << "" << 10 << "";
    QTest::newRow("words in texts, names and sub-selects do not count")
        << "SELECT A_LIMIT, ' ORDER BY ' FROM (SELECT 1 ORDER BY 1 LIMIT 9) b"
        << "" << 5 << " ORDER BY b.no DESC LIMIT 10, 5";
    // Without the line break in front, the added order and limit would belong to the remark.
    QTest::newRow("a remark does not take it along") << "SELECT * FROM b -- all"
                                                     << "" << 10 << "\n ORDER BY b.no DESC LIMIT 20, 10";
    QTest::newRow("no page size: one page") << "SELECT * FROM b"
                                            << "" << 0 << " ORDER BY b.no DESC";
}

void tst_BoardQuery::pageStatement()
{
    QFETCH(QString, sql);
    QFETCH(QString, thread);
    QFETCH(int, rows);
    QFETCH(QString, added);
    const BoardQuery::Order order{"b.no", thread, "b.d"};
    QCOMPARE(BoardQuery::getRecordPageSQL(sql, order, rows, 3, sourceOf(DataSourceInfo::MySql)), sql + added);
    QCOMPARE(BoardQuery::getRecordPageSQL(sql, order, rows, 3, sourceOf(DataSourceInfo::MsSql)), "");
}

void tst_BoardQuery::countStatement()
{
    const auto count = [](const QString &sql) {
        return BoardQuery::getRecordCountSQL(sql, sourceOf(DataSourceInfo::MySql));
    };
    const QString frame = "SELECT SUM(RCount) FROM (SELECT COUNT(*) AS RCount FROM (%1) tCount) tSum";
    // Tabs and line breaks become blanks outside of quoted texts, and the order at the end goes,
    // as it has no bearing on a count.
    QCOMPARE(count("SELECT 'a\tb'\nFROM\tt\nORDER BY 1"), frame.arg("SELECT 'a\tb' FROM t"));
    // The quote in the remark must not open a text, or FROM would be lost in it. One of the two
    // blanks stood before the remark, the other was the line break.
    QCOMPARE(count("SELECT 1 -- it's\nFROM t; -- all"), frame.arg("SELECT 1  FROM t"));
    QCOMPARE(count("SELECT * FROM (SELECT 1 ORDER BY 1) t"), frame.arg("SELECT * FROM (SELECT 1 ORDER BY 1) t"));

    // MySQL refuses a table with two columns of one name.
    QCOMPARE(count("SELECT A.NO, b.no FROM a, b"), frame.arg("SELECT 1 FROM a, b"));
    // T is kept since GROUP BY uses it; the two NO, which would clash inside the sub-select, give
    // way to a single 1.
    QCOMPARE(count("SELECT A.NO, B.NO, A.TOWN AS T FROM a, b GROUP BY T"),
             frame.arg("SELECT 1, A.TOWN AS T FROM a, b GROUP BY T"));
    // These stay whole: the first has no names that clash, and under DISTINCT or UNION the columns
    // decide how many rows there are.
    for (const char *sql : {"SELECT A.NO, B.NO AS N FROM a, b", "SELECT DISTINCT A.NO, B.NO FROM a, b",
                            "SELECT A.NO, B.NO FROM a, b UNION SELECT 1, 2"})
        QCOMPARE(count(sql), frame.arg(sql));
}

void tst_BoardQuery::groupMoves_data()
{
    QTest::addColumn<int>("rows");
    QTest::addColumn<int>("unit");
    QTest::addColumn<QString>("moves"); // from page 5
    QTest::addColumn<QString>("shown"); // the current page; the first number and how many there are
    QTest::newRow("next group") << 225 << 10 << "n"
                                << "15 11+10";
    // 225 rows make 23 pages. From 5 the moves lead to 15, then to 25, which is cut to 23; its
    // group holds 21 to 23.
    QTest::newRow("it stops at the last page") << 225 << 10 << "nnn"
                                               << "23 21+3";
    QTest::newRow("previous group") << 225 << 10 << "np"
                                    << "5 1+10";
    QTest::newRow("in the first group: page 1") << 225 << 10 << "p"
                                                << "1 1+10";
    QTest::newRow("last is the first page of its group") << 225 << 10 << "l"
                                                         << "21 21+3";
    QTest::newRow("a full last group") << 200 << 10 << "l"
                                       << "11 11+10";
    QTest::newRow("no rows are one page") << 0 << 10 << "n"
                                          << "1 1+1";
    QTest::newRow("no unit, no numbers") << 225 << 0 << "nl"
                                         << "1 1+0";
    // 5 + INT_MAX does not fit an int. One group holds all 23 pages, so there is no next one and
    // page 5 stays.
    QTest::newRow("a huge unit") << 225 << INT_MAX << "n"
                                 << "5 1+23";
}

void tst_BoardQuery::groupMoves()
{
    QFETCH(int, rows);
    QFETCH(int, unit);
    QFETCH(QString, moves);
    Paging paging(unit);
    paging.setRowCount(rows, 10);
    paging.goToPage(5);
    for (QChar move : moves) {
        if (move == u'n')
            std::ignore = paging.goNextGroup();
        else if (move == u'p')
            paging.goPrevGroup();
        else
            paging.goLastGroup();
    }
    QTEST(QString::asprintf("%d %d+%d", paging.currentPage(), paging.startPage(), paging.getVisiblePageCount()),
          "shown");
}

static const TestCase s_case = testCase<tst_BoardQuery>();
#include "tst_BoardQuery.moc"
