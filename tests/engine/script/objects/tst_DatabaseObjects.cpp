/*
 * Lets scripts query and change a small table T, held either in an SQLite file or behind a test
 * app server that speaks JSON or XML. A test first calls `open`, which builds the setting, the
 * server, the table with two records, the form and the database object. `call` then runs a script
 * function with that object as its first argument, and `stored` reads the database without the
 * script, so that the effect is checked apart from the script's own answer. Members outlive a
 * single call, which lets a transaction span several of them.
 */
#include "ScriptForm.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/script/objects/CTransXServer.h"
#include "engine/script/objects/DBServer.h"
#include "engine/script/objects/ImageServer.h"
#include "foundation/io/SqliteLib.h"
#include "platform/screen/Alert.h"
#include "support/AppServer.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// Scripts at work on databases: a file of the device, and app servers that speak JSON and XML.
class tst_DatabaseObjects : public QObject
{
    Q_OBJECT

private slots:
    // QtTest runs init and cleanup around every row, so a row does not meet the device files or
    // server of the one before.
    void init();
    void cleanup();
    void execute_data();
    void execute();
    void search_data();
    void search();
    void procedure_data();
    void procedure();
    void typedText();
    void transactions_data();
    void transactions();
    void beginNotHeard();
    void fileTransactions();
    void formTransaction();
    // Borrows the rows of `databases`, which is no slot and is therefore not run as a test itself.
    void images_data() { databases(); }
    void images();

private:
    enum Database { File, Json, Xml };
    static void databases();
    void open(Database database, const QString &script);
    QString call(const QString &name, VariantX argument = {});
    QString stored(const QString &sql); // what is in the database

    std::unique_ptr<plat::Bench> m_pBench;
    std::unique_ptr<AppServer> m_pServer;
    std::shared_ptr<AppSetting> m_pSetting;
    std::unique_ptr<ScriptForm> m_pForm;
    // Scripts receive this very object with each call, so what it keeps, such as an open
    // transaction, lasts from one call to the next.
    std::shared_ptr<DBServer> m_pDatabase;
    // Empty means that the data is on the server; `stored` decides by it.
    QString m_strFile;
};

namespace {

const char *const s_tables[] = {"CREATE TABLE T (ID INTEGER, NAME TEXT, P BLOB)",
                                "INSERT INTO T VALUES (1, 'Kim', NULL), (2, 'Lee', NULL)"};

} // namespace

void tst_DatabaseObjects::init()
{
    m_pBench = std::make_unique<plat::Bench>();
}

void tst_DatabaseObjects::cleanup()
{
    // The database object was made with a plain pointer to the form and goes before it. The bench,
    // made first, goes last.
    m_pDatabase.reset();
    m_pForm.reset();
    m_pServer.reset();
    m_pBench.reset();
}

void tst_DatabaseObjects::databases()
{
    QTest::addColumn<int>("database");
    QTest::newRow("file") << int(File);
    QTest::newRow("JSON") << int(Json);
    QTest::newRow("XML") << int(Xml);
}

void tst_DatabaseObjects::open(Database database, const QString &script)
{
    m_pSetting = std::make_shared<AppSetting>();
    // The server is made for the file case too, since it supplies the data source. The path set
    // below then leads to the file.
    m_pServer = std::make_unique<AppServer>(database == File ? DataSourceInfo::Sqlite : DataSourceInfo::MsSql);
    DataSourceInfo *source = m_pServer->serve(*m_pSetting, database == Xml ? AppServer::Xml : AppServer::Json);
    m_strFile = database == File ? plat::Device::documents() + "/shop.db" : "";
    source->setDbFullPath(m_strFile);
    SqliteLib file;
    for (const char *sql : s_tables) {
        if (database != File)
            m_pServer->run(sql);
        else
            QVERIFY(file.open(m_strFile) && file.execute(sql));
    }
    // The form counts from 1, so at(1, 1) in the scripts is the first cell.
    m_pForm = std::make_unique<ScriptForm>(script, true);
    m_pForm->setAppSetting(m_pSetting);
    m_pDatabase = std::make_shared<DBServer>(m_pForm.get());
    // The list has an entry only after `serve` has filled the setting, so this cannot move further
    // up.
    m_pDatabase->setDatabase(m_pSetting->getDataSourceInfoList().front());
}

QString tst_DatabaseObjects::call(const QString &name, VariantX argument)
{
    VariantX database;
    database.setValueWithCObjectX(m_pDatabase);
    // Two arguments are passed even to functions that declare db alone; the machine ignores the
    // surplus.
    return m_pForm->call(name, {database, argument});
}

QString tst_DatabaseObjects::stored(const QString &sql)
{
    if (m_strFile.isEmpty())
        return m_pServer->value(sql);
    // A new connection reads the file on its own, without any state of the script's database
    // object.
    SqliteLib file;
    return file.open(m_strFile) ? file.openDataTable(sql)->getAtRowIndex(0, 0) : QString();
}

void tst_DatabaseObjects::execute_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<QString>("statements");
    QTest::addColumn<QString>("result");
    const auto row = [](const char *name, const char *statements, const char *result) {
        for (const Database database : {File, Json, Xml})
            QTest::addRow("%s, database %d", name, int(database)) << int(database) << statements << result;
    };
    // The parts are 1 for success, 2 rows, Lee from the second row, and 1 + 1, since + binds
    // before &. The scripts write _OWNER_T for table T, so the prefix has to be resolved on every
    // database.
    row("rows of a query", R"(r = db.execute("SELECT ID, NAME FROM _OWNER_T ORDER BY ID", rows);
                              r = r & rows.count & rows.at(2, "NAME") & rows.at(1, 1) + 1;)",
        "12Lee2");
    row("no rows wanted", R"(r = db.execute("SELECT ID FROM _OWNER_T");)", "1");
    // rows holds 5 beforehand. The answer 1 rather than 15 shows that it was emptied.
    row("an empty value for mode 1", R"(rows = 5; r = db.execute("SELECT ID FROM _OWNER_T", rows, 1) & rows;)", "1");
    row("the text \"select\" makes no query",
        R"(r = db.execute("UPDATE _OWNER_T SET NAME = 'select' WHERE ID = 1"); r = r & name(db);)", "1select");
    // The new record has ID 0 and sorts first, so `name` finds Han. Although a SELECT is part of
    // it, the statement must run as a command.
    row("INSERT from a SELECT",
        R"(r = db.execute("INSERT INTO _OWNER_T (ID, NAME) SELECT 0, 'Han' FROM _OWNER_T WHERE ID = 1");
           r = r & name(db);)",
        "1Han");
    row("a failed command", R"(r = db.execute("UPDATE _OWNER_NONE SET NAME = 'x'");)", "0");
    row("a failed query", R"(r = db.execute("SELECT ID FROM _OWNER_NONE");)", "0");
    row("too short", R"(r = db.execute("DROP;");)", "0");
    // After the close the call gives an empty value, not 0, otherwise the answer would be 0none.
    row("closed", R"(db.close(); r = db.execute("SELECT ID FROM _OWNER_T", rows) & "none";)", "none");
}

void tst_DatabaseObjects::execute()
{
    QFETCH(int, database);
    QFETCH(QString, statements);
    QFETCH(QString, result);
    open(Database(database),
         "function name(db) { var rows; db.execute(\"SELECT NAME FROM _OWNER_T ORDER BY ID\", rows);"
         "return rows.at(1, 1); }"
         "function test(db) { var r; var rows; " +
             statements + " return r; }");
    QCOMPARE(call("test"), result);
}

void tst_DatabaseObjects::search_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<QString>("expression");
    QTest::addColumn<QString>("result");
    for (const Database database : {File, Json, Xml}) {
        const auto row = [database](const char *expression, const char *result) {
            QTest::addRow("%s, database %d", expression, int(database)) << int(database) << expression << result;
        };
        row(R"(db.search("SELECT ID, NAME FROM _OWNER_T ORDER BY ID").at(2, 2))", "Lee");
        // A single number selects a column of the first row, so at(2) is Kim and not a cell of the
        // second record. A column name does not work here and gives an empty value.
        row(R"(db.search("SELECT ID, NAME FROM _OWNER_T ORDER BY ID").at(2))", "Kim");
        row(R"(db.search("SELECT ID, NAME FROM _OWNER_T ORDER BY ID").at("NAME"))", "");
        row(R"(db.search("SELECT ID FROM _OWNER_T").count)", "2");
        row(R"(db.search("  SELECT MAX(NAME) FROM _OWNER_T ", "TEXT").at(1))", "Lee");
        // A failed query still gives an object whose count can be asked.
        row(R"(db.search("SELECT NONE FROM _OWNER_NONE").count)", "0");
    }
}

void tst_DatabaseObjects::search()
{
    QFETCH(int, database);
    QFETCH(QString, expression);
    QFETCH(QString, result);
    open(Database(database), "function test(db) { return " + expression + "; }");
    QCOMPARE(call("test"), result);
}

void tst_DatabaseObjects::procedure_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("statement");
    QTest::addColumn<QString>("sent");
    QTest::newRow("with its command") << int(DataSourceInfo::MsSql) << "Exec Orders 5"
                                      << "EXEC Orders 5";
    QTest::newRow("MySQL") << int(DataSourceInfo::MySql) << "CALL Orders(5)"
                           << "CALL Orders(5)";
    QTest::newRow("with owner") << 1 << "EXEC Orders 5"
                                << "EXEC shop.Orders 5";
}

// The command and the owner go out once.
void tst_DatabaseObjects::procedure()
{
    QFETCH(int, kind);
    QFETCH(QString, statement);
    QFETCH(QString, sent);
    open(Json, "function test(db, text) { return db.execute(text); }");
    // This replaces the source that `open` chose, so the kind of database varies while the same
    // server receives the statement.
    m_pDatabase->setDatabase(std::make_shared<DataSourceInfo>("", "", "shop", "SHOP", "dbo", kind, 0));
    call("test", statement);
    // The last statement is the one of the script, as the server had already run those that made
    // the table.
    QCOMPARE(m_pServer->statements().last().trimmed(), sent);
}

// What a user typed stays a text of the statement.
void tst_DatabaseObjects::typedText()
{
    // Unchanged, the quote behind x would end the text and the rest would become a second
    // assignment.
    const QString typed = "x', NAME = '[SYSDATE]";
    for (const Database database : {File, Json, Xml}) {
        open(database,
             "function test(db, text) {"
             "return db.execute(\"UPDATE _OWNER_T SET NAME = '\" & MakeSQLString(text) & \"' WHERE ID = 1\"); }");
        QCOMPARE(call("test", typed), "1");
        // The end of the name is left out of the comparison, so the test does not settle what
        // becomes of [SYSDATE].
        QVERIFY(stored("SELECT NAME FROM T WHERE ID = 1").startsWith("x', NAME = '"));
        QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 2"), "Lee");
    }
}

void tst_DatabaseObjects::transactions_data()
{
    QTest::addColumn<QString>("end");
    QTest::addColumn<QString>("name");
    QTest::newRow("commit") << "commit"
                            << "Han";
    QTest::newRow("roll back") << "rollBack"
                               << "Kim";
}

void tst_DatabaseObjects::transactions()
{
    QFETCH(QString, end);
    QFETCH(QString, name);
    open(Json, "function test(db) { db.begin(); db.execute(\"UPDATE _OWNER_T SET NAME = 'Han' WHERE ID = 1\"); }"
               "function end(db) { db." +
                   end + "(); }");
    // The transaction stays open after this call. `stored` reads from outside it and must still
    // see Kim until the second call ends it.
    call("test");
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Kim");
    call("end");
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), name);
}

// The server hears of the transaction before the first write, so that the script can take that back.
void tst_DatabaseObjects::beginNotHeard()
{
    open(Xml, "function test(db) { db.begin(); }"
              "function write(db) { db.execute(\"UPDATE _OWNER_T SET NAME = 'Han' WHERE ID = 1\"); }"
              "function end(db) { db.rollBack(); }");
    // The server is dead while the script begins, so the begin has to be made up for later.
    m_pServer->die();
    call("test");
    plat::answer(0);
    m_pServer->revive();
    call("write");
    // Kim shows that the write is held in a transaction, even though begin could not reach the
    // server.
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Kim");
    call("end");
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Kim");
    // The roll back has ended the transaction, so the same write now takes effect at once.
    call("write");
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Han");
}

// On a file of the device each statement of a script stands for itself.
void tst_DatabaseObjects::fileTransactions()
{
    open(File,
         "function test(db) { db.begin(); db.execute(\"UPDATE T SET NAME = 'Han' WHERE ID = 1\"); db.rollBack(); }");
    call("test");
    // Han remains although the script rolled back, because the UPDATE had taken effect by itself.
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Han");
}

// The transaction in which a form saves its records goes to the server of its first write.
void tst_DatabaseObjects::formTransaction()
{
    open(Json, "function begin(t) { t.begin(); } function commit(t) { t.commit(); }");
    const auto manager = std::make_shared<CTransXMgr>();
    const auto transaction = std::make_shared<CTransXServer>(m_pForm.get());
    // A missing manager is refused, and the return value says so.
    QVERIFY(!transaction->setTransXMgr(nullptr));
    transaction->setTransXMgr(manager);
    VariantX object;
    object.setValueWithCObjectX(transaction);
    m_pForm->call("begin", {object});
    RequestInfo info("form", "", "");
    // The request holds a plain pointer, so the manager has to outlive it. Through this pointer
    // the write joins the transaction that the script began.
    info.pTransXMgr = manager.get();
    DataSourceInfo &source = *m_pSetting->getDataSourceInfoList().front();
    QVERIFY(DbHandler(m_pSetting.get()).execute("UPDATE shop.dbo.T SET NAME = 'Han' WHERE ID = 1", source, info));
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Kim");
    m_pForm->call("commit", {object});
    QCOMPARE(stored("SELECT NAME FROM T WHERE ID = 1"), "Han");
    QCOMPARE(manager->getTransactionStatus(), int(TransactionX::Ended));
}

void tst_DatabaseObjects::images()
{
    QFETCH(int, database);
    open(Database(database), "var table; function name(db, text) { table = text; }"
                             "function read(db) { return db.33(1010, table, \"P\", \"ID = 1\").1; }"
                             "function write(db, image) { return db.33(1011, table, \"P\", \"ID = 1\", image); }"
                             "function all(db, image) { return db.33(1011, table, \"P\", \"\", image); }");
    // The owner differs between the databases, so the table's full name is taken from the source.
    const QString table = m_pSetting->getDataSourceInfoWithDBIndex(0)->owner() + "T";
    // `call` passes just one argument besides the database, which the image needs. The table name
    // therefore waits in a global variable.
    call("name", table);
    const auto image = std::make_shared<ImageServer>();
    VariantX object;
    object.setValueWithCObjectX(image);
    QCOMPARE(call("write", object), "0"); // there is nothing to write
    QCOMPARE(call("read"), "0");
    // The length is given because the zero byte would otherwise end the data after "a". Reading
    // back 3 bytes proves that it survived.
    image->setLongBinary(QByteArray("a\0b", 3));
    QCOMPARE(call("write", object), "1");
    QCOMPARE(call("read"), "3");
    QVERIFY(stored("SELECT P FROM T WHERE ID = 2").isEmpty());
    QCOMPARE(call("all", object), "0"); // without a condition it would go to every record
    QVERIFY(stored("SELECT P FROM T WHERE ID = 2").isEmpty());
    // The text would be a valid source for a SELECT but is no plain table name. The -1 tells this
    // apart from 0, the size of an empty image.
    call("name", "(SELECT P, ID FROM " + table + ")");
    QCOMPARE(call("read"), "-1"); // no name of a table, so no image
}

static const TestCase s_case = testCase<tst_DatabaseObjects>();
#include "tst_DatabaseObjects.moc"
