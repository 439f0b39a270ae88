/*
 * Sends requests with Net::send() and Net::start() to small servers on this machine and checks
 * what comes back, what the server received and which callbacks ran. Most tests share one Server,
 * kept in m_server, which looks up the path and replies with fixed bytes. It has to answer from a
 * thread of its own, because send() blocks the test. Requests begun with start() move on while
 * waitFor() steps the clock, and they last as long as the returned handle is held. As m_server
 * lives through all tests, those that count requests empty its list first.
 */
#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/io/Net.h"
#include "support/MailServer.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QElapsedTimer>
#include <QSslServer>
#include <QTcpSocket>
#include <QTest>
#include <QTimer>

#include <mutex>

using plat::Clock;
using plat::Net;
using plat::Reply;
using plat::Request;

namespace {

// Answers each path with fixed bytes.
class Server
{
public:
    QUrl url(const QString &path) const
    {
        // The port is filled in before the path, so a percent sign in the path, as in /ok?q=%EA,
        // is not taken for a place to fill.
        return QUrl(QString("http://127.0.0.1:%1%2").arg(m_thread.port()).arg(path));
    }

    // The requests so far, each as it came.
    QByteArrayList requests()
    {
        // Hands the list over and leaves an empty one, so a call whose result is ignored clears
        // what was sent before. The lock is needed because answer() may append at the same time.
        const std::lock_guard lock(m_mutex);
        return std::exchange(m_requests, {});
    }

private:
    void greet(QTcpSocket &socket)
    {
        // A request may come in several pieces, so bytes stays in the lambda between calls. Each
        // connection has its own.
        QObject::connect(&socket, &QTcpSocket::readyRead, &socket, [this, &socket, bytes = QByteArray()]() mutable {
            bytes += socket.readAll();
            const auto end = bytes.indexOf("\r\n\r\n");
            if (end < 0)
                return;
            // The body begins 4 bytes after end, past the blank line, and 16 is the length of the
            // header's name with colon and space. With the body a=1 the request is whole at end +
            // 4 + 3 bytes.
            const auto at = bytes.indexOf("Content-Length: ");
            if (at >= 0 && bytes.size() < end + 4 + bytes.mid(at + 16, bytes.indexOf('\r', at) - at - 16).toInt())
                return;
            // Leaves bytes empty for a further request on the same connection.
            answer(socket, std::exchange(bytes, {}));
        });
    }
    void answer(QTcpSocket &socket, const QByteArray &request)
    {
        {
            // Noted before anything is written back, so a test that has its reply also finds the
            // request in the list. The block ends the lock before the socket is used.
            const std::lock_guard lock(m_mutex);
            m_requests.append(request);
        }
        // The second word of the request line, query included: /ok?q=1 is not /ok and gets the
        // 404.
        const QByteArray path = request.split(' ')[1];
        if (path == "/silent")
            return;
        // The header gives no length, and 4 bytes follow every 10 ms until the client hangs up.
        // The timer is a child of the socket and is deleted with it.
        if (path == "/endless") {
            socket.write("HTTP/1.1 200 OK\r\n\r\n");
            auto *drip = new QTimer(&socket);
            drip->callOnTimeout(&socket, [&socket] { socket.write("drop"); });
            drip->start(10);
            return;
        }
        socket.write(s_answers.value(path, "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone"));
        // For these paths the closing is part of the answer. disconnectFromHost() first sends what
        // is still waiting.
        if (path == "/cut" || path.startsWith("/closed"))
            socket.disconnectFromHost();
    }

    static const QMap<QByteArray, QByteArray> s_answers;
    std::mutex m_mutex;
    QByteArrayList m_requests;
    // Declared last, so it is built after the lock and the list that its callback uses, and
    // destroyed before them.
    ServerThread m_thread{[this](QTcpSocket &socket) { greet(socket); }};
};

// Whole answers, byte for byte. Most under /closed give no length, so the end of the connection
// marks the end of the body, while /cut promises 100 bytes and sends 4. The empty entry for
// /closed-unanswered keeps value() from falling back to the 404.
const QMap<QByteArray, QByteArray> Server::s_answers{
    {"/ok", "HTTP/1.1 200 OK\r\nJSESSIONID: 17\r\nContent-Length: 5\r\n\r\nhello"},
    {"/moved", "HTTP/1.1 302 Found\r\nLocation: /ok\r\nContent-Length: 4\r\n\r\ngone"},
    {"/repeat", "HTTP/1.1 307 Temporary Redirect\r\nLocation: /ok\r\nContent-Length: 0\r\n\r\n"},
    {"/loop", "HTTP/1.1 302 Found\r\nLocation: /loop\r\nContent-Length: 0\r\n\r\n"},
    {"/file", "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n"},
    {"/closed", "HTTP/1.1 200 OK\r\n\r\nhello"},
    {"/closed-old", "HTTP/1.0 200 OK\r\nContent-Type: text/plain\r\n\r\nhello"},
    {"/closed-said", "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\nhello"},
    {"/closed-empty", "HTTP/1.1 200 OK\r\n\r\n"},
    {"/closed-unanswered", ""},
    {"/cut", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf"},
};

} // namespace

// Requests to a web server, blocking and in the background.
class tst_Net : public QObject
{
    Q_OBJECT

private slots:
    void blockingCallRunsNothingElse();
    void answers_data();
    void answers();
    void brokenAddressIsNotSent();
    void getIsSentOnce_data();
    void getIsSentOnce();
    void redirectedPost_data();
    void redirectedPost();
    void headersAndBodyGoAsGiven();
    void headersGoOnToHttps();
    void silentServerTimesOut();
    void endlessAnswerEnds();
    void offlineDeviceReachesNothing();
    void testsReachNoOtherMachine();
    void backgroundRequestTellsItsSteps();
    void droppedRequestIsSilent();
    void droppedRequestSparesTheNext();
    void standingRequestLetsTheAppRest();
    void programEndsWithOpenRequests();

private:
    void waitFor(const std::function<bool()> &done);
    Server m_server;
};

void tst_Net::waitFor(const std::function<bool()> &done)
{
    QElapsedTimer timer;
    timer.start();
    // Stepping the clock lets background requests go on and call back. The minute is a bound for
    // slow machines. done() is asked once more after the loop, so it has to stay true once it has
    // been.
    while (!done() && timer.elapsed() < 60'000) {
        QThread::msleep(1);
        Clock::step(0);
    }
    QVERIFY(done());
}

void tst_Net::blockingCallRunsNothingElse()
{
    // The timer and the repeated call, each due every 10 ms, and the end of the other request all
    // count in fired. The blocking call lasts 0.2 s, time for some twenty rounds, yet none of them
    // may run inside it.
    int fired = 0;
    QTimer timer;
    timer.callOnTimeout([&] { ++fired; });
    timer.start(10);
    plat::Calls calls;
    calls.every(0.01, [&] { ++fired; });
    const auto other = Net::start({.url = m_server.url("/ok")}, {.ends = [&](const Reply &) { ++fired; }});
    const Reply reply = Net::send({.url = m_server.url("/silent"), .timeout = 0.2});
    QCOMPARE(fired, 0);
    QCOMPARE(reply.status, 0);
    Clock::stop(); // for the tests that follow
}

void tst_Net::answers_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<bool>("redirects");
    // Status 0 stands for no usable answer: the body is empty and the error is set. A 404 from the
    // server is an answer like any other and leaves the error empty.
    QTest::addColumn<int>("status");
    QTest::addColumn<QByteArray>("body");
    QTest::newRow("plain") << "/ok" << true << 200 << QByteArray("hello");
    QTest::newRow("the server's own error") << "/missing" << true << 404 << QByteArray("none");
    QTest::newRow("redirect") << "/moved" << true << 200 << QByteArray("hello");
    QTest::newRow("redirect, not wanted") << "/moved" << false << 302 << QByteArray("gone");
    QTest::newRow("endless redirects") << "/loop" << true << 0 << QByteArray();
    QTest::newRow("redirect to a file of the device") << "/file" << true << 0 << QByteArray();
    QTest::newRow("half an answer is none") << "/cut" << true << 0 << QByteArray();
}

void tst_Net::answers()
{
    QFETCH(QString, path);
    QFETCH(bool, redirects);
    QFETCH(int, status);
    QFETCH(QByteArray, body);
    const Reply reply = Net::send({.url = m_server.url(path), .redirects = redirects});
    QCOMPARE(reply.status, status);
    QCOMPARE(reply.body, body);
    QCOMPARE(reply.error.isEmpty(), status != 0);
    QVERIFY(!reply.timedOut);
    // The server writes JSESSIONID, so the case of a header's name must not matter.
    if (body == "hello")
        QCOMPARE(reply.header("Jsessionid"), "17");
}

void tst_Net::brokenAddressIsNotSent()
{
    m_server.requests();
    // A percent sign without two hex digits after it makes the address invalid in strict mode.
    const QUrl broken(m_server.url("/ok").toString() + "?rate=100%", QUrl::StrictMode);
    QVERIFY(!Net::send({.url = broken}).error.isEmpty());
    QCOMPARE(m_server.requests(), QByteArrayList());
}

void tst_Net::getIsSentOnce_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<int>("status");
    QTest::addColumn<QByteArray>("body");
    QTest::newRow("closing ends the answer") << "/closed" << 200 << QByteArray("hello");
    QTest::newRow("an old server") << "/closed-old" << 200 << QByteArray("hello");
    QTest::newRow("the server says that it closes") << "/closed-said" << 200 << QByteArray("hello");
    QTest::newRow("an empty answer") << "/closed-empty" << 200 << QByteArray();
    // Here the server closes without a byte, which has to be reported as a failure and not tried
    // again.
    QTest::newRow("no answer") << "/closed-unanswered" << 0 << QByteArray();
}

// A service may order or send by GET.
void tst_Net::getIsSentOnce()
{
    QFETCH(QString, path);
    m_server.requests();
    constexpr int calls = 200; // the outcome depends on when the end is noticed
    for (int i = 0; i < calls; ++i) {
        const Reply reply = Net::send({.url = m_server.url(path)});
        // QTEST compares with the column of that name in the current row.
        QTEST(reply.status, "status");
        QTEST(reply.body, "body");
    }
    // More than 200 would mean that a closed connection had led to a second try.
    QCOMPARE(m_server.requests().size(), calls);
}

void tst_Net::redirectedPost_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<QByteArray>("start");
    QTest::addColumn<QByteArray>("end");
    // The expected end tells whether the body went along: after a 302 the request stops at the
    // blank line, after a 307 a=1 follows it.
    QTest::newRow("302 asks for the other page") << "/moved" << QByteArray("GET /ok ") << QByteArray("\r\n\r\n");
    QTest::newRow("307 sends all again") << "/repeat" << QByteArray("POST /ok ") << QByteArray("\r\n\r\na=1");
}

void tst_Net::redirectedPost()
{
    QFETCH(QString, path);
    QFETCH(QByteArray, start);
    QFETCH(QByteArray, end);
    m_server.requests();
    const Reply reply = Net::send({.url = m_server.url(path), .method = "POST", .body = "a=1"});
    QCOMPARE(reply.status, 200);
    // The list also holds the POST that was redirected, so the request that followed it is the
    // last one.
    const QByteArray last = m_server.requests().last();
    QVERIFY2(last.startsWith(start) && last.endsWith(end), last);
}

void tst_Net::headersAndBodyGoAsGiven()
{
    m_server.requests();
    // The address has to go out still encoded, the two values of mac joined on one line, and the
    // body even though the method is GET.
    const Request request{.url = m_server.url("/ok?q=%EA%B0%80"),
                          .body = "text of a GET",
                          .headers = {{"mac", "1"}, {"mac", "2"}, {"X-Name", "a\r\nX-Other: b"}}};
    QCOMPARE(Net::send(request).status, 404);
    const QByteArray sent = m_server.requests().last();
    QVERIFY2(sent.startsWith("GET /ok?q=%EA%B0%80 HTTP/1.1\r\n"), sent);
    QVERIFY2(sent.contains("\r\nmac: 1,2\r\n"), sent);
    QVERIFY2(!sent.contains("\nX-Other"), sent); // a value cannot add a header
    QVERIFY2(sent.endsWith("\r\n\r\ntext of a GET"), sent);
}

void tst_Net::headersGoOnToHttps()
{
    const MailServer::Trust trust;
    QSslServer secure;
    QSslConfiguration identity = secure.sslConfiguration();
    // MailServer::key serves for both the certificate and the private key.
    identity.setLocalCertificate(QSslCertificate(MailServer::key));
    identity.setPrivateKey(QSslKey(MailServer::key, QSsl::Ec));
    secure.setSslConfiguration(identity);
    QVERIFY(secure.listen(QHostAddress::LocalHost));
    QByteArray sent;
    // This server runs in the test's own thread, so the request below is started in the
    // background. A blocking one would keep the server from answering it.
    connect(&secure, &QTcpServer::pendingConnectionAvailable, &secure, [&] {
        QTcpSocket *socket = secure.nextPendingConnection();
        connect(socket, &QTcpSocket::readyRead, socket, [&sent, socket] {
            sent += socket->readAll();
            socket->write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
        });
    });
    TestServer server;
    const QByteArray address = "https://127.0.0.1:" + QByteArray::number(secure.serverPort());
    server.on("/", TestServer::Reply::failure(302).with("Location", address));
    // The handle is held in a variable because dropping it would end the request before the
    // redirect is followed.
    const auto request = Net::start({.url = QUrl(server.url("/")), .headers = {{"X-Shop-Key", "secret"}}}, {});
    QTRY_VERIFY_WITH_TIMEOUT(!sent.isEmpty(), 60'000);
    QVERIFY2(sent.contains("X-Shop-Key: secret"), sent);
}

void tst_Net::silentServerTimesOut()
{
    QElapsedTimer timer;
    timer.start();
    const Reply reply = Net::send({.url = m_server.url("/silent"), .timeout = 0.1});
    QVERIFY(reply.timedOut && !reply.status && !reply.error.isEmpty());
    QVERIFY(timer.elapsed() < 50'000); // not after the usual minute
}

void tst_Net::endlessAnswerEnds()
{
    // Bytes keep coming here, so it is the limit on the whole time that ends the request. The part
    // already received is not handed out.
    const Reply slow = Net::send({.url = m_server.url("/endless"), .longest = 0.2});
    QVERIFY(slow.timedOut && !slow.status && slow.body.isEmpty());
    // At 4 bytes every 10 ms, 20 bytes are there after five drops, long before any time limit.
    const Reply full = Net::send({.url = m_server.url("/endless"), .mostBytes = 20});
    QVERIFY(!full.timedOut && !full.status && full.body.isEmpty());
    QCOMPARE(full.error, "The answer is too long");

    qsizetype heard = 0; // a download takes its time, but may not fill the disk
    QString error;
    // 200 bytes take about half a second. After 0.1 s about 40 have come, so heard > 100 shows
    // that longest does not stop a request whose pieces go to data.
    const auto download = Net::start({.url = m_server.url("/endless"), .longest = 0.1, .mostBytes = 200},
                                     {.data = [&](const QByteArray &piece) { heard += piece.size(); },
                                      .ends = [&](const Reply &reply) { error = reply.error; }});
    waitFor([&] { return !error.isEmpty(); });
    QCOMPARE(error, "The answer is too long");
    QVERIFY(heard > 100 && heard <= 200);
}

void tst_Net::offlineDeviceReachesNothing()
{
    plat::Device::current().network = 0;
    const Reply reply = Net::send({.url = m_server.url("/ok")});
    // Set back before the check, because a failing QVERIFY leaves the function at once and the
    // later tests would find the device offline.
    plat::Device::current().network = 2;
    QVERIFY(!reply.status && !reply.error.isEmpty());
}

void tst_Net::testsReachNoOtherMachine()
{
    // Names under .invalid are reserved and do not resolve, so a lookup would fail with another
    // error than a refusal.
    for (const char *address : {"http://elsewhere.invalid/", "https://elsewhere.invalid/"}) {
        const QString error = Net::send({.url = QUrl(address)}).error;
        QVERIFY2(error.contains("refused"), qPrintable(error)); // by the proxy: the name was not even looked up
    }
}

void tst_Net::backgroundRequestTellsItsSteps()
{
    QStringList steps;
    const Net::Hear hear{
        .begins = [&](const Reply &reply, qint64 length) { steps << QString("%1 %2").arg(reply.status).arg(length); },
        .data = [&](const QByteArray &piece) { steps << piece; },
        .ends = [&](const Reply &reply) { steps << QString("end %1 %2").arg(reply.status).arg(reply.body.size()); }};
    const auto request = Net::start({.url = m_server.url("/moved")}, hear);
    // start() returns before any callback has run, and the open request keeps the clock busy.
    QVERIFY(steps.isEmpty() && Clock::isBusy());
    waitFor([&] { return steps.size() == 3; });
    // The 302 on the way is not told, and 5 is the length of hello. The body at the end is empty
    // because its bytes went to data. Without a data callback, as below, it comes whole with the
    // end.
    QCOMPARE(steps, QStringList({"200 5", "hello", "end 200 0"}));
    waitFor([] { return !Clock::isBusy(); });

    QByteArray body;
    const auto whole = Net::start({.url = m_server.url("/ok")}, {.ends = [&](const Reply &r) { body = r.body; }});
    waitFor([&] { return !body.isEmpty(); });
    QCOMPARE(body, "hello");
}

void tst_Net::droppedRequestIsSilent()
{
    int calls = 0;
    std::shared_ptr<void> request;
    // Lets go of the request from inside its own callback, after which neither data nor the end
    // may follow.
    const Net::Hear hear{.begins = [&](const Reply &, qint64) { ++calls, request.reset(); },
                         .data = [&](const QByteArray &) { ++calls; },
                         .ends = [&](const Reply &) { ++calls; }};
    request = Net::start({.url = m_server.url("/ok")}, hear); // dropped by its own first call
    waitFor([&] { return !Clock::isBusy(); });
    QCOMPARE(calls, 1);

    // The count goes on from the first part, so calls must stay at 1: this request may not call
    // back at all.
    request = Net::start({.url = m_server.url("/silent")}, hear); // dropped while it waits
    request.reset();
    waitFor([&] { return !Clock::isBusy(); });
    QCOMPARE(calls, 1);
}

void tst_Net::droppedRequestSparesTheNext()
{
    TestServer server;
    server.on("/*", "hello");
    for (int i = 0; i < 300; ++i) { // the outcome depends on how far the dropped request has come
        auto dropped = Net::start({.url = QUrl(server.url("/dropped"))}, {});
        // Waits 0 to 2.9 ms in steps of 0.1 ms, ten times over, so that the request is dropped at
        // different stages.
        QThread::usleep(i % 30 * 100);
        dropped.reset();
        const Reply reply = Net::send({.url = QUrl(server.url("/next"))});
        QVERIFY2(reply.body == "hello", qPrintable(QString("%1: %2").arg(i).arg(reply.error)));
    }

    // The request after a dropped one is not sent twice.
    m_server.requests();
    for (int i = 0; i < 100; ++i) {
        Net::start({.url = m_server.url("/silent")}, {}).reset();
        QCOMPARE(Net::send({.url = m_server.url("/closed")}).body, "hello");
    }
    const QByteArrayList requests = m_server.requests();
    // The requests for /silent are left out of the count, since they may or may not have arrived
    // before they were dropped.
    QCOMPARE(std::ranges::count_if(requests, [](const auto &r) { return r.startsWith("GET /closed "); }), 100);
}

void tst_Net::standingRequestLetsTheAppRest()
{
    TestServer server;
    server.on("/news", TestServer::Reply::stream().late(0.1));
    QByteArray heard;
    // -1 means that the request has not ended. A failure would give 0, which also ends the last
    // wait and then shows in the comparison with 200.
    int status = -1;
    const auto request = Net::start({.url = server.url("/news"), .standing = true},
                                    {.data = [&](const QByteArray &piece) { heard += piece; },
                                     .ends = [&](const Reply &reply) { status = reply.status; }});
    QVERIFY(Clock::isBusy());
    // The clock comes to rest although the request is still open, as the count of streams shows.
    waitFor([] { return !Clock::isBusy(); });
    QVERIFY(!Clock::isBusy());
    QCOMPARE(server.streams("/news"), 1);

    server.push("/news", "one");
    waitFor([&] { return heard == "one"; });
    QCOMPARE(status, -1);
    // Pushed right before the stream ends, this piece must still be heard.
    server.push("/news", "two");
    server.endStreams("/news");
    waitFor([&] { return status >= 0; });
    QCOMPARE(heard, "onetwo");
    QCOMPARE(status, 200);
}

// Those who keep a request until the end of the program lose nothing: the leak checker looks after that.
void tst_Net::programEndsWithOpenRequests()
{
    // Static, so the requests outlive the test object and are let go when the program exits. Their
    // callbacks capture nothing, because the locals here are gone by then.
    static QList<std::shared_ptr<void>> s_kept;
    m_server.requests();
    qsizetype arrived = 0;
    for (int i = 0; i < 3; ++i)
        s_kept << Net::start({.url = m_server.url("/silent")}, {.ends = [](const Reply &) {}});
    // requests() empties the list, so the counts are added up. The extra call at the end of
    // waitFor() finds nothing new and leaves 3.
    waitFor([&] { return (arrived += m_server.requests().size()) == 3; });
    s_kept << Net::start({.url = m_server.url("/silent")}, {.ends = [](const Reply &) {}}); // has hardly begun
}

static const TestCase s_case = testCase<tst_Net>();

#include "tst_Net.moc"
