/*
 * Checks the web client with blocking requests, form uploads and background requests that report
 * to a delegate. Tests set replies on the shared m_server, send through an HttpLib and compare the
 * outcome with the request that the server recorded. Background results arrive while the bench
 * runs, so those tests settle before they look at what a delegate heard. The bench is new for each
 * test, but the server object stays the same, so each test sets the replies it relies on.
 */
#include "support/TestCase.h"

#include "foundation/device/SystemLib.h"
#include "foundation/io/HttpLib.h"
#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "support/Bench.h"
#include "support/TestServer.h"

#include <QElapsedTimer>
#include <QTest>

using Reply = TestServer::Reply;
using Request = TestServer::Request;

namespace {

// Keeps the calls of a client as texts.
class Hearer : public VxHttpRequestDelegate
{
public:
    void sendDidStart() override { calls << "start"; }
    void didReceiveResponse(const QVariant &result, int key) override
    {
        // An invalid result is written as "nothing", so it cannot be mistaken for an empty text,
        // which gives the key and a blank.
        calls << (result.isValid() ? QString("%1 %2").arg(key).arg(result.toString()) : "nothing");
    }
    void didFailWithError(const QString &error, int) override
    {
        // A null error text means that an answer came with a failing status; a text that is set
        // means that no whole answer came.
        calls << (error.isNull() ? "bad status" : "no answer");
    }
    QStringList calls;
};

// Keeps the calls of a client that tells requests apart by their text keys.
class KeyHearer : public Hearer
{
public:
    // The last figure is blobType, written as 0 or 1. These overloads hide the QVariant one of
    // Hearer only from calls by name on a KeyHearer; a call through the delegate's base class
    // still reaches it, as "9 ok" in backgroundAddress shows.
    void didReceiveResponse(const QByteArray &bytes, int key, const QString &stringKey, bool blobType) override
    {
        calls << QString("%1 %2 %3 %4").arg(key).arg(stringKey, bytes).arg(blobType);
    }
    void didReceiveResponse(const QByteArray &bytes, int key, const QString &stringKey) override
    {
        didReceiveResponse(bytes, key, stringKey, false);
    }
};

} // namespace

// The client of all web requests, against a real server.
class tst_HttpLib : public QObject
{
    Q_OBJECT

private slots:
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    // The old bench must be gone before init makes the next: assigning the new one directly would
    // build it while the old one still exists.
    void cleanup() { m_pBench.reset(); }
    void replies_data();
    void replies();
    void requestLine();
    void timeout();
    void backgroundTimeoutIsToldOnce_data();
    void backgroundTimeoutIsToldOnce();
    void idleSessionAsksForLogin();
    void forms();
    void namesStayInTheirHeaders();
    void background_data();
    void background();
    void backgroundAddress();
    void postIsSentOnce();
    void secretsStayOutOfTheLog();

private:
    void settle()
    {
        m_pBench->settle();
        m_pBench->step(); // for what came in during the last pass
    }

    std::unique_ptr<plat::Bench> m_pBench;
    TestServer m_server;
};

void tst_HttpLib::replies_data()
{
    QTest::addColumn<Reply>("reply");
    QTest::addColumn<QVariant>("text"); // invalid: a failure
    QTest::newRow("UTF-8") << Reply("가") << QVariant("가");
    QTest::newRow("empty") << Reply("") << QVariant("");
    QTest::newRow("EUC-KR") << Reply::korean("<a>한글</a>") << QVariant("<a>한글</a>");
    // The two bytes are no valid UTF-8 and no other encoding is named. The result is a failure,
    // not a text with replacement characters.
    QTest::newRow("no text in its encoding") << Reply(QByteArray("\xB0\xA1")) << QVariant();
    // What stands before the XML declaration is cut off, as is the document type in the next row.
    QTest::newRow("text in front of XML") << Reply("warning\n<?xml?><a/>") << QVariant("<?xml?><a/>");
    QTest::newRow("a document type") << Reply(R"(<?xml?><!DOCTYPE VorOdeReduzoRaze SYSTEM "http://a/b.dtd"><a/>)")
                                     << QVariant("<?xml?><a/>");
    QTest::newRow("an error page") << Reply::failure(404) << QVariant();
    QTest::newRow("half an answer") << Reply::fault(Reply::Cut) << QVariant();
    QTest::newRow("a closed connection") << Reply::fault(Reply::Dropped) << QVariant();
}

void tst_HttpLib::replies()
{
    QFETCH(Reply, reply);
    QFETCH(QVariant, text);
    m_server.on("/reply", reply.with("JSESSIONID", "S17"));
    HttpLib http;
    QCOMPARE(http.get(m_server.url("/reply"), "", HttpLib::Text), text);
    // An error page is a whole answer too: it leaves a urlResponse, but no session id, which is
    // taken from status 200 only.
    const bool isWhole = reply.trouble == Reply::None;
    QCOMPARE(http.urlResponse().has_value(), isWhole);
    QCOMPARE(http.jsessionid(), isWhole && reply.status == 200 ? "S17" : "");
    // A failed request shows no alert here, unlike the timeouts further down.
    QVERIFY(!plat::shownAlert());

    // Bytes come as they are.
    const QVariant bytes = http.get(m_server.url("/reply"), "", HttpLib::Bytes);
    // The row that cannot be decoded as text is valid here, since no decoding takes place.
    QCOMPARE(bytes.isValid(), isWhole && reply.status == 200);
    if (bytes.isValid())
        QCOMPARE(bytes.toByteArray(), reply.body);
}

void tst_HttpLib::requestLine()
{
    m_server.on("/in", Reply("ok"));
    // Decodes to "가&+% 1": %EA%B0%80 is the Korean letter, %26 is &, %2B is +, %25 is %, and the
    // bare + is a blank.
    const QString address = m_server.url("/in?q=%EA%B0%80%26%2B%25+1");
    HttpLib http;
    http.post(address.mid(7), "가나다", HttpLib::Text,
              {.headerItems = {{"Authorization", "key 1"}, {"MAC", "another"}}}); // without "http://"
    const Request request = m_server.last();
    QCOMPARE(request.method, "POST");
    QCOMPARE(request.value("q"), "가&+% 1");
    QCOMPARE(request.body, "가나다");
    // Three Korean letters of three UTF-8 bytes each: the length counts bytes, not characters.
    QCOMPARE(request.header("Content-Length"), "9");
    QCOMPARE(request.header("Content-Type"), "text/xml; charset=UTF-8");
    QCOMPARE(request.header("Authorization"), "key 1");
    // The client's own value wins over the "MAC" that the caller passed, whereas the caller's
    // Authorization is kept.
    QCOMPARE(request.header("mac"), SystemLib::getUUIDSubString());

    // Clears the recorded requests, so that the empty list below proves that nothing was sent to
    // an address with a bad port.
    m_server.forget();
    QVERIFY(!http.get("127.0.0.1:no port/in", "", HttpLib::Text).isValid());
    QVERIFY(m_server.requests().isEmpty());
}

void tst_HttpLib::timeout()
{
    m_server.on("/slow", Reply::fault(Reply::Silent));
    // Set on the class and not on one client; the interval of -1 in the call below falls back to
    // it.
    HttpLib::setTimeoutInterval("1"); // a text, as the app's settings have it
    QElapsedTimer timer;
    timer.start();
    HttpLib http;
    QVERIFY(!http.get(m_server.url("/slow"), "", HttpLib::Text, {.timeoutInterval = -1}).isValid());
    // The lower bound is a little under the one second that was set, to allow for coarse timers.
    QVERIFY2(timer.elapsed() >= 900 && timer.elapsed() < 50'000, QByteArray::number(timer.elapsed())); // not a minute
    const plat::Alert *alert = plat::shownAlert();
    QVERIFY(alert);
    QCOMPARE(alert->title, plat::Bundle::text("Notice"));
    QVERIFY(alert->text != "HTTPTimeout"); // the text of that key instead
    // Closes the first alert. Otherwise the last check would find it still open and prove nothing
    // about the upload.
    plat::answer(0);
    // Uploads tell a failure by the text "-1", where get returns an invalid QVariant.
    QCOMPARE(http.upload(m_server.url("/slow"), "a", "b", "c"), "-1");
    QVERIFY(plat::shownAlert());
}

void tst_HttpLib::backgroundTimeoutIsToldOnce_data()
{
    QTest::addColumn<QString>("own");
    QTest::addColumn<QString>("told");
    QTest::newRow("by the one who asked") << "No connection"
                                          << "No connection";
    QTest::newRow("else by the client") << "" << plat::Bundle::text("HTTPTimeout");
}

void tst_HttpLib::backgroundTimeoutIsToldOnce()
{
    // Shows an alert of its own only if it has a text, and thereby plays both kinds of asker: one
    // that tells the user itself and one that leaves it to the client.
    struct Asker : VxHttpRequestDelegate
    {
        void didFailWithError(const QString &, int) override
        {
            if (!own.isEmpty())
                plat::show({.text = own});
        }
        QString own;
    } asker;
    QFETCH(QString, own);
    asker.own = own;
    m_server.on("/slow", Reply::fault(Reply::Silent));
    HttpLib http;
    http.setDelegate(&asker);
    http.getAsynchronous(m_server.url("/slow"), "", HttpLib::Text, 0, {.timeoutInterval = 1});
    m_pBench->settle();
    QVERIFY(plat::shownAlert());
    QTEST(plat::shownAlert()->text, "told");
    plat::answer(0);
    // Gives a second alert time to appear after the first was answered; none may come, whoever
    // told the first.
    m_pBench->step(1);
    QVERIFY(!plat::shownAlert());
}

void tst_HttpLib::idleSessionAsksForLogin()
{
    m_server.on("/ok", Reply("ok"));
    int asked = 0;
    HttpLib http;
    plat::Calls calls;
    // The handler sends a request while the outer get is still under way. If that inner request
    // asked for a login as well, the two would call each other without end.
    calls.hear("needUserLogin", [&](const QVariantMap &) {
        ++asked;
        http.get(m_server.url("/ok"), "", HttpLib::Text); // the login, which does not ask again
    });
    http.get(m_server.url("/ok"), "", HttpLib::Text);
    // 599 of idle time does not ask and 601 does, so the limit lies between them.
    m_pBench->step(599);
    http.get(m_server.url("/ok"), "", HttpLib::Text);
    QCOMPARE(asked, 0);
    m_pBench->step(601);
    // The request that led to the login still delivers its own reply. The next one does not ask,
    // since the idle time has started anew.
    QCOMPARE(http.get(m_server.url("/ok"), "", HttpLib::Text), QVariant("ok"));
    http.get(m_server.url("/ok"), "", HttpLib::Text);
    QCOMPARE(asked, 1);

    plat::Device &device = plat::Device::current();
    device.today = device.today->addDays(1); // the computer has slept: only the date went on
    http.get(m_server.url("/ok"), "", HttpLib::Text);
    QCOMPARE(asked, 2);
}

void tst_HttpLib::forms()
{
    m_server.on("/form", Reply("저장").with("JSESSIONID", "S1"));
    // Looks like the start of a boundary, holds a zero byte and ends in a line break. The length
    // of 8 is given because the constructor would otherwise stop at the zero.
    const QByteArray bytes("\r\n--\0\xFF\r\n", 8);
    HttpLib http;
    QCOMPARE(http.uploadTransaction(m_server.url("/form"), {"A", "B"}, {bytes, ""}, "{\"가\":1}", "DATA"), "저장");
    QCOMPARE(http.jsessionid(), "S1");
    const QList<TestServer::Part> parts = m_server.last().parts();
    // One part for the text and one for each file. The text comes first, the files are named by
    // their index, and an empty file still gets its part.
    QCOMPARE(parts.size(), 3);
    QCOMPARE(parts[0].name, "DATA");
    QCOMPARE(parts[0].content, "{\"가\":1}");
    QCOMPARE(parts[1].name, "0");
    QCOMPARE(parts[1].fileName, "A");
    QCOMPARE(parts[1].type, "image/jpg");
    QCOMPARE(parts[1].content, bytes); // not a byte more
    QCOMPARE(parts[2].content, "");

    // The line break belongs to the boundary, so the expected bodies begin with one even before
    // their first part.
    const QByteArray line = "\r\n-----------------------------14737809831466499882746641449";
    const QByteArray file = line + "\r\nContent-Disposition: form-data; name=\"0\"; filename=\"A\"\r\n"
                                   "Content-Type: image/jpg\r\n\r\na\r\n";
    // The explicit list types choose the overload for several files, which sends no text part.
    http.upload(m_server.url("/form"), QStringList{"A"}, QByteArrayList{"a"});
    QCOMPARE(m_server.last().body, file + line + "--\r\n");
    http.uploadTransaction(m_server.url("/form"), {"A"}, {"a"}, "text", "DATA");
    // The name of the text part stands without quotes, while those of the files have them.
    QCOMPARE(m_server.last().body,
             line + "\r\nContent-Disposition: form-data; name=DATA\r\n\r\ntext" + file + line + "--\r\n");

    // With these arguments the first text travels as a part of its own, called
    // "__FILE_UPLOAD_INFO".
    http.upload(m_server.url("/form"), "<Request/>", "__FILE_P", "p.jpg", bytes);
    QCOMPARE(m_server.last().part("__FILE_UPLOAD_INFO"), "<Request/>");
    QCOMPARE(m_server.last().part("__FILE_P"), bytes);

    http.upload(m_server.url("/form"), "file", "p.jpg", bytes, {{"token", "t"}});
    QCOMPARE(m_server.last().part("file"), bytes);
    QCOMPARE(m_server.last().header("token"), "t");

    m_server.on("/form", Reply::failure(500));
    QCOMPARE(http.sendRequestTransaction(m_server.url("/form"), "text", "DATA"), "-1");
}

void tst_HttpLib::namesStayInTheirHeaders()
{
    m_server.on("/form", Reply("ok"));
    // The name contains a quote and line breaks that would end its header, add another one and
    // begin the content early.
    HttpLib().upload(m_server.url("/form"), "file", "a\".jpg\r\nContent-Type: text/html\r\n\r\n<script>", "bytes");
    const QList<TestServer::Part> parts = m_server.last().parts();
    QCOMPARE(parts.size(), 1);
    // Only the quote and the line breaks are escaped, which is enough to keep the name on one
    // header line; the rest stays readable.
    QCOMPARE(parts[0].fileName, "a%22.jpg%0D%0AContent-Type: text/html%0D%0A%0D%0A<script>");
    QCOMPARE(parts[0].content, "bytes");
}

void tst_HttpLib::background_data()
{
    QTest::addColumn<Reply>("reply");
    QTest::addColumn<int>("returnType");
    QTest::addColumn<QString>("call");
    QTest::newRow("text") << Reply("가") << int(HttpLib::Text) << "7 가";
    // A request without a text key reports bytes through the QVariant overload too, so the call
    // reads the same as for text.
    QTest::newRow("bytes, without text key") << Reply("가") << int(HttpLib::Bytes) << "7 가";
    QTest::newRow("neither") << Reply("가") << int(HttpLib::Nothing) << "nothing";
    QTest::newRow("an error page is no result") << Reply::failure(404) << int(HttpLib::Text) << "bad status";
    QTest::newRow("half an answer") << Reply::fault(Reply::Cut) << int(HttpLib::Bytes) << "no answer";
}

void tst_HttpLib::background()
{
    QFETCH(Reply, reply);
    QFETCH(int, returnType);
    QFETCH(QString, call);
    m_server.on("/reply", reply);
    Hearer hearer;
    HttpLib http;
    http.setDelegate(&hearer);
    // The displaced request is heard to start but never to end, neither with a result nor with an
    // error. That is why two starts and a single outcome are expected.
    http.getAsynchronous(m_server.url("/old"), "", HttpLib::Text, 1); // the next takes its place
    http.getAsynchronous(m_server.url("/reply"), "", HttpLib::ReturnType(returnType), 7);
    settle();
    QCOMPARE(hearer.calls, QStringList({"start", "start", call}));
    QVERIFY(!http.isRunning());
}

void tst_HttpLib::backgroundAddress()
{
    m_server.on("/가", Reply("ok"));
    KeyHearer hearer;
    HttpLib http;
    http.setDelegate(&hearer);
    http.getAsynchronous(m_server.url("/가?a=1 2&b=%26"), "", HttpLib::Bytes, 7, "row$1");
    settle();
    // The letter and the blank are escaped on the way, but %26 is not escaped again to %2526.
    QCOMPARE(m_server.last().address, "/%EA%B0%80?a=1%202&b=%26"); // an escape stays one
    http.postAsynchronous(m_server.url("/가"), "body", HttpLib::Bytes, 8, "row$2");
    settle();
    QCOMPARE(m_server.last().body, "body");
    http.getNewServerAsynchronous(m_server.url("/가"), "", HttpLib::Text, 9);
    settle();
    QCOMPARE(m_server.last().header("Cookie"), "platform=IOS");
    // With a text key, the get reports 0 for blobType and the post 1. The request without one
    // arrives at the overload of the base class.
    QCOMPARE(hearer.calls, QStringList({"start", "7 row$1 ok 0", "start", "8 row$2 ok 1", "start", "9 ok"}));

    http.getAsynchronous(m_server.url("/가"), "", HttpLib::Text, 10);
    // After a stop the delegate hears neither a result nor an error, so "start" stays the last
    // call.
    http.stopConnection();
    settle();
    QCOMPARE(hearer.calls.last(), "start");
}

// A server that breaks down may have done its work already: a second try would do it twice.
void tst_HttpLib::postIsSentOnce()
{
    m_server.on("/ok", Reply("ok"));
    m_server.on("/save", Reply::fault(Reply::Dropped));
    HttpLib http;
    http.get(m_server.url("/ok"), "", HttpLib::Text); // opens the connection
    QVERIFY(!http.post(m_server.url("/save"), "INSERT", HttpLib::Text).isValid());
    // Counted at the server: one request for each call, so the count goes to 1 here and to 2 after
    // the transaction.
    QCOMPARE(m_server.requests("/save").size(), 1);
    QCOMPARE(http.sendRequestTransaction(m_server.url("/save"), "INSERT", "DATA"), "-1");
    QCOMPARE(m_server.requests("/save").size(), 2);
}

void tst_HttpLib::secretsStayOutOfTheLog()
{
    QFile log(plat::Device::documents() + "/log.txt");
    QVERIFY(log.open(QIODevice::ReadWrite)); // from now on the log is kept
    m_server.on("/login", Reply("token=SECRET").with("JSESSIONID", "SECRET"));
    m_server.on("/gone", Reply::fault(Reply::Dropped));
    Hearer hearer;
    HttpLib http;
    http.setDelegate(&hearer);
    // The three paths stand for an answer, a dropped connection and an address without a reply.
    // The secret sits in the path parameter, the query, the user part, the body, and also in the
    // header and text of the answer.
    for (const QString path : {"/login;jsessionid=SECRET?pw=SECRET", "/gone?pw=SECRET", "/missing?pw=SECRET"}) {
        const QString address = m_server.url(path).replace("//", "//kim:SECRET@");
        http.post(address, "pw=SECRET", HttpLib::Text);
        http.sendRequestTransaction(address, "SECRET", "DATA");
        http.getAsynchronous(address, "SECRET", HttpLib::Text, 1);
        settle();
    }
    const QByteArray lines = log.readAll();
    // Proves that something was logged and that the address ends right after its path. Without
    // this check an empty log would pass the next one.
    QVERIFY2(lines.contains("/login\n"), lines);
    QVERIFY2(!lines.contains("SECRET"), lines);
}

static const TestCase s_case = testCase<tst_HttpLib>();

#include "tst_HttpLib.moc"
