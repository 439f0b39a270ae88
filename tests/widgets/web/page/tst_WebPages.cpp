/*
 * Opens forms holding one web widget called PAGE and checks how the page, the form's script, the
 * device and a test server work together. Most tests build a described form, open it, drive the
 * page through numbered properties and actions, and read back what the script gathered in its
 * variables. Loading goes on while the bench steps, so a test has to settle the form, or step it
 * while polling, before it looks at a result. Alerts, device calls and the count of waiting
 * indicators are shared by the whole process, not owned by one form.
 */
#include "../WebForm.h"
#include "engine/widget/BoundsStatus.h"
#include "engine/widget/Growth.h"
#include "foundation/dialogs/VxWaitView.h"
#include "platform/core/Clock.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"
#include "widgets/web/WebClasses.h"

#include <QTest>

class tst_WebPages : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs this once before the first test, so the web classes are registered by the time
    // a form has to create them.
    void initTestCase() { registerWebClasses(); }
    void pageTalksToTheScript();
    void firstPageWaitsForTheScript_data();
    void firstPageWaitsForTheScript();
    void localPageKeepsToItsFolder();
    void historyAndSize();
    void pageStaysWhenOthersMoveIt();
    void addressesKeepTheirMeaning();
    void pageTalksWhileItLoads_data();
    void pageTalksWhileItLoads();
    void login();
    void telephoneAndBank();
    void confirmAsksTheUser();
    void indicatorGoesWithThePage();
    void snippet_data();
    void snippet();
    void viewer_data();
    void viewer();

private:
    // The script is the probe of most tests here: event 49 appends what the page says to heard,
    // with a bar after it, and event 79 keeps the last address in loaded. Two messages a and b
    // thus read "a|b|", which shows count and order at once. The frame of 400 by 400 is relied on
    // where heights are worked out later.
    static sample::Form withPage(const QString &path)
    {
        sample::Form form("Test");
        form.add<sample::WebIFrame>("PAGE", {0, 0, 400, 400}).attrib.htmlPath = path;
        form.script.text = R"(var heard = ""; var loaded = "";
                              on PAGE.49(text) { heard = heard & text & "|"; source = PAGE.785; }
                              on PAGE.79(address) { loaded = address; })";
        // The handler of event 49 assigns source, so its declaration has to stand in the script
        // too; it holds the page's property 785 as it was when the page last spoke.
        form.script.text.prepend("var source = \"\";");
        return form;
    }
    // Settling comes before the lookup, so callers get a page whose first load has run its course.
    // Tests that need to see a load in progress open the form themselves instead.
    static CAtom *start(WebForm &form)
    {
        form.open();
        form.settle();
        return form.find<CAtom>("PAGE");
    }
};

void tst_WebPages::pageTalksToTheScript()
{
    WebForm form(withPage("pages/my page.html"));
    form.putInApp("pages/my%20page.html", "<p>first");
    form.putInApp("pages/next.html", "<p>second");
    CAtom *page = start(form);
    // Both spellings reach the script as text: escapes are decoded (%26 gives &) but a plus stays
    // a plus, and a marker inside the text is dropped as well, so "zorel@azorel@b" arrives as
    // "ab".
    for (const char *address : {"zorel@Hello%20World+1", "app://x/ZorelResult=ok%26done", "zorel@azorel@b"})
        form.run(page, QString("location = '%1'").arg(address));
    QCOMPARE(form.value("heard"), "Hello World+1|ok&done|ab|");
    QVERIFY(form.value("source").contains("<p>first</p>"));
    // An ordinary address is a real move to another page: it is reported through event 79 relative
    // to the folder of the page, and heard must stay at three entries.
    form.run(page, "location = 'next.html'");
    QCOMPARE(form.value("loaded"), "next.html");
    QCOMPARE(form.value("heard").count('|'), 3);
}

void tst_WebPages::firstPageWaitsForTheScript_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("path");
    QTest::newRow("the stored page") << ""
                                     << "/stored";
    // Handler 68 puts another address into the page before the stored one may be fetched; %1
    // becomes the server's address in the test.
    QTest::newRow("that of the script alone") << "on 68() { PAGE.value = \"%1/other\"; }"
                                              << "/other";
}

// A form slides in before its script is there.
void tst_WebPages::firstPageWaitsForTheScript()
{
    QFETCH(QString, script);
    QFETCH(QString, path);
    TestServer server;
    server.on("/*", "<script>location = 'zorel@hello'</script>");
    sample::Form file = withPage(server.url("/stored"));
    file.script.text += script.replace("%1", server.url());
    WebForm form(std::move(file));
    // Run mode and settling come before onLoad on purpose: this is the time in which the page
    // exists but must not load. Fetching early would show as a second request, or as a message
    // that the script missed.
    form.document->setRunmode();
    form.settle();
    form.document->onLoad({}, nullptr);
    form.settle();
    QCOMPARE(form.value("heard"), "hello|");
    QCOMPARE(form.value("loaded"), server.url(path));
    QCOMPARE(server.requests().size(), 1);
}

void tst_WebPages::localPageKeepsToItsFolder()
{
    WebForm form(withPage("pages/a.html"));
    form.putInApp("pages/a.html", "<p>mine");
    form.putInApp("pages/in/own.txt", "own");
    // The folder pages2 begins with the same letters as pages, so comparing the bare beginnings of
    // the paths would wrongly count it as inside.
    const QString secret = form.putInApp("pages2/secret.txt", "secret");
    CAtom *page = start(form);
    // The request is synchronous, so the result can be returned directly; a refused read throws
    // and comes back as empty text.
    const QString fetch = "(() => { try { const request = new XMLHttpRequest(); request.open('GET', '%1', false);"
                          "request.send(); return request.responseText; } catch { return ''; } })()";
    QCOMPARE(form.read(page, fetch.arg("in/own.txt")), "own");
    // The same outside file is tried by its full path, by a relative path and with escaped
    // slashes, which only leave the folder once they are decoded.
    for (const QString &path : {secret, QString("../pages2/secret.txt"), QString("in/..%2f..%2fpages2/secret.txt")})
        QCOMPARE(form.read(page, fetch.arg(path)), "");
    form.set(page, 203, "file://" + secret);
    QVERIFY(!form.get(page, 785).contains("secret"));
}

void tst_WebPages::historyAndSize()
{
    TestServer server;
    server.on("/*", [](const TestServer::Request &request) { return "<p>" + request.path; });
    WebForm form(withPage(server.url("/one")));
    CAtom *page = start(form);
    // The leading "://" is dropped and the space is escaped before the page is opened. The
    // server's list of requests is searched by the decoded path.
    form.set(page, 203, "://" + server.url("/youtube two"));
    QCOMPARE(form.value("loaded"), server.url("/youtube%20two"));
    QVERIFY(server.requests("/youtube two").at(0).header("User-Agent").contains("Chrome/64"));
    // 1154 goes one page back, so the text is "/one" again; 1155 further down goes forward to the
    // second page.
    form.act(page, 306, {1154});
    form.set(page, 300, 200);
    form.set(page, 300, 240);
    QCOMPARE(form.read(page, "document.body.innerText"), "/one");
    // The web view is 10 lower than the rectangle of its widget, and it has to follow the last of
    // the two sizes set above.
    QCOMPARE(viewIn<plat::WebView>(page->getAtomView())->bounds().size(),
             QSizeF(page->getRectangle().Width(), page->getRectangle().Height() - 10));
    for (const int left : {5000, 0}) { // beside the form it is hidden
        page->setProperty(251, CVarArrayX::arguments({1089}), left);
        form.bench.step();
        QCOMPARE(page->getAtomView()->views().front()->isHidden(), left > 0);
    }
    form.act(page, 306, {1155});
    QVERIFY(form.get(page, 785).contains("two"));
    // An address that leads to no page leaves the shown page and its source in place, and must not
    // leave a waiting indicator behind.
    form.set(page, 203, QString("missing.html"));
    QVERIFY(form.get(page, 785).contains("two"));
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
}

void tst_WebPages::pageStaysWhenOthersMoveIt()
{
    sample::Form file = withPage("a.html");
    file.add<sample::Action>("NOTES", {0, 0, 400, 50});
    WebForm form(std::move(file));
    form.putInApp("a.html", "<p>stored");
    CAtom *page = start(form);
    // The typed text lives only in the loaded document, so it is lost as soon as the page loads
    // again. That makes it the sign of whether moving and growing kept the page.
    form.run(page, "document.body.innerText = 'typed'");
    const auto follower = std::make_shared<BoundsStatus>(); // grows along
    follower->setProperVar("PAGE");
    CObArray followers;
    followers.add(follower);
    growBy(*form.find<CAtom>("NOTES"), followers, 60);
    QCOMPARE(form.read(page, "document.body.innerText"), "typed");
    // The page started 400 high, grew by 60 along with NOTES, and its web view is 10 lower than
    // that: 450.
    QCOMPARE(viewIn<plat::WebView>(page->getAtomView())->bounds().height(), 400 + 60 - 10);

    // Setting the main view and initialising again is a fresh start, so here the stored page must
    // come back.
    page->setMainView(page->getMainView()); // as a quick-link group does with its members
    page->initControl();
    QCOMPARE(form.read(page, "document.body.innerText"), "stored");
}

void tst_WebPages::addressesKeepTheirMeaning()
{
    TestServer server;
    server.on("/*", "<p>");
    WebForm form(withPage(""));
    CAtom *page = start(form);
    // Escapes already present are kept, while a space becomes %20 and a lone percent sign %25. A #
    // before any question mark starts the fragment and stays, but one inside the query is part of
    // a value and becomes %23.
    const QList<std::pair<QString, QString>> cases{{"/a%20b c?q=R%26D%2B 5%", "/a%20b%20c?q=R%26D%2B%205%25"},
                                                   {"/app#/home?tab=2", "/app#/home?tab=2"},
                                                   {"/paint?colour=#fff", "/paint?colour=%23fff"}};
    for (const auto &[given, opened] : cases) {
        form.set(page, 203, server.url() + given);
        QCOMPARE(form.value("loaded"), server.url() + opened);
    }
}

void tst_WebPages::pageTalksWhileItLoads_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<bool>("shows");
    QTest::newRow("in the middle of its text") << "/text" << true;
    QTest::newRow("by another scheme") << "/scheme" << true;
    // The redirect itself carries the message, so no page is ever shown and loaded must stay
    // empty; in the other two rows the page still counts as loaded although its script moved away
    // halfway.
    QTest::newRow("the server leads there") << "/moved" << false;
}

void tst_WebPages::pageTalksWhileItLoads()
{
    QFETCH(QString, path);
    QFETCH(bool, shows);
    TestServer server;
    server.on("/text", "<p>paid<script>location = 'ZorelResult=Y'</script><p>thanks");
    server.on("/scheme", "<p>paid<script>location = 'app://x/ZorelResult=Y'</script><p>thanks");
    server.on("/moved", TestServer::Reply::failure(302).with("Location", "/ZorelResult=Y"));
    WebForm form(withPage(server.url(path)));
    form.open();
    // The comma expression is evaluated anew at every poll, so the bench advances until the
    // message arrives. The second wait lets pending clock work end before the form is settled.
    QTRY_COMPARE_WITH_TIMEOUT((form.bench.step(), form.value("heard")), "Y|", kPatience);
    QTRY_VERIFY_WITH_TIMEOUT((form.bench.step(), !plat::Clock::isBusy()), kPatience);
    form.settle();
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
    QCOMPARE(form.value("loaded"), shows ? server.url(path) : "");
}

void tst_WebPages::login()
{
    TestServer server;
    server.on("/in", [](const TestServer::Request &request) {
        // The server compares the whole header, which for Basic is the name and password joined by
        // a colon in Base64; otherwise it answers with the 401 challenge that makes the web view
        // ask for them.
        if (request.header("Authorization") == "Basic " + QByteArray("kim:pass").toBase64())
            return TestServer::Reply("welcome");
        return TestServer::Reply::failure(401).with("WWW-Authenticate", "Basic realm=\"staff\"");
    });
    WebForm form(withPage(""));
    CAtom *page = start(form);
    // Without the password the action is refused. The full call has to come before the address is
    // set, because the challenge arrives during that load.
    QCOMPARE(form.act(page, 817, {0, QString("kim")}), ScriptResult::BadArguments);
    form.act(page, 817, {0, QString("kim"), QString("pass")});
    form.set(page, 203, server.url("/in"));
    QCOMPARE(form.read(page, "document.body.innerText"), "welcome");
}

void tst_WebPages::telephoneAndBank()
{
    TestServer server;
    server.on("/*", "<p>");
    WebForm form(withPage(server.url("/pay")));
    CAtom *page = start(form);
    // Lists the schemes the device can open. The bank's scheme is left out at first, so that the
    // branch for an app that is not installed is taken.
    feedDevice("opens.txt", "tel itms-apps");
    form.run(page, "location = 'tel:021234'");
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, "021234");
    // A number is dialled only after the user agrees, and the step lets the answer take effect
    // before the device calls are read.
    plat::answer(1);
    form.bench.step(1);
    QVERIFY(deviceCalls().contains("tel:021234"));

    const QString toBank = "location = 'kftc-bankpay://pay?callbackparam1=" + server.url("/back") + "&more=1'";
    form.run(page, toBank);
    QVERIFY(plat::shownAlert());
    // With the app missing, the alert leads to its store page and the bank's own address must not
    // reach the device.
    plat::answer(0);
    form.bench.step(1);
    QVERIFY(!deviceCalls().contains("kftc"));
    QVERIFY(deviceCalls().contains("/us/app/id398456030?mt=8"));

    feedDevice("opens.txt", "kftc-bankpay");
    form.run(page, toBank);
    QVERIFY(deviceCalls().contains("kftc-bankpay://pay"));
    // The callbackparam1 of the bank address was kept when the app was opened, so a value that is
    // no address is now sent to it as a request body. The 306 action afterwards must not send the
    // payment result again.
    form.set(page, 203, QString("paid=1"));
    QCOMPARE(server.requests("/back").size(), 1);
    QCOMPARE(server.requests("/back")[0].body, "paid=1");
    form.act(page, 306, {});
    QCOMPARE(server.requests("/back").size(), 1);
}

void tst_WebPages::confirmAsksTheUser()
{
    WebForm form(withPage("a.html"));
    form.putInApp("a.html", "<p>");
    CAtom *page = start(form);
    // The prompt returns its default, Kim, without an alert, so the alert that is up belongs to
    // confirm. The script is held there until the answer, and answers gets its value only after
    // that.
    form.act(page, 822, {QString("answers = [prompt('name?', 'Kim'), confirm('sure?')]")});
    QVERIFY(plat::shownAlert());
    QCOMPARE(plat::shownAlert()->text, "sure?");
    plat::answer(1);
    form.bench.step(1);
    QCOMPARE(form.read(page, "answers"), (QVariantList{"Kim", true}));
}

void tst_WebPages::indicatorGoesWithThePage()
{
    TestServer server;
    // The server stays silent, so the load cannot end by itself and the indicator can only go
    // because the control is removed. Settling would be of no use here, hence the polling.
    server.on("/slow", TestServer::Reply::fault(TestServer::Reply::Silent));
    WebForm form(withPage(server.url("/slow")));
    form.open();
    QTRY_COMPARE_WITH_TIMEOUT((form.bench.step(), VxWaitView::sharedInstance()->count()), 1, kPatience);
    form.find<CAtom>("PAGE")->removeControl();
    form.bench.step();
    QCOMPARE(VxWaitView::sharedInstance()->count(), 0);
}

void tst_WebPages::snippet_data()
{
    QTest::addColumn<int>("version");
    // Each version is a stored layout of the widget. NEXT stands behind PAGE in the form, so
    // finding it shows that reading PAGE did not spoil what follows.
    for (const int version : {99, 100, 101, 102})
        QTest::addRow("%d", version) << version;
}

void tst_WebPages::snippet()
{
    QFETCH(int, version);
    sample::Form file("Test");
    file.versions["__HtmlTag"] = version;
    file.add<sample::WebHtmlTag>("PAGE").attrib.htmlBody = "<b>designed</b>";
    file.add<sample::WebHtmlTag>("NEXT");
    WebForm form(std::move(file));
    QVERIFY(form.find<CAtom>("NEXT"));
    CAtom *page = start(form);
    // Empty content falls back to the designed body, and only content that is not empty replaces
    // it.
    page->setContentString("", false);
    QCOMPARE(form.read(page, "document.body.innerText"), "designed");
    page->setContentString("<i>later</i>", false);
    QCOMPARE(form.read(page, "document.body.innerText"), "later");
}

void tst_WebPages::viewer_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<QString>("note");
    QTest::newRow("a text shows") << "docs/a b.txt"
                                  << "";
    // This file is not put into the app either, yet it gets its own note and not "No Page": the
    // kind of file is judged before its existence.
    QTest::newRow("hwp is refused") << "docs/report.hwp"
                                    << "한글 파일 미지원";
    QTest::newRow("a missing file") << "docs/none.pdf"
                                    << "No Page";
    QTest::newRow("a path that leaves the app") << "../../../../x.txt"
                                                << "No Page";
}

void tst_WebPages::viewer()
{
    QFETCH(QString, path);
    QFETCH(QString, note);
    sample::Form file("Test");
    file.add<sample::ExternDocumentViewer>("PAGE").attrib.filePath = path;
    WebForm form(std::move(file));
    // The file is stored under its escaped name while the form asks for it with a plain space, so
    // the viewer has to match the two.
    form.putInApp("docs/a%20b.txt", "words");
    CAtom *viewer = start(form);
    QCOMPARE(textsIn(viewer->getAtomView()).join(""), plat::Bundle::text(note));
    if (!note.isEmpty())
        return;
    // The variable exists only in the loaded document; after a reload, reading it would fail.
    form.run(viewer, "mark = '!'");
    viewer->refresh();
    QCOMPARE(form.read(viewer, "document.body.innerText + mark"), "words!"); // drawing does not load it again
}

static const TestCase s_case = testCase<tst_WebPages>();
#include "tst_WebPages.moc"
