/*
 * Runs LocalDbService against a real SQLite file and compares what comes back with what the file
 * then holds. Qt Test calls init before each test and each data row, so every run starts with the
 * same two rows in a new folder. The data source is the state the tests share: it names the file,
 * and each call to the service takes it along. Failures come back as values, a null result or
 * "-1", and the tests tell these apart from empty results. Two tests go below the SQL, with two
 * threads writing at once and with a look at how the journal is deleted.
 */
#include "support/TestCase.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/LocalDbService.h"
#include "foundation/io/SqliteLib.h"

#include <QTemporaryDir>
#include <QTest>

#include <sqlite3.h>

#include <thread>

// SQL on a file of the device.
class tst_LocalDbService : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void tables();
    void singleValues();
    void blobs();
    void newKey_data();
    void newKey();
    void failures_data();
    void failures();
    void severalStatements_data();
    void severalStatements();
    void twoWritersLoseNothing();
    void outlivesAPowerCut();

private:
    std::unique_ptr<QTemporaryDir> m_pFolder;
    // The path is empty until init fills it in. A test may point it elsewhere, as
    // severalStatements does, since init sets it again before the next run.
    DataSourceInfo m_source{"", "", "shop.db", "K", "", DataSourceInfo::Sqlite, 0};
};

void tst_LocalDbService::init()
{
    m_pFolder = std::make_unique<QTemporaryDir>();
    // The file name is not ASCII, so a path that goes through a wrong encoding on its way to
    // SQLite fails every test here.
    m_source.setDbFullPath(m_pFolder->filePath("가게.db"));
    SqliteLib file;
    QVERIFY(file.open(m_source.getDbFullPath()));
    QVERIFY(file.execute("CREATE TABLE T (ID TEXT PRIMARY KEY, Name TEXT, N, P BLOB)"));
    // N has no declared type, so SQLite keeps 1.5 as a real and 7 as an integer. The blob starts
    // with a zero byte, which would end a C string.
    QVERIFY(file.execute("INSERT INTO T VALUES ('1', '김', 1.5, NULL), ('2', NULL, 7, x'00FF')"));
}

void tst_LocalDbService::tables()
{
    LocalDbService service;
    // N is asked for twice, because columns with the same name must both stay, each with its own
    // value.
    const auto table = service.openDataTable("SELECT ID, Name, N, N, P FROM T ORDER BY ID", m_source);
    QCOMPARE(table->columnNameList(), QStringList({"id", "name", "n", "n", "p"}));
    QCOMPARE(table->columnTypeList(), QStringList({"char", "char", "double", "double", "char"}));
    // NULLIF makes N null in row 1 and leaves 7 in row 2, so the column is "double" by its second
    // row. A column with nothing but nulls is "char".
    QCOMPARE(service.openDataTable("SELECT NULLIF(N, 1.5), NULL FROM T ORDER BY ID", m_source)->columnTypeList(),
             QStringList({"double", "char"})); // the first value counts
    QCOMPARE(table->columnCount(), 5);
    QCOMPARE(table->getRow(0)->toStringList(), QStringList({"1", "김", "1.5", "1.5", ""}));
    QCOMPARE(table->getRow(1)->toStringList(), QStringList({"2", "", "7", "7", ""}));
    QVERIFY(!table->getAtRowIndex(1, 1).isNull()); // a missing value is an empty text

    // A cursor on a local file delivers everything at once: there is no next block, and a block
    // size of 1 still gives both rows. Column types are left out here, unlike with openDataTable.
    QVERIFY(service.openCursor("SELECT N FROM T", m_source)->columnTypeList().isEmpty());
    QVERIFY(!service.nextCursor("SELECT N FROM T", m_source));
    QVERIFY(!service.dbBlockSearch("SELECT N FROM T", m_source, "NextCursor", 1));
    QCOMPARE(service.dbBlockSearch("SELECT N FROM T", m_source, "OpenCursor", 1)->getRowCount(), 2);
    // Without a row there are no columns either, though the SQL names one.
    QCOMPARE(service.openDataTable("SELECT ID FROM T WHERE 0", m_source)->columnCount(), 0);
}

void tst_LocalDbService::singleValues()
{
    LocalDbService service;
    // The rows are 4, 5 and null, and the answer is 5: a later row replaces the value, but a null
    // does not.
    QCOMPARE(service.openScalar("SELECT 4 UNION ALL SELECT 5 UNION ALL SELECT NULL", m_source), "5"); // the last one
    QCOMPARE(service.openScalar("SELECT 5 WHERE 0", m_source), "");
    QCOMPARE(service.openRow("SELECT ID, Name FROM T ORDER BY ID DESC", m_source), QStringList({"2", ""}));
    QCOMPARE(service.openRow("SELECT ID FROM T WHERE 0", m_source), QStringList()); // and not a failure
}

void tst_LocalDbService::blobs()
{
    LocalDbService service;
    // The length is given because of the zero byte: without it the array would end after "a". The
    // quote would end an SQL literal, and FF is not valid UTF-8, so the bytes survive only if they
    // are never treated as text.
    const QByteArray bytes("a\0'\xFF", 4);
    QVERIFY(service.executeBlob(bytes, "InputImageAtom", "PHOTO", 0, "T", "P", "ID = '1'", m_source));
    QCOMPARE(service.openBlob("SELECT P FROM T WHERE ID = '1'", m_source), bytes);
    QVERIFY(service.executeBlob("", "InputImageAtom", "PHOTO", 0, "T", "P", "ID = '1'", m_source));
    // An empty blob that was saved is empty but not null. Null is kept for a missing value and for
    // a missing row, as the next two checks show.
    QVERIFY(!service.openBlob("SELECT P FROM T WHERE ID = '1'", m_source).isNull());
    QVERIFY(service.openBlob("SELECT Name FROM T WHERE ID = '2'", m_source).isNull());
    QVERIFY(service.openBlob("SELECT P FROM T WHERE ID = '9'", m_source).isNull());
}

void tst_LocalDbService::newKey_data()
{
    QTest::addColumn<QString>("values");
    QTest::addColumn<bool>("isNamed"); // the save tells the key
    QTest::addColumn<QString>("key");
    QTest::addColumn<QString>("name");
    QTest::newRow("markers go") << "'[<A001>]', 'x'" << false << "A001"
                                << "x";
    QTest::newRow("behind a prefix") << "'A[<001>]', 'x'" << true << "A001"
                                     << "x";
    // Only the marker that makes up the key is replaced. The same characters inside another value
    // are content and must reach the table as they are.
    QTest::newRow("what a user typed stays") << "'A[<001>]', 'see A[<001>] or [<x>]'" << true << "A001"
                                             << "see A[<001>] or [<x>]";
    QTest::newRow("also with quotes") << "'A[<001>]', 'see ''A[<001>]'''" << true << "A001"
                                      << "see 'A[<001>]'";
}

void tst_LocalDbService::newKey()
{
    QFETCH(QString, values);
    QFETCH(bool, isNamed);
    QFETCH(QString, key);
    QFETCH(QString, name);
    RequestInfo info;
    // With the key named, its number "001" and prefix "A" tell which marker is meant: 'A[<001>]'
    // becomes 'A001'. Otherwise the service has just the SQL to go by.
    if (isNamed)
        info.dupulicateField = DupulicateField{"001", "A"};
    LocalDbService service;
    service.setRequestInfo(info);
    QCOMPARE(service.executeKey("INSERT INTO T (ID, Name) VALUES (" + values + ")", m_source), "1");
    // The pattern also finds a row whose key still has something around A001, so that a wrong key
    // shows up in the comparison.
    QCOMPARE(service.openRow("SELECT ID, Name FROM T WHERE ID LIKE '%A001%'", m_source), QStringList({key, name}));
    // The same key a second time breaks the primary key. No other number is tried, the answer is
    // "-1".
    QCOMPARE(service.executeKey("INSERT INTO T (ID, Name) VALUES (" + values + ")", m_source), "-1"); // is there
}

void tst_LocalDbService::failures_data()
{
    QTest::addColumn<QString>("path"); // "": that of the test
    QTest::addColumn<QString>("sql");
    QTest::newRow("no SQL") << ""
                            << "UPDATE T SETT Name = 1";
    // Neither of the two may take effect: the check in failures finds no changed name, so the
    // first one is not kept either.
    QTest::newRow("a second statement") << ""
                                        << "UPDATE T SET Name = 1; DELETE FROM T";
    // QChar() is the character U+0000. If the SQL were cut there, the condition would be lost and
    // the UPDATE would change every row.
    QTest::newRow("a null character before the condition")
        << "" << QString("UPDATE T SET Name = 1") + QChar() + " WHERE 0";
    QTest::newRow("missing file") << "missing.db"
                                  << "UPDATE T SET Name = 1";
    // The word "none" stands for an empty path, since an empty text in this column already means
    // the file of the test.
    QTest::newRow("no file") << "none"
                             << "UPDATE T SET Name = 1";
}

void tst_LocalDbService::failures()
{
    QFETCH(QString, path);
    QFETCH(QString, sql);
    DataSourceInfo source = m_source;
    if (!path.isEmpty())
        source.setDbFullPath(path == "none" ? QString() : m_pFolder->filePath(path));
    LocalDbService service;
    QVERIFY(!service.execute(sql, source));
    QCOMPARE(service.executeKey(sql, source), "-1");
    // Read from the good file in each case. An UPDATE that ran would have stored '1' in Name,
    // which no row has at the start.
    QCOMPARE(service.openScalar("SELECT COUNT(*) FROM T WHERE Name = '1'", m_source), "0");
    QVERIFY(!QFile::exists(m_pFolder->filePath("missing.db"))); // never made
    // The rest is for sources that cannot be opened. With the path of the test, these calls would
    // succeed.
    if (path.isEmpty())
        return;
    QCOMPARE(service.openScalar("SELECT 1", source), "");
    QVERIFY(!service.openRow("SELECT 1", source));
    QVERIFY(!service.openDataTable("SELECT 1", source));
    QVERIFY(!service.executeBlob("a", "", "", 0, "T", "P", "1", source));
}

void tst_LocalDbService::twoWritersLoseNothing()
{
    const int count = 25;
    std::atomic<int> failed = 0;
    // Each thread has its own copy of the source and a new service in every round, so the two meet
    // only in the file. A write that gives up because the other one holds the lock counts as
    // failed.
    const auto write = [&](const QString &who) {
        DataSourceInfo source = m_source;
        for (int i = 0; i < count; ++i) {
            LocalDbService service;
            failed += !service.execute("UPDATE T SET N = N + 1 WHERE ID = '2'", source);
            failed += service.executeKey(QString("INSERT INTO T (ID) VALUES ('%1%2')").arg(who).arg(i), source) != "1";
        }
    };
    std::thread one(write, "A");
    std::thread other(write, "B");
    one.join();
    other.join();
    QCOMPARE(failed, 0);
    // Each thread adds 1 to N 25 times, so 7 becomes 57. Less would mean that one read N before
    // the other had saved. The two rows of init become 52 in the same way.
    QCOMPARE(LocalDbService().openScalar("SELECT N FROM T WHERE ID = '2'", m_source), QString::number(7 + 2 * count));
    QCOMPARE(LocalDbService().openScalar("SELECT COUNT(*) FROM T", m_source), QString::number(2 + 2 * count));
}

// A journal that comes back undoes the save, so its removal is brought to the disk.
void tst_LocalDbService::outlivesAPowerCut()
{
    LocalDbService service;
    // A query comes before the lookup: sqlite3_vfs_find gives null for a name that is not
    // registered, and the lines below read through that pointer.
    QCOMPARE(service.openScalar("SELECT 1", m_source), "1");
    sqlite3_vfs *files = sqlite3_vfs_find("own files");
    // Static, because a lambda that stands in for a C function pointer cannot capture anything.
    static const auto removeFile = files->xDelete;
    // Stays -1 if no file is deleted during the save, and then the last check fails too.
    static int onDisk = -1;
    files->xDelete = [](sqlite3_vfs *all, const char *name, int isSynced) {
        onDisk = isSynced;
        return removeFile(all, name, isSynced);
    };
    const bool isSaved = service.execute("UPDATE T SET N = 1", m_source);
    // Put back before the checks, since a failed QVERIFY leaves the function and later tests would
    // run with the replaced function.
    files->xDelete = removeFile;
    QVERIFY(isSaved);
    QCOMPARE(onDisk, 1);
}

void tst_LocalDbService::severalStatements_data()
{
    QTest::addColumn<QString>("second"); // between two that add a row
    QTest::addColumn<QString>("answers");
    QTest::addColumn<QString>("keys");
    QTest::newRow("all run") << "DELETE FROM T WHERE ID = '1'"
                             << "1 1 1"
                             << "2,3,4";
    QTest::newRow("the others run when one fails") << "INSERT INTO T (ID) VALUES ('1')"
                                                   << "1 -1 1"
                                                   << "1,2,3,4";
    // An UPDATE that finds no row answers 0, which is not a failure. The 1 of the statement before
    // it must not be reported again.
    QTest::newRow("each counts its own rows") << "UPDATE T SET N = 0 WHERE ID = '9'"
                                              << "1 0 1"
                                              << "1,2,3,4";
    // An empty statement still gets an answer, so answers and statements stay in step.
    QTest::newRow("an empty one fails") << ""
                                        << "1 -1 1"
                                        << "1,2,3,4";
    // ROLLBACK on a conflict ends the whole transaction, so the row '3' from the first statement
    // is gone and its answer changes from 1 to -1. The third statement runs after that and is
    // kept, which leaves 1, 2 and 4.
    QTest::newRow("what is undone has failed") << "INSERT OR ROLLBACK INTO T (ID) VALUES ('1')"
                                               << "-1 -1 1"
                                               << "1,2,4";
}

void tst_LocalDbService::severalStatements()
{
    QFETCH(QString, second);
    RequestInfo info;
    info.needsRow = true;
    LocalDbService service;
    service.setRequestInfo(info);
    const QStringList statements{"INSERT INTO T (ID) VALUES ('3')", second, "INSERT INTO T (ID) VALUES ('4')"};
    QTEST(service.executeAll(statements, m_source).join(' '), "answers");
    // The inner SELECT sorts, because group_concat takes the rows in the order in which they
    // arrive.
    QTEST(service.openScalar("SELECT group_concat(ID) FROM (SELECT ID FROM T ORDER BY ID)", m_source), "keys");

    m_source.setDbFullPath(m_pFolder->filePath("missing.db"));
    // Even when the file cannot be opened there is one answer for each statement.
    QCOMPARE(service.executeAll(statements, m_source).join(' '), "-1 -1 -1");
}

static const TestCase s_case = testCase<tst_LocalDbService>();

#include "tst_LocalDbService.moc"
