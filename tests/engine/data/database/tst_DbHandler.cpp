#include "support/TestCase.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/VxDataTable.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "support/AppServer.h"
#include "support/Bench.h"

#include <QTest>

namespace {

const char *const g_table = "CREATE TABLE T (ID TEXT PRIMARY KEY, NAME TEXT, N, P BLOB)";

} // namespace

// What holds for every database, whatever service runs its SQL.
class tst_DbHandler : public QObject
{
    Q_OBJECT

private slots:
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    void cleanup();
    void typedTextStaysText_data() { databases(); }
    void typedTextStaysText();
    void nullCharacter_data() { databases(); }
    void nullCharacter();
    void reads_data() { databases(); }
    void reads();
    void emptyStatementAsksNobody();
    void webPageInPlaceOfData_data();
    void webPageInPlaceOfData();
    void doubtfulAnswerIsNoSuccess_data();
    void doubtfulAnswerIsNoSuccess();
    void secretsStayOutOfTheLog_data() { databases(); }
    void secretsStayOutOfTheLog();

private:
    void databases();
    void open(); // the database of the present row
    QString owned(const QString &sql) const { return QString(sql).replace("@", m_pSource->owner()); }

    std::unique_ptr<plat::Bench> m_pBench;
    std::unique_ptr<AppServer> m_pServer;
    AppSetting m_setting;
    DataSourceInfo *m_pSource = nullptr;
};

void tst_DbHandler::cleanup()
{
    m_pServer.reset();
    m_pBench.reset();
}

void tst_DbHandler::databases()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<int>("protocol");
    QTest::newRow("file on the device") << int(DataSourceInfo::Sqlite) << int(AppServer::Json);
    QTest::newRow("MS SQL over JSON") << int(DataSourceInfo::MsSql) << int(AppServer::Json);
    QTest::newRow("MySQL over JSON") << int(DataSourceInfo::MySql) << int(AppServer::Json);
    QTest::newRow("MS SQL over XML") << int(DataSourceInfo::MsSql) << int(AppServer::Xml);
    QTest::newRow("MySQL over XML") << int(DataSourceInfo::MySql) << int(AppServer::Xml);
}

void tst_DbHandler::open()
{
    QFETCH(int, kind);
    QFETCH(int, protocol);
    m_pServer = std::make_unique<AppServer>(kind);
    m_pServer->setKeyPrefix("A");
    m_pServer->run(g_table);
    m_pSource = m_pServer->serve(m_setting, AppServer::Protocol(protocol));
    if (kind != DataSourceInfo::Sqlite)
        return;
    m_pSource->setDbFullPath(plat::Device::documents() + "/shop.db");
    SqliteLib file;
    QVERIFY(file.open(m_pSource->getDbFullPath()) && file.execute(g_table));
}

void tst_DbHandler::typedTextStaysText()
{
    open();
    const QStringList typed{"O'Neil",
                            "\\",
                            "\\'",
                            "'; DROP TABLE T; --",
                            "a'b\\'c\\\\'",
                            "[<x>]",
                            "A[<1>]",
                            "<[<",
                            "[SYSDATE]",
                            "_OWNER_ T (1)",
                            "#DB오너",
                            "#ID ?ID?",
                            "%_*?",
                            "줄\n둘\t셋",
                            "-- y /* z",
                            "+ %2B = %1 %2",
                            "?",
                            "'+'",
                            "' ' '||'",
                            "multiQurey",
                            "C:\\\nD:\\\\\n\nE",
                            "\"a\" & <b>;|"};
    DbHandler handler(&m_setting);
    for (int i = 0; i < typed.size(); ++i) {
        const QString number = QString::number(100 + i);
        RequestInfo info("form", "주문 & <T>", "INPUT1", "Save");
        info.dupulicateField = DupulicateField{number, "A"};
        const QString text = sqlText(typed[i], m_pSource);
        const QString insert = owned("INSERT INTO @T (ID, NAME) VALUES ('A[<%1>]', '%2')").arg(number, text);
        QVERIFY2(handler.executeKey(insert, *m_pSource, info) != "-1", qPrintable(typed[i]));
        const QString byKey = owned("SELECT NAME FROM @T WHERE ID = 'A%1'").arg(number);
        QCOMPARE(handler.openRow(byKey, *m_pSource, info), QStringList(typed[i]));
        info.dupulicateField.reset();
        const QString byText = owned("SELECT ID FROM @T WHERE NAME = '%1'").arg(text);
        QCOMPARE(handler.openScalar(byText, *m_pSource, info), 'A' + number);
        const QString update = owned("UPDATE @T SET NAME = '%1!' WHERE NAME = '%1'").arg(text);
        QVERIFY2(handler.execute(update, *m_pSource, info), qPrintable(typed[i]));
        QCOMPARE(handler.openScalar(byKey, *m_pSource, info), typed[i] + "!");
    }
    const QString count = handler.openScalar(owned("SELECT COUNT(*) FROM @T"), *m_pSource, RequestInfo());
    QCOMPARE(count, QString::number(typed.size()));
    QVERIFY(!plat::shownAlert());
}

void tst_DbHandler::nullCharacter()
{
    open();
    DbHandler handler(&m_setting);
    const QString text = sqlText(QString("a\\") + QChar() + "'0", m_pSource);
    QVERIFY(
        handler.execute(owned("INSERT INTO @T (ID, NAME) VALUES ('1', '" + text + "')"), *m_pSource, RequestInfo()));
    QCOMPARE(
        handler.openScalar(owned("SELECT HEX(NAME) FROM @T WHERE NAME = '" + text + "'"), *m_pSource, RequestInfo()),
        "615C002730");
}

void tst_DbHandler::reads()
{
    open();
    DbHandler handler(&m_setting);
    const RequestInfo info("form", "title", "GRID", "Search");
    for (const QString values : {"'1', '김', 1.5", "'2', NULL, 9007199254740993"})
        QVERIFY(handler.execute(owned("INSERT INTO @T (ID, NAME, N) VALUES (" + values + ")"), *m_pSource, info));
    const auto table = handler.openDataTable(owned("SELECT ID, NAME, N FROM @T ORDER BY ID"), *m_pSource, info);
    QVERIFY(table);
    QCOMPARE(table->columnCount(), 3);
    QCOMPARE(table->getColumnIndexOfColumnName("name"), 1);
    QCOMPARE(table->getRow(0)->toStringList(), QStringList({"1", "김", "1.5"}));
    QCOMPARE(table->getRow(1)->toStringList(), QStringList({"2", "", "9007199254740993"})); // every digit
    QVERIFY(!table->cursorRemain());

    const QByteArray bytes("\0'\xFF\r\n--", 7);
    QVERIFY(handler.executeBlob(bytes, "InputImageAtom", "PHOTO", 0, m_pSource->owner() + "T", "P", "ID = '1'",
                                *m_pSource, info));
    QCOMPARE(handler.openBlob(owned("SELECT P FROM @T WHERE ID = '1'"), *m_pSource, info), bytes);
    QVERIFY(handler.openBlob(owned("SELECT P FROM @T WHERE ID = '9'"), *m_pSource, info).isEmpty());
    QCOMPARE(handler.openRow(owned("SELECT ID FROM @T WHERE ID = '9'"), *m_pSource, info), QStringList());
}

void tst_DbHandler::emptyStatementAsksNobody()
{
    AppServer server;
    DataSourceInfo &source = *server.serve(m_setting, AppServer::Xml);
    DbHandler handler(&m_setting);
    QVERIFY(handler.openScalar("", source, RequestInfo()).isNull());
    QVERIFY(!handler.openDataTable("", source, RequestInfo()));
    QVERIFY(!handler.execute("", source, RequestInfo()));
    QCOMPARE(handler.getOpenBlob("", source, RequestInfo()), "");
    QVERIFY(server.requests().isEmpty());
}

void tst_DbHandler::webPageInPlaceOfData_data()
{
    QTest::addColumn<int>("protocol");
    QTest::newRow("JSON") << int(AppServer::Json);
    QTest::newRow("XML") << int(AppServer::Xml);
}

// As in a hotel, where one has to log in first. Without a message the user would think that there are no data.
void tst_DbHandler::webPageInPlaceOfData()
{
    QFETCH(int, protocol);
    AppServer server;
    DataSourceInfo &source = *server.serve(m_setting, AppServer::Protocol(protocol));
    server.on("/*", TestServer::Reply("<!-- Wi-Fi -->\n<!doctype html><HTML><p>Log in<br></HTML>"));
    QVERIFY(!DbHandler(&m_setting).openDataTable("SELECT 1", source, RequestInfo()));
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, plat::Bundle::text("Data not received"));
}

void tst_DbHandler::doubtfulAnswerIsNoSuccess_data()
{
    using Reply = TestServer::Reply;
    QTest::addColumn<int>("protocol");
    QTest::addColumn<Reply>("reply");
    QTest::addColumn<QString>("message"); // "": the notice that the change may not be saved
    for (const int protocol : {AppServer::Json, AppServer::Xml}) {
        const QByteArray name = protocol == AppServer::Json ? "JSON, " : "XML, ";
        QTest::newRow(name + "an error page") << protocol << Reply::failure(500) << "";
        QTest::newRow(name + "an error page that calls itself good")
            << protocol << Reply("<html><br>Error<p></html>") << "";
        QTest::newRow(name + "one that is well written") << protocol << Reply("<html><p>Error</p></html>") << "";
        QTest::newRow(name + "an error in another place")
            << protocol << Reply("<R><Result n='0'><Error><Reason>No</Reason></Error></Result></R>") << "";
        QTest::newRow(name + "nothing") << protocol << Reply("") << "";
        QTest::newRow(name + "half an answer") << protocol << Reply::fault(Reply::Cut) << "";
        QTest::newRow(name + "a closed connection") << protocol << Reply::fault(Reply::Dropped) << "";
    }
    QTest::newRow("JSON, the server's refusal")
        << int(AppServer::Json) << Reply(R"({"RESULT_CODE":"0000","RESULT_MSG":"Bad \"T\""})") << "Bad \"T\"";
    QTest::newRow("XML, the server's refusal")
        << int(AppServer::Xml)
        << Reply("<A><WebQuery><Result><Error><Reason>Bad &lt;T&gt;</Reason></Error></Result></WebQuery></A>")
        << "Bad <T>";
}

void tst_DbHandler::doubtfulAnswerIsNoSuccess()
{
    QFETCH(int, protocol);
    QFETCH(TestServer::Reply, reply);
    QFETCH(QString, message);
    AppServer server;
    DataSourceInfo &source = *server.serve(m_setting, AppServer::Protocol(protocol));
    server.on("/*", reply);
    DbHandler handler(&m_setting);
    if (protocol == AppServer::Json)
        source.beginTrans();
    const QString status = source.getTransactionStatusString();
    const auto toldOnce = [&] {
        const plat::Alert *alert = plat::shownAlert();
        const bool isTold = alert && (message.isEmpty() ? !alert->text.isEmpty() : alert->text == message);
        plat::answer(0);
        m_pBench->step(1);
        return isTold && !plat::shownAlert();
    };
    QVERIFY(!handler.execute("UPDATE T SET N = 1", source, RequestInfo()));
    QVERIFY(toldOnce());
    QCOMPARE(handler.executeKey("INSERT INTO T VALUES (1)", source, RequestInfo()), "-1");
    QVERIFY(toldOnce());
    QVERIFY(!handler.executeBlob("a", "InputImageAtom", "P", 0, "T", "P", "1", source, RequestInfo()));
    QVERIFY(toldOnce());
    const QString end = protocol == AppServer::Json ? "COMMIT" : "TransactionCommit";
    const bool isEnded = handler.executeTransactionService(end, source, RequestInfo());
    QCOMPARE(isEnded, QByteArray(QTest::currentDataTag()).endsWith(", nothing"));
    QCOMPARE(toldOnce(), !isEnded);
    QCOMPARE(source.getTransactionStatusString(), status); // so that a JSON server hears of the begin again

    QVERIFY(handler.openScalar("SELECT 1", source, RequestInfo()).isEmpty());
    QVERIFY(!handler.openRow("SELECT 1", source, RequestInfo()));
    if (!message.isEmpty())
        QVERIFY(handler.openBlob("SELECT 1", source, RequestInfo()).isEmpty()); // a refusal is no picture
    const auto table = handler.openDataTable("SELECT 1", source, RequestInfo());
    QVERIFY(!table || !table->getRowCount());
}

void tst_DbHandler::secretsStayOutOfTheLog()
{
    open();
    QFile log(plat::Device::documents() + "/log.txt");
    QVERIFY(log.open(QIODevice::ReadWrite));
    m_setting.setJsessionid("session-1");
    DbHandler handler(&m_setting);
    const RequestInfo info("form", "title", "", "Login");
    for (const QString password : {"'SECRET'", "'it''s SECRET'", "'\\\\SECRET'", "4711", "47.11"}) {
        handler.openRow(owned("SELECT ID FROM @T /* don't */ WHERE ID = 'kim' AND NAME = " + password), *m_pSource,
                        info);
        handler.execute(owned("UPDATE @T SET N=" + password + " -- it's\n WHERE NAME=" + password), *m_pSource, info);
        handler.execute(owned("UPDATE @NONE SET N=" + password), *m_pSource, info);
        handler.getOpenBlob(owned("SELECT P FROM @T WHERE NAME = " + password), *m_pSource, info);
    }
    const QString lines = QString::fromUtf8(log.readAll());
    QVERIFY2(lines.contains(owned("Query(openRow) - SELECT ID FROM @T /* don't */ WHERE ID = ? AND NAME = ?")),
             qPrintable(lines));
    for (const QString secret : {"SECRET", "4711", "47.11", "session-1"})
        QVERIFY2(!lines.contains(secret), qPrintable(lines));
}

static const TestCase s_case = testCase<tst_DbHandler>();

#include "tst_DbHandler.moc"
