/*
 * Runs SQL through SqliteLib against a database in memory, one in a temporary file, and none. Each
 * test makes its own SqliteLib, so no state passes between them. Together they fix how NULL, empty
 * text and a missing row differ, and what callers get when a call fails.
 */
#include "support/TestCase.h"

#include "foundation/io/SqliteLib.h"

#include <QTemporaryDir>
#include <QTest>

class tst_SqliteLib : public QObject
{
    Q_OBJECT

private slots:
    void cells();
    void statementWithValues();
    void withoutDatabase();
};

void tst_SqliteLib::cells()
{
    SqliteLib db;
    QVERIFY(db.open(":memory:"));
    QCOMPARE(db.openScalar("SELECT 42"), QString("42"));
    QCOMPARE(db.openScalar("SELECT NULL"), QString(""));
    const auto row = db.openRow("SELECT 1.5, NULL, '가', x'00'");
    QVERIFY(row);
    QCOMPARE(*row, QStringList({"1.5", QString(), "가", ""}));
    // QCOMPARE takes null and empty strings as equal, so SQL NULL (null) and the blob of one zero
    // byte (empty, not null) need this separate check.
    QVERIFY((*row)[1].isNull() && !(*row)[3].isNull());
    QVERIFY(!db.openRow("SELECT 1 WHERE 0"));

    const auto table = db.openDataTable("SELECT 1, 2, 3 UNION ALL SELECT 4, 5, 6");
    QCOMPARE(table->columnCount(), 3);
    QCOMPARE(table->getColumn(2), QStringList({"3", "6"}));
    QVERIFY(table->columnNameList().isEmpty());
}

void tst_SqliteLib::statementWithValues()
{
    QTemporaryDir folder;
    SqliteLib db;
    QVERIFY(db.open(folder.filePath("new.db")));
    QVERIFY(db.execute("CREATE TABLE T (a, b UNIQUE)"));
    QVERIFY(db.execute("INSERT INTO T VALUES (?, ?)", {"it's", 7}));
    // The second 7 breaks the UNIQUE rule of b, and the failure must come back as false.
    QVERIFY(!db.execute("INSERT INTO T VALUES (?, ?)", {"again", 7}));
    QVERIFY(!db.execute("no SQL"));
    db.close();
    // Opening the file again shows that the row was stored on disk, not just held by the
    // connection.
    QVERIFY(db.open(folder.filePath("new.db")));
    QCOMPARE(db.openScalar("SELECT a FROM T WHERE b = ?", {7}), QString("it's"));
}

void tst_SqliteLib::withoutDatabase()
{
    QTemporaryDir folder;
    SqliteLib db;
    // A folder is no database file, so open fails and the calls below run without a database.
    QVERIFY(!db.open(folder.path()));
    QVERIFY(!db.execute("SELECT 1"));
    QCOMPARE(db.openScalar("SELECT 1"), QString(""));
    QCOMPARE(db.openRow("SELECT 1"), QStringList());
    QCOMPARE(db.openDataTable("SELECT 1")->getRowCount(), 0);
}

static const TestCase s_case = testCase<tst_SqliteLib>();
#include "tst_SqliteLib.moc"
