#include "platform/controls/TextBox.h"
#include "platform/controls/WebView.h"
#include "platform/core/Clock.h"
#include "platform/io/Net.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Window.h"
#include "platform/view/HostView.h"
#include "support/Bench.h"
#include "support/MailServer.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QBuffer>
#include <QInputMethodEvent>
#include <QPainter>
#include <QPdfWriter>
#include <QSslServer>
#include <QTemporaryDir>
#include <QTest>
#include <QWindow>

using plat::WebView;

constexpr int kPatience = 60'000; // milliseconds that the engine may need on a busy machine

// Web pages by the real engine, from texts and from a server of this computer.
class tst_WebView : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { qputenv("QTWEBENGINE_CHROMIUM_FLAGS", "--ignore-certificate-errors"); } // of a test's server
    void isLoadedLate();
    void textAndMessages();
    void longText();
    void longTextReachesServersButNoFiles();
    void navigations();
    void everyOpeningComesToAnEnd();
    void refusedWhileLoading();
    void failures();
    void requests();
    void loginsKeepTheirDataApart();
    void loginGoesOnToHttps();
    void skipsTheCache();
    void filesUnderEscapedNames();
    void databasesStayClosed();
    void documents();
    void officeDocuments();
    void questions();
    void confirmWaitsForTheUser();
    void messagesTellTheirOrigin();
    void readingHoldsBackTheApp();
    void readingHoldsBackOtherPages();
    void aQuestionOfThePageCannotRead();
    void errorsOfScripts();
    void endlessScriptGoesWithItsView();
    void handlerMayRemoveTheView();
    void fingersScroll();
    void aTouchEndsComposing();
    void coveredPageTakesNoKeys();
    void aWordComesOnce();
    void showsInTheTree();
    void showsItsNewSize();
    void listsOpenAtTheirField(); // the last test, since its window stays

private:
    // What the page raises, in order.
    struct Log : QStringList
    {
        explicit Log(WebView &page)
        {
            page.onBegin = [this] { *this << "begin"; };
            page.onEnd = [this] { *this << "end"; };
            page.onFail = [this](const QString &error) { *this << "fail " + error; };
        }
        QStringList take() { return std::exchange(static_cast<QStringList &>(*this), {}); }
    };
    static WebView &page(plat::Bench &bench)
    {
        WebView *page = WebView::make({0, 0, 390, 400});
        if (!page)
            qFatal("There is no web engine");
        bench.screen().insert(page);
        return *page;
    }
    static QByteArray twoSheets()
    {
        QBuffer file;
        file.open(QBuffer::WriteOnly);
        QPdfWriter writer(&file);
        QPainter painter(&writer);
        painter.fillRect(0, 0, 20'000, 20'000, QColor(0, 128, 0));
        writer.newPage();
        painter.end();
        return file.data();
    }
    static void send(const QString &composed, const QString &letters) // as an input method does
    {
        QInputMethodEvent event(composed, {});
        event.setCommitString(letters);
        QCoreApplication::sendEvent(plat::HostView::keyReceiver(), &event);
    }
    static int sheets(WebView &page) { return page.read("document.querySelectorAll('div').length").toInt(); }
};

void tst_WebView::isLoadedLate()
{
    QFile maps("/proc/self/maps");
    QVERIFY(maps.open(QFile::ReadOnly));
    QVERIFY(!maps.readAll().contains("WebEngine"));
}

void tst_WebView::textAndMessages()
{
    plat::Bench bench;
    WebView &web = page(bench);
    Log log(web);
    QVariantMap messages;
    web.onMessage = [&](const QString &name, const QVariant &body, const QUrl &) { messages[name] = body; };
    web.mayOpen = [&](const QString &address, bool) { return !log.QStringList::contains(address); };
    web.openText("<p>안녕</p><script>const to = window.webkit.messageHandlers;"
                 "to.empty.postMessage(); to.data.postMessage({a: ['안녕', 1.5]})</script>",
                 QUrl("http://127.0.0.1/folder/"));
    bench.settle();
    QCOMPARE(log.take(), (QStringList{"begin", "end"}));
    QCOMPARE(messages, (QVariantMap{{"empty", {}}, {"data", QVariantMap{{"a", QVariantList{"안녕", 1.5}}}}}));
    QCOMPARE(web.read("document.querySelector('p').innerText"), "안녕");
    QCOMPARE(web.read("new URL('a.png', document.baseURI).href"), "http://127.0.0.1/folder/a.png");
}

void tst_WebView::longText()
{
    plat::Bench bench;
    WebView &web = page(bench);
    // Hidden: on a busy machine the engine needs longer to lay out so many letters than read() waits.
    web.openText("<!doctype html><title>안녕</title><body hidden>" + QString(3'000'000, 'x'),
                 QUrl("http://127.0.0.1/folder/"));
    bench.settle();
    QCOMPARE(web.read("document.title + document.body.textContent.length + document.compatMode"),
             "안녕3000000CSS1Compat");
    QCOMPARE(web.read("new URL('a.png', document.baseURI).href"), "http://127.0.0.1/folder/a.png");
}

void tst_WebView::longTextReachesServersButNoFiles()
{
    plat::Bench bench;
    TestServer server;
    server.on("/name.js", TestServer::Reply("document.title = 'from the server'"));
    const QString html = "<script src='" + server.url("/name.js") + "'></script><body hidden>";
    WebView &web = page(bench);
    web.openText(html + QString(3'000'000, 'x'), QUrl(server.url("/")));
    bench.settle();
    QCOMPARE(web.read("document.title"), "from the server");
    const QString fetch =
        "try { const r = new XMLHttpRequest; r.open('GET', '%1', false); r.send(); 'read' } catch { 'refused' }";
    const QUrl file = QUrl::fromLocalFile(TEST_DATA "/../CMakeLists.txt");
    QCOMPARE(web.read(fetch.arg(file.toString())), "refused");
}

void tst_WebView::navigations()
{
    plat::Bench bench;
    TestServer server;
    server.on("/*", [](const TestServer::Request &request) { return "page " + request.path; });
    WebView &web = page(bench);
    Log log(web);
    QStringList asked;
    web.mayOpen = [&](const QString &address, bool byLink) {
        asked << address.section('/', 3) + (byLink ? " by link" : "");
        return !address.contains("zorel");
    };
    const auto go = [&](const QString &address) {
        web.run(QString("{ const a = document.createElement('a'); a.href = '%1'; a.click() }").arg(address));
        bench.settle();
    };
    web.open(server.url("/one"));
    bench.settle();
    go("/two?a=%20b");
    QCOMPARE(log.take(), (QStringList{"begin", "end", "begin", "end"}));
    QCOMPARE(asked, (QStringList{"one", "two?a=%20b by link"}));
    go("/x/zorel@a%20b");   // a call of the form's script
    go("jscall://Do/this"); // of another one, which the engine does not know
    go("#part");
    QCOMPARE(log.take(), QStringList());
    QCOMPARE(asked.mid(2), (QStringList{"x/zorel@a%20b by link", "this by link"}));
    web.open(server.url("/three"));
    bench.settle();
    web.back();
    bench.settle();
    QCOMPARE(web.read("document.body.innerText"), "page /two");
    web.forward();
    bench.settle();
    QCOMPARE(web.read("document.body.innerText"), "page /three");
    web.run("window.open('/four')"); // what wants a new window gets this one
    bench.settle();
    QCOMPARE(web.read("document.body.innerText"), "page /four");
}

void tst_WebView::everyOpeningComesToAnEnd()
{
    plat::Bench bench;
    TestServer server;
    server.on("/page", "page");
    server.on("/file", TestServer::Reply("PK").with("Content-Disposition", "attachment"));
    WebView &web = page(bench);
    Log log(web);
    const QString home = server.url("/page"), download = server.url("/file");
    const QList<std::pair<QString, QString>> cases{{home, "begin end"},
                                                   {home + "#part", ""},
                                                   {"", ""},
                                                   {"tel:1", ""},
                                                   {"JavaScript:document.title='x'", "begin fail No web address"},
                                                   {"chrome://crash", "begin fail No web address"},
                                                   {"http://", "begin fail No web address"},
                                                   {download, "begin fail net::ERR_ABORTED"}};
    for (const auto &[address, raised] : cases) {
        web.open(QUrl(address));
        bench.settle();
        QVERIFY2(!plat::Clock::isBusy(), qPrintable(address));
        QCOMPARE(log.take().join(' '), raised);
    }
    QCOMPARE(web.read("document.title"), "");
}

void tst_WebView::refusedWhileLoading()
{
    plat::Bench bench;
    TestServer server;
    server.on("/late.png", TestServer::Reply("x").late(0.4));
    WebView &web = page(bench);
    Log log(web);
    web.mayOpen = [&](const QString &address, bool) { return !address.contains("zorel"); };
    web.openText("<img src='/late.png'><script>setTimeout(() => { location.href = '/zorel@x' }, 100)</script>",
                 QUrl(server.url("/")));
    bench.settle();
    QCOMPARE(log.take(), (QStringList{"begin", "end"}));

    // These refusals break the load off.
    server.on("/redirect", TestServer::Reply::failure(302).with("Location", server.url("/zorel@y").toUtf8()));
    server.on("/toApp", TestServer::Reply::failure(302).with("Location", "zorel://y"));
    server.on("/halfRead", "<script>location.href = '/zorel@z'</script><p>rest");
    for (const char *path : {"/redirect", "/toApp", "/halfRead"}) {
        WebView &fresh = page(bench);
        Log events(fresh);
        fresh.mayOpen = web.mayOpen;
        fresh.open(server.url(path));
        bench.settle();
        QVERIFY2(!plat::Clock::isBusy(), path);
        QCOMPARE(events.take(), (QStringList{"begin", "end"}));
        fresh.remove();
    }
}

void tst_WebView::failures()
{
    plat::Bench bench;
    TestServer server;
    server.on("/missing", TestServer::Reply::failure(404, "sorry"));
    WebView &web = page(bench);
    Log log(web);
    web.open(server.url("/missing"));
    bench.settle();
    QCOMPARE(log.take(), (QStringList{"begin", "end"})); // the server's own page
    QCOMPARE(web.read("document.body.innerText"), "sorry");
    server.die();
    web.open(server.url("/other"));
    bench.settle();
    QCOMPARE(log.size(), 2);
    QVERIFY2(log.take()[1].startsWith("fail "), "a dead server");
    QCOMPARE(web.read("document.body.innerText"), "sorry"); // stays
    web.open(QUrl("file:///no/such/file"));
    bench.settle();
    QVERIFY(log.take().value(1).startsWith("fail "));
    plat::Device::current().network = 0;
    web.open(server.url("/other"));
    bench.settle();
    QCOMPARE(log.take(), (QStringList{"begin", "fail No network"}));
}

void tst_WebView::requests()
{
    plat::Bench bench;
    TestServer server;
    server.on("/*", "page");
    server.on("/secret", [](const TestServer::Request &request) {
        return request.header("Authorization").isEmpty()
                   ? TestServer::Reply::failure(401).with("WWW-Authenticate", "Basic realm=\"r\"")
                   : TestServer::Reply("open");
    });
    WebView &web = page(bench);
    web.setCookie("name=value", QUrl(server.url()));
    web.setAgent("Special");
    web.open(server.url("/form"), "a=b");
    bench.settle();
    const TestServer::Request request = server.requests("/form").value(0);
    QCOMPARE(request.method, "POST");
    QCOMPARE(request.value("a"), "b");
    QCOMPARE(request.header("Cookie"), "name=value");
    QCOMPARE(request.header("User-Agent"), "Special");
    QCOMPARE(web.read("navigator.userAgent"), "Special");

    web.open(server.url("/secret"));
    bench.settle();
    QCOMPARE(web.read("document.body.innerText"), "failed");
    web.setLogin(QUrl(server.url()), "kim", "pass");
    web.open(server.url("/secret"));
    bench.settle();
    QCOMPARE(web.read("document.body.innerText"), "open");
    QCOMPARE(server.last().header("Authorization"), "Basic " + QByteArray("kim:pass").toBase64());
}

// Who is logged in at a service must not be so in the other pages of the app. The login goes with the app.
void tst_WebView::loginsKeepTheirDataApart()
{
    plat::Bench bench;
    TestServer server;
    server.on("/login", TestServer::Reply("in").with("Set-Cookie", "session=kim; Path=/; Max-Age=900"));
    server.on("/photos", "photos");
    const plat::Net::AppScope app("shop");
    const auto cookieOf = [&](WebView *page, const QString &path) {
        bench.screen().insert(page);
        page->open(server.url(path));
        bench.settle();
        page->remove();
        bench.step();
        return server.last().header("Cookie");
    };
    cookieOf(WebView::makeForLogin({0, 0, 390, 400}), "/login");
    QCOMPARE(cookieOf(WebView::make({0, 0, 390, 400}), "/photos"), "");
    QCOMPARE(cookieOf(WebView::makeForLogin({0, 0, 390, 400}), "/photos"), "session=kim");

    const QString folder = WebView::dataFolder(".shop");
    QVERIFY(QDir().mkpath(folder)); // only a real device keeps its data there
    WebView::removeData("shop");
    QVERIFY(!QDir(folder).exists());
}

void tst_WebView::loginGoesOnToHttps()
{
    plat::Bench bench;
    QSslServer secure;
    QSslConfiguration identity = secure.sslConfiguration();
    identity.setLocalCertificate(QSslCertificate(MailServer::key));
    identity.setPrivateKey(QSslKey(MailServer::key, QSsl::Ec));
    secure.setSslConfiguration(identity);
    QVERIFY(secure.listen(QHostAddress::LocalHost));
    QObject::connect(&secure, &QTcpServer::pendingConnectionAvailable, &secure, [&secure] {
        QTcpSocket *socket = secure.nextPendingConnection();
        QObject::connect(socket, &QTcpSocket::readyRead, socket, [socket] {
            socket->write(socket->readAll().contains("Basic " + QByteArray("kim:pass").toBase64())
                              ? "HTTP/1.1 200 Fine\r\nContent-Length: 4\r\n\r\nopen"
                              : "HTTP/1.1 401 No\r\nWWW-Authenticate: Basic realm=\"r\"\r\nContent-Length: 0\r\n\r\n");
        });
    });
    TestServer server;
    const QByteArray address = "https://127.0.0.1:" + QByteArray::number(secure.serverPort());
    server.on("/", TestServer::Reply::failure(302).with("Location", address));
    WebView &web = page(bench);
    web.setLogin(QUrl(server.url()), "kim", "pass");
    web.open(server.url("/"));
    bench.settle();
    QCOMPARE(web.read("document.body.innerText"), "open");
}

void tst_WebView::skipsTheCache()
{
    plat::Bench bench;
    TestServer server;
    server.on("/page", TestServer::Reply("<link rel=stylesheet href=look.css>").with("Cache-Control", "max-age=900"));
    server.on("/look.css", TestServer::Reply("", "text/css").with("Cache-Control", "max-age=900"));
    const auto count = [&](bool skips) {
        server.forget();
        WebView &web = page(bench);
        if (skips)
            web.skipCache();
        web.open(server.url("/page"));
        bench.settle();
        web.remove();
        return server.requests("/page").size() + server.requests("/look.css").size();
    };
    QCOMPARE(count(false), 2);
    QCOMPARE(count(false), 0);
    QCOMPARE(count(true), 2);
}

void tst_WebView::filesUnderEscapedNames()
{
    plat::Bench bench;
    const QTemporaryDir folder;
    QVERIFY(QDir(folder.path()).mkpath("%EA%B0%80"));
    for (const auto &[name, text] : {std::pair{"page.html", "<meta charset=utf-8><script src='가/b 1.js'></script>"},
                                     {"%EA%B0%80/b%201.js", "document.title = 'found'"}}) {
        QFile file(folder.filePath(name));
        QVERIFY(file.open(QFile::WriteOnly) && file.write(text) > 0);
    }
    WebView &web = page(bench);
    web.allowFiles({folder.path()});
    web.open(QUrl::fromLocalFile(folder.filePath("page.html")));
    bench.settle();
    QCOMPARE(web.read("document.title"), "found");
}

// A page that another user has made may lie beside the app's records.
void tst_WebView::databasesStayClosed()
{
    plat::Bench bench;
    const QTemporaryDir folder;
    for (const auto &[name, text] : {std::pair{"page.html", "<p>"},
                                     {"list.json", "[]"},
                                     {"shop.db", "SQLite format 3"},
                                     {"a%20b.db", "SQLite format 3"}}) {
        QFile file(folder.filePath(name));
        QVERIFY(file.open(QFile::WriteOnly) && file.write(text) > 0);
    }
    WebView &web = page(bench);
    web.allowFiles({folder.path()});
    web.open(QUrl::fromLocalFile(folder.filePath("page.html")));
    bench.settle();
    const QString fetch = "try { const r = new XMLHttpRequest; r.open('GET', '%1', false); r.send(); r.responseText } "
                          "catch { 'refused' }";
    QCOMPARE(web.read(fetch.arg("list.json")), "[]");
    QCOMPARE(web.read(fetch.arg("shop.db")), "refused");
    QCOMPARE(web.read(fetch.arg("a b.db")), "refused");
}

void tst_WebView::documents()
{
    plat::Bench bench;
    TestServer server;
    server.on("/paper", TestServer::Reply(twoSheets(), "application/pdf"));
    WebView &web = page(bench);
    web.openText("<a href='/paper'>", QUrl(server.url("/")));
    bench.settle();
    Log log(web);
    web.run("document.links[0].click()");
    bench.settle();
    QCOMPARE(log.take(), (QStringList{"begin", "end"}));
    QCOMPARE(web.address(), QUrl(server.url("/paper")));
    QCOMPARE(sheets(web), 2);
    QTRY_COMPARE_WITH_TIMEOUT(bench.pixel(200, 200), QColor(0, 128, 0), kPatience);

    QTemporaryDir folder;
    QFile file(folder.filePath("own paper.PDF"));
    QVERIFY(file.open(QFile::WriteOnly) && file.write(twoSheets()) > 0);
    file.close();
    web.allowFiles({});
    web.open(QUrl::fromLocalFile(file.fileName()));
    bench.settle();
    QVERIFY(log.take().value(1).startsWith("fail "));
    web.allowFiles({folder.path()});
    web.open(QUrl::fromLocalFile(file.fileName()));
    bench.settle();
    QCOMPARE(log.take(), (QStringList{"begin", "end"}));
    QCOMPARE(web.address(), QUrl::fromLocalFile(file.fileName()));
    QCOMPARE(sheets(web), 2);
}

void tst_WebView::officeDocuments()
{
    plat::Bench bench({.language = "en"});
    TestServer server;
    server.on("/letter", TestServer::Reply("words", "application/msword"));
    const QTemporaryDir programs;
    const QByteArray path = qgetenv("PATH");
    const auto restored = qScopeGuard([&] { qputenv("PATH", path); });
    qputenv("PATH", programs.path().toUtf8());
    WebView &web = page(bench);
    web.open(server.url("/letter"));
    bench.settle();
    QVERIFY(web.read("document.body.innerText").toString().endsWith("LibreOffice, Bubblewrap"));

    QFile paper(programs.filePath("paper.pdf"));
    QVERIFY(paper.open(QFile::WriteOnly) && paper.write(twoSheets()) > 0);
    paper.close();
    for (const char *name : {"soffice", "bwrap"}) {
        QFile program(programs.filePath(name));
        QVERIFY(program.open(QFile::WriteOnly));
        program.write("#!/bin/sh\n[ \"$(/bin/cat document.doc)\" = words ] && /bin/cp " + paper.fileName().toUtf8() +
                      " document.pdf");
        program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
    }
    web.open(server.url("/letter"));
    bench.settle();
    QCOMPARE(sheets(web), 2);
}

void tst_WebView::questions()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<p>");
    bench.settle();
    QCOMPARE(web.read("[confirm('sure?'), prompt('name?', 'Kim')]"), (QVariantList{false, {}}));
    web.onPrompt = [](const QString &text, const QString &preset) { return text + preset; };
    QString said;
    web.onAlert = [&](const QString &text) { said = text; };
    QCOMPARE(web.read("alert('hello'); prompt('name?', 'Kim')"), "name?Kim");
    QCOMPARE(said, ""); // not while a script waits for the page
    bench.step();
    QCOMPARE(said, "hello");
}

void tst_WebView::confirmWaitsForTheUser()
{
    plat::Bench bench;
    WebView &web = page(bench);
    QStringList asked;
    std::function<void(bool)> answer;
    web.onConfirm = [&](const QString &text, std::function<void(bool)> call) {
        asked << text;
        answer = std::move(call);
    };
    web.openText("<script>const answers = [confirm('one?'), confirm('two?')]</script>");
    bench.settle();
    QCOMPARE(asked, QStringList{"one?"});
    QVERIFY(!web.read("1").isValid());
    const auto first = answer;
    first(true);
    bench.settle();
    QCOMPARE(asked, (QStringList{"one?", "two?"}));
    first(true); // too late
    answer(false);
    bench.settle();
    QCOMPARE(web.read("answers"), (QVariantList{true, false}));
}

void tst_WebView::messagesTellTheirOrigin()
{
    plat::Bench bench;
    TestServer outer, inner;
    const QString send = "<script>webkit.messageHandlers.%1.postMessage()</script>";
    outer.on("/", send.arg("outer") + "<iframe src='" + inner.url("/") + "'></iframe>");
    inner.on("/", send.arg("inner"));
    WebView &web = page(bench);
    QMap<QString, int> ports;
    web.onMessage = [&](const QString &name, const QVariant &, const QUrl &origin) { ports[name] = origin.port(); };
    web.open(outer.url("/"));
    bench.settle();
    QCOMPARE(ports, (QMap<QString, int>{{"outer", QUrl(outer.url()).port()}, {"inner", QUrl(inner.url()).port()}}));
    QCOMPARE(web.address(), QUrl(outer.url("/")));
}

void tst_WebView::readingHoldsBackTheApp()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<p>");
    bench.settle();
    QStringList order;
    web.mayOpen = [&](const QString &address, bool) {
        order << address;
        return false;
    };
    plat::Clock::post([&] { order << "posted"; });
    web.read("location.href = 'tel:123'; for (const end = Date.now() + 50; Date.now() < end;);");
    order << "read";
    bench.settle();
    QTRY_COMPARE_WITH_TIMEOUT(order.size(), 3, kPatience); // the page may be late
    QCOMPARE(order.first(), "read");
    QVERIFY(order.contains("posted") && order.contains("tel:123"));
}

void tst_WebView::readingHoldsBackOtherPages()
{
    plat::Bench bench;
    TestServer server;
    server.on("/*", "page");
    WebView &web = page(bench), &other = page(bench);
    web.openText("<p>");
    other.open(server.url("/one"));
    bench.settle();
    bool isReading = true;
    QStringList asked;
    other.mayOpen = [&](const QString &address, bool byLink) {
        asked << address.section('/', 3) + (byLink ? " by link" : "") + (isReading ? " too early" : "");
        return true;
    };
    other.run("location.href = '/two'");
    web.read("for (const end = Date.now() + 500; Date.now() < end;);");
    isReading = false;
    bench.settle();
    QCOMPARE(asked, QStringList{"two by link"});
    QCOMPARE(other.read("location.pathname"), "/two");
}

void tst_WebView::aQuestionOfThePageCannotRead()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<p>");
    bench.settle();
    web.mayOpen = [&](const QString &, bool) { return web.read("true").toBool(); }; // would freeze the app
    QTest::ignoreMessage(QtWarningMsg, "No page can be read while one waits for an answer of the app");
    web.run("location.href = 'tel:1'");
    bench.settle();
    QCOMPARE(web.read("1 + 1"), 2);
}

void tst_WebView::errorsOfScripts()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<p>");
    bench.settle();
    QStringList answers;
    const auto note = [&](const QVariant &value, const QString &error) { answers << value.toString() + '|' + error; };
    web.run("1 + 1", note);
    web.run("throw new Error('late')", note);
    web.run("1 +", note);
    bench.settle();
    QCOMPARE(answers, (QStringList{"2|", "|Uncaught Error: late", "|Uncaught SyntaxError: Unexpected end of input"}));
}

void tst_WebView::endlessScriptGoesWithItsView()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.run("for (;;);");
    bench.settle(0.5);
    QVERIFY(plat::Clock::isBusy());
    web.remove();
    bench.settle(5);
    QVERIFY(!plat::Clock::isBusy());
}

void tst_WebView::handlerMayRemoveTheView()
{
    plat::Bench bench;
    QPointer<WebView> web = &page(bench);
    web->openText("<a href='tel:1'>");
    bench.settle();
    web->mayOpen = [&](const QString &, bool) {
        web->remove();
        return true;
    };
    web->run("document.querySelector('a').click()");
    bench.settle();
    QVERIFY(!web);
}

void tst_WebView::fingersScroll()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<body onclick='document.title = \"tapped\"'><p style='height: 2000px'>long");
    bench.settle();
    bench.tap(&web, {100, 100});
    QTRY_COMPARE_WITH_TIMEOUT(web.read("document.title"), "tapped", kPatience);
    plat::Screen::press({100, 300});
    for (int way = 0; way < 150; way += 10) {
        bench.step();
        QTest::qWait(10); // the engine scrolls in its own time
        plat::Screen::move({100, 300. - way});
    }
    plat::Screen::release();
    QTRY_VERIFY_WITH_TIMEOUT(web.read("scrollY").toDouble() > 100, kPatience);
}

void tst_WebView::aTouchEndsComposing()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<textarea style='display: block; width: 300px; height: 100px'></textarea>");
    bench.settle();
    bench.tap(&web, {100, 50});
    QTRY_COMPARE_WITH_TIMEOUT(web.read("document.activeElement.tagName"), "TEXTAREA", kPatience);
    const auto text = [&] { return web.read("document.querySelector('textarea').value").toString(); };
    send("나", "가");
    bench.tap(&web, {100, 50});
    send("다", {}); // a new syllable
    QTRY_COMPARE_WITH_TIMEOUT(text(), "가나다", kPatience);
    bench.tap(&web, {100, 50});
    send({}, "다"); // the input method has heard of the end only now
    send({}, "라");
    QTRY_COMPARE_WITH_TIMEOUT(text(), "가나다라", kPatience);
}

void tst_WebView::coveredPageTakesNoKeys()
{
    plat::Bench bench;
    const auto form = std::make_shared<plat::Controller>(), payment = std::make_shared<plat::Controller>();
    plat::Controller::setRoot(form);
    WebView &web = page(bench);
    form->view()->insert(&web);
    web.focus();
    QVERIFY(plat::HostView::keyReceiver());
    form->present(payment, true);
    auto *card = payment->view()->add<plat::TextBox>(QRectF(0, 100, 200, 40));
    QVERIFY(card->focus());
    web.focus();
    QCOMPARE(plat::TextBox::focused(), card);
    QVERIFY(!plat::HostView::keyReceiver());
}

// Some input methods hide the letters before they hand them over, and do that again when they hear of the end.
void tst_WebView::aWordComesOnce()
{
    plat::Bench bench;
    WebView &web = page(bench);
    auto *city = bench.screen().add<plat::TextBox>(QRectF(10, 500, 200, 40));
    web.openText("<textarea style='display: block; width: 300px; height: 100px'></textarea>");
    bench.settle();
    const auto text = [&] { return web.read("document.querySelector('textarea').value").toString(); };
    const auto compose = [&] {
        bench.tap(&web, {100, 50});
        QTRY_COMPARE_WITH_TIMEOUT(web.read("document.activeElement.tagName"), "TEXTAREA", kPatience);
        send("하", {});
        send({}, {});
        send({}, "하");
        send("나", {});
        bench.settle(); // the engine repeats to itself that nothing is composed
        send({}, "나");
    };
    compose();
    send({}, "나");
    send("다", {});
    QTRY_COMPARE_WITH_TIMEOUT(text(), "하나다", kPatience);
    compose();
    QVERIFY(city->focus());
    send({}, "나");
    QCOMPARE(city->text(), "");
    QTRY_COMPARE_WITH_TIMEOUT(text(), "하나다하나", kPatience);
}

void tst_WebView::showsInTheTree()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText("<body style='background: rgb(0, 128, 0)'>");
    bench.settle();
    QTRY_COMPARE_WITH_TIMEOUT(bench.pixel(200, 200), QColor(0, 128, 0), kPatience);
    bench.screen().setBackground(Qt::yellow);
    web.setClear(true);
    web.openText("see-through");
    bench.settle();
    QTRY_COMPARE_WITH_TIMEOUT(bench.pixel(200, 200), QColor(Qt::yellow), kPatience);
    bench.screen().setBackground(Qt::white);
}

void tst_WebView::showsItsNewSize()
{
    plat::Bench bench;
    WebView &web = page(bench);
    web.openText(
        "<body><script>onresize = () => {"
        "for (const end = performance.now() + 500; performance.now() < end;);" // a slow page
        "document.body.style.background = innerHeight > 400 ? 'rgb(0, 128, 0)' : 'rgb(0, 0, 128)'; }</script>");
    bench.settle();
    for (const auto &[height, colour] : {std::pair{500., QColor(0, 128, 0)}, {300., QColor(0, 0, 128)}}) {
        web.setFrame({0, 0, 390, height});
        plat::Screen::update();
        bench.settle();
        QCOMPARE(bench.pixel(200, height - 10), colour);
    }
}

void tst_WebView::listsOpenAtTheirField()
{
    plat::Bench bench;
    plat::Screen::open();
    WebView &web = page(bench);
    web.openText("<select><option>Seoul<option>Busan</select>");
    bench.settle();
    web.setFrame({0, 200, 390, 400}); // the form has scrolled
    bench.step();
    bench.tap(&web, {20, 20});
    const auto isThere = [](const QWindow *list) {
        const int top = list->position().y() - plat::Window::current()->y();
        return list->isVisible() && top > 200 && top < 250;
    };
    QTRY_VERIFY_WITH_TIMEOUT(std::ranges::any_of(QGuiApplication::topLevelWindows(), isThere), kPatience);
}

static const TestCase s_case = testCase<tst_WebView>();

#include "tst_WebView.moc"
