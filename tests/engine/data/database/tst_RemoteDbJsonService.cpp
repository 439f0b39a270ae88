/*
 * Sends statements through DbHandler to a test server that speaks JSON, then looks at both ends:
 * the request that arrived and the rows the server's database holds. Bench, server and table are
 * new for each run, while the setting and the handler live as long as the test object. The
 * transaction tests follow the TCL field and the status texts, which decide whether a statement is
 * saved by itself or waits for a commit. Where a server error is expected, the handler returns a
 * failure and shows an alert, which a test answers before it goes on. Procedures get a prepared
 * reply, as only the form of the call and the reading of the answer matter there.
 */
#include "support/TestCase.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "foundation/values/VxDataTable.h"
#include "platform/screen/Alert.h"
#include "support/AppServer.h"
#include "support/Bench.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QTest>

// The requests to a JSON server, and what it does with them.
class tst_RemoteDbJsonService : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void eventTypes_data();
    void eventTypes();
    void transaction();
    void refusedStatementUndoesItsRequest();
    void serverDiesInATransaction();
    void newKey();
    void files();
    void procedure_data();
    void procedure();
    void procedureWithoutAnswer();
    void endedSessionEndsTheApp(); // the last one: it does

private:
    QJsonObject sent() const; // the document of the last request
    // The keys in one text, as "1,2,3". An empty table gives an empty text, as GROUP_CONCAT is
    // null without rows.
    QString rows() { return m_pServer->value("SELECT GROUP_CONCAT(ID) FROM T"); }

    std::unique_ptr<plat::Bench> m_pBench;
    std::unique_ptr<AppServer> m_pServer;
    AppSetting m_setting;
    // Keeps the address of m_setting, which therefore has to be declared before it.
    DbHandler m_handler{&m_setting};
    // Belongs to the setup made by serve and is fetched again in init, so it must not be kept
    // beyond a test.
    DataSourceInfo *m_pSource = nullptr;
};

void tst_RemoteDbJsonService::init()
{
    m_pBench = std::make_unique<plat::Bench>();
    m_pServer = std::make_unique<AppServer>();
    m_pServer->run("CREATE TABLE T (ID TEXT PRIMARY KEY, NAME TEXT, P BLOB)");
    m_pSource = m_pServer->serve(m_setting, AppServer::Json);
}

void tst_RemoteDbJsonService::cleanup()
{
    // Taken down in the opposite order of init: the server goes while the bench still stands.
    m_pServer.reset();
    m_pBench.reset();
}

// The document is a part of its own when files go along, and an ordinary field otherwise. If
// neither is there, the object is empty and the comparisons fail instead of the test crashing.
QJsonObject tst_RemoteDbJsonService::sent() const
{
    const TestServer::Request request = m_pServer->last();
    const QByteArray part = request.part("DATA");
    return QJsonDocument::fromJson(part.isNull() ? request.value("DATA").toUtf8() : part).object();
}

// The type follows from the very first word alone. A leading blank or a WITH is enough to make a
// SELECT an "E".
void tst_RemoteDbJsonService::eventTypes_data()
{
    QTest::addColumn<QString>("sql");
    QTest::addColumn<QString>("type");
    QTest::newRow("in any letter case") << "select 1"
                                        << "R";
    QTest::newRow("a blank in front") << " SELECT 1"
                                      << "E";
    QTest::newRow("another word") << "WITH A AS (SELECT 1) SELECT * FROM A"
                                  << "E";
    QTest::newRow("insert") << "INSERT INTO T VALUES (1)"
                            << "C";
    QTest::newRow("update") << "UPDATE T SET ID = 1"
                            << "U";
    QTest::newRow("delete") << "DELETE FROM T"
                            << "D";
}

void tst_RemoteDbJsonService::eventTypes()
{
    QFETCH(QString, sql);
    QFETCH(QString, type);
    // The answer is not looked at. Some of these statements do not even fit the table, but the
    // request has gone out by then.
    m_handler.openScalar(sql, *m_pSource, RequestInfo("uid", "주문", "A", "Save"));
    QCOMPARE(sent()["Querys"][0]["EventType"], type);
    // The SQL travels unchanged, with its letter case and the blank in front.
    QCOMPARE(sent()["Querys"][0]["Query"], sql);
    QCOMPARE(m_pServer->last().value("appName"), "주문");
    QCOMPARE(m_pServer->last().value("eventName"), "Save");
    m_handler.openScalar(sql, *m_pSource, RequestInfo("uid", "주문", "A")); // without event also without title
    // DATA follows the question mark directly, so the title is not in front of it.
    QVERIFY(m_pServer->last().address.startsWith("/QueryService.do?DATA="));
}

void tst_RemoteDbJsonService::transaction()
{
    CTransXMgr manager; // of a form; the data source has none under way
    RequestInfo info;
    info.pTransXMgr = &manager;
    // Gives the TCL field of the request that carried the insert, or "failed". This shows what the
    // server was told about the transaction.
    const auto insert = [&](const QString &id) {
        const QString key = m_handler.executeKey("INSERT INTO T (ID) VALUES ('" + id + "')", *m_pSource, info);
        return key == "-1" ? "failed" : m_pServer->last().value("TCL");
    };
    // The order matters: commitTrans or rollBackTrans sets the status and tells whether the server
    // has to hear of it, the status is sent, and only then does endTrans finish the manager's
    // transaction.
    const auto end = [&](bool isCommit) {
        if (isCommit ? manager.commitTrans() : manager.rollBackTrans())
            m_handler.executeTransactionService(manager.getTransactionStatusString(), *m_pSource, info);
        manager.endTrans();
    };
    // The manager has not begun yet, so the row is saved at once. It is the "1" that is still
    // alone further down.
    QCOMPARE(insert("1"), "TRANSACTION");
    manager.beginTrans();
    m_pServer->failNext("busy");
    // The server refused the statement that should have opened the transaction, so nothing is open
    // there. The next insert has to say BEGIN again; only the one after it says DB.
    QCOMPARE(insert("2"), "failed");
    plat::answer(0);
    QCOMPARE(insert("2"), "BEGIN"); // once more
    QCOMPARE(insert("3"), "DB");
    QCOMPARE(manager.getTransactionModulKey(), "SHOP");
    // Rows 2 and 3 are with the server but not committed, so a look from outside finds only the
    // first.
    QCOMPARE(rows(), "1");
    end(true);
    QCOMPARE(rows(), "1,2,3");

    manager.beginTrans();
    insert("4");
    end(false);
    QCOMPARE(rows(), "1,2,3");
    // Both transactions belonged to the manager. The data source must not have taken over their
    // state, or statements without a manager would wait for a commit.
    QCOMPARE(m_pSource->getTransactionStatusString(), "TRANSACTION");
    QVERIFY(!plat::shownAlert());
}

void tst_RemoteDbJsonService::refusedStatementUndoesItsRequest()
{
    RequestInfo info;
    // The empty statement in the middle is passed over, and the third repeats the key of the
    // first. The request counts as a whole, so its failure also takes back the first row.
    info.saRealSQLs = {"INSERT INTO T (ID) VALUES ('1')", "", "INSERT INTO T (ID) VALUES ('1')"};
    QCOMPARE(m_handler.executeKey("multiQurey", *m_pSource, info), "-1");
    QVERIFY(plat::shownAlert()->text.contains("UNIQUE"));
    QCOMPARE(rows(), "");
    info.saRealSQLs = {""};
    m_pSource->beginTrans();
    // Clears the list, so that the check below sees only what the next call sends.
    m_pServer->forget();
    QCOMPARE(m_handler.executeKey("multiQurey", *m_pSource, info), ""); // nothing to do
    QVERIFY(m_pServer->requests().isEmpty());
    // Nothing was sent, so the source still stands at BEGIN and the next real statement will open
    // the transaction.
    QCOMPARE(m_pSource->getTransactionStatusString(), "BEGIN");
}

void tst_RemoteDbJsonService::serverDiesInATransaction()
{
    m_pServer->run("INSERT INTO T VALUES ('1', 'before', NULL)");
    // Each run that is saved changes the name, so "before" at the end proves that none was.
    const auto rename = [this] {
        return m_handler.execute("UPDATE shop.dbo.T SET NAME = NAME + '!'", *m_pSource, RequestInfo());
    };
    m_pSource->beginTrans();
    QVERIFY(rename());
    // The second rename gets no answer, and the first one is lost together with the server's open
    // transaction.
    m_pServer->dieNext();
    QVERIFY(!rename());
    QVERIFY(plat::shownAlert());
    plat::answer(0);
    m_pBench->step(1);
    QCOMPARE(m_pServer->value("SELECT NAME FROM T"), "before");

    // Back again, the server knows nothing of the transaction: what follows must not be saved by itself.
    m_pServer->revive();
    // The server would accept this now, but the source still counts itself inside the lost
    // transaction and refuses. Otherwise half of the work would be saved.
    QVERIFY(!rename());
    QVERIFY(plat::shownAlert());
    plat::answer(0);
    m_pBench->step(1);
    // The source still lets the commit go ahead, but the call ends with an alert, so the user
    // learns that nothing was saved.
    QVERIFY(m_pSource->commitTrans());
    m_handler.executeTransactionService("COMMIT", *m_pSource, RequestInfo());
    QVERIFY(plat::shownAlert());
    QCOMPARE(m_pServer->value("SELECT NAME FROM T"), "before");
}

void tst_RemoteDbJsonService::newKey()
{
    m_pServer->run("INSERT INTO T (ID) VALUES ('A001')");
    // A001 is taken, so the server counts on from the number it is sent, and the answer is the key
    // that was really used.
    m_pServer->setKeyPrefix("A");
    RequestInfo info;
    info.dupulicateField = DupulicateField{"001", "A"};
    const QString sql = "INSERT INTO T (ID, NAME) VALUES ('A[<001>]', 'like A[<001>]')";
    QCOMPARE(m_handler.executeKey(sql, *m_pSource, info), "A002"); // the next one that is free
    const QJsonValue query = sent()["Querys"][0];
    // Only the key becomes a parameter. The number goes without its prefix, "001", and PrefixSize
    // 1 is the length of "A". The same marker in NAME is text of the user and stays.
    QCOMPARE(query["Query"], "INSERT INTO T (ID, NAME) VALUES (?, 'like A[<001>]')");
    QCOMPARE(query["AtomList"], QJsonArray{"_CheckDuplicate_"});
    QCOMPARE(query["DataList"], (QJsonObject{{"_CheckDuplicate_", "001"}}));
    QCOMPARE(query["PrefixSize"], 1);
    QCOMPARE(m_pServer->value("SELECT NAME FROM T WHERE ID = 'A002'"), "like A[<001>]");
}

void tst_RemoteDbJsonService::files()
{
    m_pServer->run("INSERT INTO T (ID) VALUES ('0')");
    // Neither valid UTF-8 nor free of line breaks: CR LF also separates the lines of a multipart
    // body, so these bytes show whether a file arrives whole.
    const QByteArray photo("\xFF\xD8\r\n", 4);
    RequestInfo info;
    info.tableName = "T";
    info.saRealSQLs = {"DELETE FROM T WHERE ID = '0'", "INSERT INTO T (ID, P) VALUES ('1', ?)",
                       "INSERT INTO T (ID, P) VALUES ('2', ?)"};
    // Runs in step with saRealSQLs: the first list belongs to the DELETE, the second to row 1, the
    // third to row 2.
    info.atomList = {{{.name = "GONE", .bytes = "x"}},
                     {{.name = "EMPTY"}, {.name = "PHOTO", .bytes = photo, .replaces = "http://old/1.jpg"}},
                     {{.name = "PHOTO", .bytes = "second", .thumbnail = {80, 60}}}};
    QVERIFY(m_handler.executeKey("multiQurey", *m_pSource, info) != "-1");
    QCOMPARE(rows(), "1,2");
    QCOMPARE(m_pServer->value("SELECT HEX(P) FROM T WHERE ID = '1'"), "FFD80D0A");
    QCOMPARE(m_pServer->value("SELECT CAST(P AS TEXT) FROM T WHERE ID = '2'"), "second");

    const QJsonValue queries = sent()["Querys"];
    // The DELETE has no question mark, so its bytes have nowhere to go and the query names no
    // file.
    QVERIFY(queries[0]["FileField"].isUndefined());
    // EMPTY has no bytes and is not named either. PHOTO is, although it comes second in its list.
    QCOMPARE(queries[1]["FileField"],
             (QJsonObject{{"PHOTO", QJsonObject{{"FileKey", QJsonArray{"1"}}, {"FileSaveType", "BLOB"}}}}));
    // A thumbnail size changes the way of saving from BLOB to THUMBNAIL, and the numbers travel as
    // texts.
    QCOMPARE(queries[2]["FileField"]["PHOTO"], (QJsonObject{{"FileKey", QJsonArray{"2"}},
                                                            {"FileSaveType", "THUMBNAIL"},
                                                            {"ImgWidth", "80"},
                                                            {"ImgHeight", "60"},
                                                            {"Path", ""}}));
    QCOMPARE(queries[2]["TableName"], "T");
    // The address of the replaced picture stands once for the whole request, not inside its query.
    QCOMPARE(sent()["OldFile"], QJsonArray{"http://old/1.jpg"});
    QCOMPARE(m_pServer->last().parts().size(), 4); // the document, and a place for each widget
    QCOMPARE(m_pServer->last().parts()[2].fileName, "PHOTO");
}

// The value of a function has no question mark when it comes first: three parameters give P ( ?, ?
// ). In any other place it is counted like the rest and the call is written as for a procedure,
// with CALL and three question marks.
void tst_RemoteDbJsonService::procedure_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<int>("valueAt"); // where among the parameters that of a function stands; -1: there is none
    QTest::addColumn<QString>("call");
    QTest::newRow("MS SQL") << 0 << -1 << "EXEC P ( ?, ? ) ";
    QTest::newRow("MS SQL, a function") << 0 << 0 << "dbo.P ( ?, ? ) ";
    QTest::newRow("with owner") << 1 << -1 << "EXEC db.P ( ?, ? ) ";
    QTest::newRow("with owner, a function") << 1 << 0 << "db.P ( ?, ? ) ";
    QTest::newRow("MySQL") << 5 << -1 << "CALL P ( ?, ? ) ";
    QTest::newRow("MySQL, a function") << 5 << 0 << "P ( ?, ? ) ";
    QTest::newRow("a function whose value is not the first") << 5 << 1 << "CALL P ( ?, ?, ? ) ";
}

void tst_RemoteDbJsonService::procedure()
{
    QFETCH(int, kind);
    QFETCH(int, valueAt);
    QFETCH(QString, call);
    // The value "null" for OUT is a text, not a JSON null, and has to be read as empty all the
    // same. IN is missing from the reply and keeps what it had.
    m_pServer->on("/QueryService.do",
                  TestServer::Reply(R"({"RESULT_CODE":"1","RESULT_DATA":[["a",1]],"RESULT_COLUMN_NAME":["X","Y"],
        "PROCEDURE_DATA":[{"OUT":"null","@RETURN_VALUE":7}]})"));
    DataSourceInfo source("", "", "db", "K", "dbo", kind, 0);
    QList<ProcedureParam> params{{"IN", 1029, 10, "a;b", ProcedureParam::In},
                                 {"OUT", 1080, 0, 3, ProcedureParam::InOut}};
    QStringList answers{"a;b", ""}; // "null" in any letter case
    if (valueAt >= 0) {
        // Put at the same place in both lists, so they can be compared by index. For valueAt 1 the
        // answers are "a;b", "7" and "".
        params.insert(valueAt, {"@RETURN_VALUE", 1080, 0, "", ProcedureParam::Out});
        answers.insert(valueAt, "7");
    }
    const auto table = m_handler.procedure("P", params, source, RequestInfo());
    const QJsonValue query = sent()["Querys"][0];
    QCOMPARE(query["EventType"], valueAt >= 0 ? "F" : "P");
    QCOMPARE(query["Query"], call);
    // Only values that go in are sent, so the one of the function is left out. The 3 stays a
    // number.
    QCOMPARE(query["DataList"], (QJsonObject{{"IN", "a;b"}, {"OUT", 3}}));
    QCOMPARE(query["OutPutAtomList"].toArray().last(), "OUT");
    // OUT goes both ways and is listed among the outputs as well. With the value of a function
    // there are two, otherwise one.
    QCOMPARE(query["OutPutAtomType"].toArray().size(), valueAt >= 0 ? 2 : 1);

    // The reply calls the column "Y" and it is found as "y". The number 1 becomes a text.
    QCOMPARE(table->getAtRowIndexColumnName(0, "y"), "1");
    QCOMPARE(params.size(), answers.size());
    for (qsizetype i = 0; i < params.size(); ++i)
        QCOMPARE(params[i].value, answers[i]);
}

void tst_RemoteDbJsonService::procedureWithoutAnswer()
{
    QList<ProcedureParam> params{{"OUT", 1080, 0, 3, ProcedureParam::Out}};
    m_pServer->failNext("no such procedure");
    QVERIFY(!m_handler.procedure("P", params, *m_pSource, RequestInfo()));
    QVERIFY(params.isEmpty()); // so that nobody takes the old values for new ones
}

void tst_RemoteDbJsonService::endedSessionEndsTheApp()
{
    m_pServer->endSession();
    // The first failure already raises the alert. The second request comes while it still stands,
    // and must not close the app before the user has answered.
    QVERIFY(!m_handler.openRow("SELECT ID FROM T", *m_pSource, RequestInfo()));
    m_handler.openRow("SELECT ID FROM T", *m_pSource, RequestInfo());
    QVERIFY(plat::shownAlert() && !plat::Screen::isClosed());
    plat::answer(0);
    m_pBench->step(1);
    QVERIFY(plat::Screen::isClosed());
}

static const TestCase s_case = testCase<tst_RemoteDbJsonService>();

#include "tst_RemoteDbJsonService.moc"
