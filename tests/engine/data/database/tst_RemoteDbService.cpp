/*
 * Sends statements through DbHandler to a test server that answers in XML, and checks the tables,
 * keys and parameters read from its replies as well as the text of the requests. Most tests let
 * the server work on its own small database, so the outcome can be read there past the handler.
 * The procedure and table tests give it a fixed reply instead, to try forms of XML that a database
 * would not produce. Cursors and transactions depend on the order of calls, since the server
 * remembers a state between requests that another call or a broken line can end.
 */
#include "support/TestCase.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "foundation/io/HttpLib.h"
#include "foundation/values/VxDataTable.h"
#include "platform/screen/Alert.h"
#include "support/AppServer.h"
#include "support/Bench.h"

#include <QTest>
#include <QXmlStreamReader>

// The requests to an XML server, and what it does with them.
class tst_RemoteDbService : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void cursor();
    void transaction();
    void lostRollBack();
    void newKey();
    void laterLoad();
    void upload();
    void procedure();
    void tables_data();
    void tables();

private:
    std::unique_ptr<plat::Bench> m_pBench;
    std::unique_ptr<AppServer> m_pServer;
    AppSetting m_setting;
    DbHandler m_handler{&m_setting};
    DataSourceInfo *m_pSource = nullptr;
};

void tst_RemoteDbService::init()
{
    m_pBench = std::make_unique<plat::Bench>();
    m_pServer = std::make_unique<AppServer>();
    m_pServer->run("CREATE TABLE T (ID TEXT PRIMARY KEY, P BLOB)");
    m_pSource = m_pServer->serve(m_setting, AppServer::Xml);
}

void tst_RemoteDbService::cleanup()
{
    m_pServer.reset();
    m_pBench.reset();
}

void tst_RemoteDbService::cursor()
{
    // Fills in the keys 1 to 7. With blocks of three that makes two full blocks and a last one
    // with a single row.
    m_pServer->run(
        "WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < 7) INSERT INTO T (ID) SELECT I FROM N");
    m_pServer->setBlockSize(3);
    // The title contains = and &, which separate fields in a form body. It must be escaped to
    // arrive whole.
    const RequestInfo info("form 1", "주문=1&2", "GRID1");
    const QString sql = "SELECT ID FROM T ORDER BY ID";
    auto table = m_handler.openCursor(sql, *m_pSource, info);
    QStringList blocks{table->getColumn(0).join(',')};
    // The limit of nine ends the loop if a table keeps claiming that more rows remain.
    while (table->cursorRemain() && blocks.size() < 9) {
        table = m_handler.nextCursor(sql, *m_pSource, info);
        blocks << table->getColumn(0).join(',');
    }
    QCOMPARE(blocks, QStringList({"1,2,3", "4,5,6", "7"}));
    QCOMPARE(m_pServer->last().value("ModelPath"), "주문=1&2");
    QCOMPARE(m_pServer->last().value("AtomVar"), "GRID1");
    // The size given here goes before the 3 of the server: five rows, then the two that are left.
    // A size of 0 means no limit.
    QCOMPARE(m_handler.dbBlockSearch(sql, *m_pSource, info, "OpenCursor", 5)->getRowCount(), 5);
    QCOMPARE(m_handler.dbBlockSearch(sql, *m_pSource, info, "NextCursor", 5)->getRowCount(), 2);
    QCOMPARE(m_handler.dbBlockSearch(sql, *m_pSource, info, "OpenCursor", 0)->getRowCount(), 7); // all

    // Another list of the form searches meanwhile, which closes the cursor.
    const RequestInfo detail("form 1", "", "GRID2");
    QVERIFY(m_handler.openCursor(sql, *m_pSource, info)->cursorRemain());
    QVERIFY(m_handler.openCursor("SELECT ID, P FROM T", *m_pSource, detail)->cursorRemain());
    // The search of GRID2 closed the cursor of GRID1, yet GRID1 goes on behind the three rows it
    // has. The lists then take turns, and neither loses its place or repeats a block.
    QCOMPARE(m_handler.nextCursor(sql, *m_pSource, info)->getColumn(0).join(','), "4,5,6");
    QCOMPARE(m_handler.nextCursor("SELECT ID, P FROM T", *m_pSource, detail)->getColumn(0).join(','), "4,5,6");
    QCOMPARE(m_handler.nextCursor(sql, *m_pSource, info)->getColumn(0).join(','), "7");

    // Two lists show the same rows. After a search of another one, each goes on behind its own.
    RequestInfo first("form 2", "", "atomVar"), second = first;
    // Form, widget name and SQL are the same for both, so only the reader tells whose position is
    // meant.
    first.reader = "CARDS";
    second.reader = "TABLE";
    m_handler.openCursor(sql, *m_pSource, second);
    m_handler.openCursor(sql, *m_pSource, first);
    QCOMPARE(m_handler.nextCursor(sql, *m_pSource, first)->getColumn(0).join(','), "4,5,6");
    m_handler.openCursor("SELECT ID, P FROM T", *m_pSource, first);
    // The first list has already read up to 6, but the second has seen only 1 to 3 and must get 4,
    // 5, 6 rather than 7.
    QCOMPARE(m_handler.nextCursor(sql, *m_pSource, second)->getColumn(0).join(','), "4,5,6");

    m_handler.closeCursor(*m_pSource, info);
    // After closeCursor the list is not opened again in silence, as it is when another search has
    // closed it. There is no table.
    QVERIFY(!m_handler.nextCursor(sql, *m_pSource, info));
    QVERIFY(plat::shownAlert()); // the server has told why
}

void tst_RemoteDbService::transaction()
{
    const auto step = [this](const QString &name) {
        m_handler.executeTransactionService(name, *m_pSource, RequestInfo());
    };
    const auto rows = [this] { return m_pServer->value("SELECT COUNT(*) FROM T"); };
    step("TransactionBegin");
    QVERIFY(m_handler.execute("INSERT INTO T (ID) VALUES ('1')", *m_pSource, RequestInfo()));
    // The insert has succeeded but is not committed, so the database shows no row yet.
    QCOMPARE(rows(), "0");
    step("TransactionRollback");
    step("TransactionBegin");
    QVERIFY(m_handler.execute("INSERT INTO T (ID) VALUES ('2')", *m_pSource, RequestInfo()));
    step("TransactionCommit");
    // Only row 2 is there. Had the rollback not reached the server, row 1 would count too.
    QCOMPARE(rows(), "1");

    step("TransactionBegin");
    QVERIFY(m_handler.execute("DELETE FROM T", *m_pSource, RequestInfo()));
    // Makes sure that the alert checked below comes from the failed commit.
    QVERIFY(!plat::shownAlert());
    m_pServer->die();
    step("TransactionCommit");
    QVERIFY(plat::shownAlert());
    // The server took the open DELETE down with it, so the committed row is still there.
    QCOMPARE(rows(), "1");
}

// The line breaks, while the server lives on with the open transaction.
void tst_RemoteDbService::lostRollBack()
{
    const auto insert = [this](const QString &id) {
        return m_handler.execute("INSERT INTO T (ID) VALUES ('" + id + "')", *m_pSource, RequestInfo());
    };
    QVERIFY(m_handler.executeTransactionService("TransactionBegin", *m_pSource, RequestInfo()));
    QVERIFY(insert("half"));
    // The qualified name calls the version of the base class, past the one of AppServer. Only the
    // connection goes, and the transaction stays open.
    m_pServer->TestServer::die();
    // A rollback that cannot be delivered reports false but shows no alert. The insert that
    // follows does show one, as the user's data is not saved.
    QVERIFY(!m_handler.executeTransactionService("TransactionRollback", *m_pSource, RequestInfo()));
    QVERIFY(!plat::shownAlert());
    QVERIFY(!insert("unheard"));
    QVERIFY(plat::shownAlert());
    m_pServer->revive();
    QVERIFY(insert("later"));
    // "half" must not come back with the next save, and "later" must be saved although the old
    // transaction was never ended properly from here.
    QCOMPARE(m_pServer->column("SELECT ID FROM T"), QStringList("later"));
}

void tst_RemoteDbService::newKey()
{
    m_pServer->run("INSERT INTO T (ID) VALUES ('A009')");
    RequestInfo info;
    info.dupulicateField = DupulicateField{"009", "A"};
    // A009 is taken, so the number goes up by one and keeps its three digits: A010.
    QCOMPARE(m_handler.executeKey("INSERT INTO T (ID) VALUES ('A[<009>]')", *m_pSource, info), "A010");
    m_pServer->failNext("full");
    QCOMPARE(m_handler.executeKey("INSERT INTO T (ID) VALUES ('A[<011>]')", *m_pSource, info), "-1");
    // The alert shows the server's own words, while the caller only gets "-1".
    QCOMPARE(plat::shownAlert()->text, "full");
}

// Lists ask for their pictures later, with the address and the request that they were given.
void tst_RemoteDbService::laterLoad()
{
    m_pServer->run("INSERT INTO T VALUES ('1', x'FFD8')");
    // Only puts the request together, as address and body with a bar between them. The title has a
    // bar too, which must be escaped, or the split below would give three parts.
    const QString query = m_handler.getOpenBlob("SELECT P FROM T", *m_pSource, RequestInfo("uid", "a|b", ""));
    QVERIFY(m_pServer->requests().isEmpty());
    const QStringList parts = query.split('|');
    QCOMPARE(parts.size(), 2);
    // Sent without the handler, so the two parts have to hold all that the server needs.
    QCOMPARE(HttpLib().post(parts[0], parts[1], HttpLib::Bytes), QByteArray("\xFF\xD8"));
}

void tst_RemoteDbService::upload()
{
    m_pServer->run("INSERT INTO T VALUES ('a<b', NULL)");
    // The condition has a line break, quotes and a <, all of which mean something in an XML
    // attribute. A raw line break would be read as a blank, so it has to be written as &#10;. That
    // the row is found shows that the condition arrived unchanged.
    QVERIFY(m_handler.executeBlob("bytes", "InputImageAtom", "P&1", 0, "shop.dbo.T", "P", "ID\n= \"a<b\"", *m_pSource,
                                  RequestInfo()));
    QCOMPARE(m_pServer->value("SELECT CAST(P AS TEXT) FROM T"), "bytes");
    QVERIFY(m_pServer->last().part("__FILE_UPLOAD_INFO").contains("Where=\"ID&#10;= &quot;a&lt;b&quot;\""));
}

void tst_RemoteDbService::procedure()
{
    // The fields of a parameter are separated by semicolons, but its value may contain some. It is
    // what stands between the third one and the last: "OUT;1029;10;a;b;1328" gives "a;b".
    m_pServer->on("/ups/WebQueryService.do",
                  TestServer::Reply("<R><WebQuery><Result colCount=\"1\"><colName>A</colName><Row><C>1</C></Row><param>"
                                    "<Row><C>OUT;1029;10;a;b;1328</C></Row><Row><C>N;1080;0;NULL;1329</C></Row>"
                                    "</param></Result></WebQuery></R>"));
    QList<ProcedureParam> params{{"IN", 1029, 10, "<a> & \"b\"\n", ProcedureParam::In}};
    QCOMPARE(m_handler.procedure("P", params, *m_pSource, RequestInfo())->getColumn(0), QStringList("1"));
    // The list is replaced by the one in the reply: IN went out alone, OUT and N come back. The
    // text NULL becomes an empty value.
    QCOMPARE(params.size(), 2);
    QCOMPARE(params[0].value, "a;b");
    QCOMPARE(params[0].direction, int(ProcedureParam::Out));
    QCOMPARE(params[1].value, "");

    QXmlStreamReader request(m_pServer->last().body);
    // Goes down from the root through the first child each time until it meets Param. It also
    // stops at the first closing tag, and then the checks below fail.
    while (request.name() != u"Param" && request.readNextStartElement()) {}
    QCOMPARE(request.attributes().value("Value"), u"<a> & \"b\"\n");
    QCOMPARE(request.readElementText(), "IN");
}

// In the expected rows a comma separates cells and a line break separates rows. "no table" stands
// for a null result, which differs from a table without rows.
void tst_RemoteDbService::tables_data()
{
    QTest::addColumn<QString>("result"); // what stands inside of "WebQuery"
    QTest::addColumn<QString>("rows");
    QTest::addColumn<QString>("names");
    // An element without content is still a cell, hence the comma behind "a".
    QTest::newRow("cells are trimmed")
        << "<Result colCount='2'><colName>A;B</colName><Row><C> a </C><C/></Row></Result>"
        << "a,"
        << "A;B";
    // The blanks and line breaks around the row are no cells, only text inside of it is. Without
    // colName the columns have no names.
    QTest::newRow("text is a cell too") << "<Result colCount='2'>\n <Row>a<C>b</C></Row>\n</Result>"
                                        << "a,b"
                                        << "";
    QTest::newRow("the first result counts")
        << "<Result><Row><C>1</C></Row></Result><Result><Row><C>2</C></Row></Result>"
        << "1"
        << "";
    // The row is complete, but Result is never closed and the XML is broken. A reply that was cut
    // off must not pass for a short list.
    QTest::newRow("half a table is none") << "<Result><Row><C>1</C></Row>"
                                          << "no table"
                                          << "";
    // The count is only a claim of the server. Making room for that many columns would use up the
    // memory, so the last check allows 4096 at most.
    QTest::newRow("more columns than any database has")
        << "<Result colCount='2147483647'><colName>A</colName><Row><C>1</C></Row></Result>"
        << "1"
        << "A";
    // The elements lie inside each other, so a reader that calls itself for each level would run
    // out of stack. Every level adds one "a" to the same cell.
    constexpr int countless = 800'000;
    QTest::newRow("countless elements in a cell") << "<Result><Row>" + QString("<C>a").repeated(countless) +
                                                         QString("</C>").repeated(countless) + "</Row></Result>"
                                                  << QString(countless, 'a') << "";
    // Well-formed XML without a result gives an empty table, not a failure.
    QTest::newRow("no result") << "<Other><Row><C>1</C></Row></Other>"
                               << ""
                               << "";
}

void tst_RemoteDbService::tables()
{
    QFETCH(QString, result);
    QFETCH(QString, rows);
    QFETCH(QString, names);
    m_pServer->on("/ups/WebQueryService.do",
                  TestServer::Reply("<?xml version='1.0'?><R><WebQuery>" + result + "</WebQuery></R>"));
    const auto table = m_handler.openDataTable("SELECT 1", *m_pSource, RequestInfo());
    // Compares both ways: a table where none is expected fails just like a missing one.
    QCOMPARE(!table, rows == "no table");
    if (!table)
        return;
    QStringList found;
    for (const VxDataTable::Row &row : table->rowList())
        found << row->toStringList().join(',');
    QCOMPARE(found.join('\n'), rows);
    QCOMPARE(table->columnNameList().join(';'), names);
    QVERIFY(!table->cursorRemain());
    QVERIFY(table->columnCount() <= 4096);
}

static const TestCase s_case = testCase<tst_RemoteDbService>();

#include "tst_RemoteDbService.moc"
