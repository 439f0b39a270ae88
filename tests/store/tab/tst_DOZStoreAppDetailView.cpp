/*
 * Opens the details page of one app over the library, drives it by taps on captions and points,
 * and compares alerts, labels and rows of the market's database. Each test builds its own
 * DetailBench. What a test does to the server has to come before the tap that sends the request
 * concerned. press works through a list of captions, while a bare tap is used where the request
 * must still be open when the busy signs are counted.
 */
#include "../StoreBench.h"
#include "platform/screen/Keys.h"
#include "store/look/PageDots.h"
#include "store/look/ScreenShotPages.h"
#include "store/tab/DOZStoreAppDetailView.h"
#include "store/tab/DOZStoreForwardView.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

constexpr QPointF g_heart(268, 69);

// The details of one app, over the library.
struct DetailBench : StoreBench
{
    // Sets the status by hand and adds the page to the home view. It rests at the end, so a test
    // that needs the page's first requests still under way has to add the page itself, as
    // favouriteBeforeTheDetails does.
    void open(const QString &number, bool isTestApp = false, MarketAppInfo::Status status = MarketAppInfo::NotInstalled)
    {
        VeltraViewController &home = *VeltraToolbarView::getViewController();
        MarketAppInfo app = details(number);
        app.status = status;
        home.view()->add<DOZStoreAppDetailView>(home.mainArea(), market, app, QImage(), isTestApp);
        rest();
    }
    static bool hasPopup() { return !shown<DOZStoreForwardView>().isEmpty(); }
};

} // namespace

// The launcher's page of one app, with its pager and its popup, against a market.
class tst_DOZStoreAppDetailView : public QObject
{
    Q_OBJECT

private slots:
    void stateButton_data();
    void stateButton();
    void silentMarket_data();
    void silentMarket();
    void withoutItsDetails();
    void screenShots();
    void unreadableScreenShots();
    void review();
    void reviewsComeInPages();
    void messages_data();
    void messages();
    void favouriteNeedsLogin();
    void favouriteBeforeTheDetails();
    void related();
};

// The status column holds plain numbers that stateButton casts to MarketAppInfo::Status, so they
// depend on the values of that enum: 1 has to give the caption Installed and 2 the caption Update.
void tst_DOZStoreAppDetailView::stateButton_data()
{
    QTest::addColumn<QString>("app");
    QTest::addColumn<int>("status");
    QTest::addColumn<QStringList>("taps");
    QTest::addColumn<QString>("question");
    // Each tap names the caption the button has at that moment: Free turns into Download on the
    // first tap, and only a tap on Download raises the question.
    QTest::newRow("the first tap only shows the verb") << MarketServer::Hello << 0 << QStringList{"Free"} << "";
    QTest::newRow("the second one acts") << MarketServer::Hello << 0 << QStringList{"Free", "Download"}
                                         << "Install this app?";
    QTest::newRow("a bought app is not paid for again")
        << "P103" << 0 << QStringList{"₩1000", "Purchase"} << "Install this app?";
    QTest::newRow("an installed app takes no tap")
        << MarketServer::Hello << 1 << QStringList{"Installed", "Installed"} << "";
    QTest::newRow("an update is not bought again")
        << MarketServer::Gallery << 2 << QStringList{"Update"} << "Install this app?";
}

void tst_DOZStoreAppDetailView::stateButton()
{
    QFETCH(QString, app);
    QFETCH(int, status);
    QFETCH(QStringList, taps);
    DetailBench bench;
    QVERIFY(bench.logIn());
    bench.server.run("INSERT INTO purchase VALUES ('82ann@example.com', 'P103')");
    bench.open(app, false, MarketAppInfo::Status(status));
    bench.press(taps);
    QTEST(bench.alertText(), "question");
}

void tst_DOZStoreAppDetailView::silentMarket_data()
{
    QTest::addColumn<QString>("app");
    QTest::addColumn<QStringList>("taps");
    QTest::addColumn<QByteArray>("request");
    QTest::newRow("a purchase") << "P103" << QStringList{"₩1000", "Purchase"} << QByteArray("PayCheck");
    QTest::newRow("a free app") << MarketServer::Hello << QStringList{"Free", "Download"} << QByteArray("FreePay");
    // The three rows press OK on an empty form and differ only in the entry and in the request
    // that hangs. A review hangs at PayCheck, as the purchase is looked up before a rating is
    // demanded.
    const auto message = [](const char *name, const char *entry, const char *request) {
        QTest::newRow(name) << MarketServer::Hello << QStringList{"Review", entry, "OK"} << QByteArray(request);
    };
    message("a review", "Write a review", "PayCheck");
    message("an inquiry", "Ask", "Counsel");
    message("a report", "Report", "Report");
}

void tst_DOZStoreAppDetailView::silentMarket()
{
    QFETCH(QString, app);
    QFETCH(QStringList, taps);
    QFETCH(QByteArray, request);
    DetailBench bench;
    QVERIFY(bench.logIn());
    bench.open(app);
    // The last tap is kept back so that only its request stays unanswered: Free is pressed first,
    // then the reply is spoiled, then Download is tapped.
    const QString last = taps.takeLast();
    bench.press(taps);
    bench.server.spoil(request, TestServer::Reply::fault(TestServer::Reply::Silent));
    bench.tap(bench.label(last));
    QCOMPARE(bench.busyCount(), 1);
    plat::pressBackKey();
    bench.rest();
    QCOMPARE(bench.busyCount(), 0);
}

void tst_DOZStoreAppDetailView::withoutItsDetails()
{
    DetailBench bench;
    bench.server.die();
    bench.open(MarketServer::Hello);
    bench.press({"Free"});
    QCOMPARE(bench.noticeAfter("Download"), "The server cannot be reached");
}

void tst_DOZStoreAppDetailView::screenShots()
{
    DetailBench bench;
    bench.server.run("UPDATE product SET ITEM_SCRSHOT3 = ITEM_SCRSHOT1");
    bench.open(MarketServer::Hello);
    plat::ScrollView *strip = bench.shown<plat::ScrollView>(*bench.shown<DOZStoreAppDetailView>().first()).last();
    bench.drag(strip, {-60, 0}, 0.1);
    bench.step(2);
    QCOMPARE(strip->offset().x(), 280);

    bench.tap(strip);
    bench.rest();
    ScreenShotPages *pages = bench.shown<ScreenShotPages>().value(0);
    QVERIFY(pages);
    // A page is 390 wide, so the stops are 390 and 780. The third drag starts on the last page and
    // has to fall back to 780, with the dots still on page 2.
    for (int page : {1, 2, 2}) {
        bench.drag(pages, {-100, 0}, 0.1);
        bench.step(2);
        QCOMPARE(pages->offset().x(), 390 * page);
        QCOMPARE(bench.shown<PageDots>().first()->currentPage(), page);
    }
    bench.tap(pages);
    QVERIFY(!bench.label("Close"));
}

void tst_DOZStoreAppDetailView::unreadableScreenShots()
{
    DetailBench bench;
    // The download succeeds but its body is no picture, so the tap below must not open the pager,
    // whose Close label would show.
    bench.server.on("/ups/Download.do", TestServer::Reply("no picture"));
    bench.open(MarketServer::Hello, true);
    QVERIFY(bench.label("Details") && !bench.label("Review"));
    bench.tap(&bench.screen(), {100, 450});
    bench.rest();
    QVERIFY(!bench.label("Close"));
}

void tst_DOZStoreAppDetailView::review()
{
    DetailBench bench;
    QVERIFY(bench.logIn());
    bench.open(MarketServer::Hello);
    bench.press({"Review"});
    QVERIFY(bench.label("4.5") && bench.label("2024-03-01") && bench.label("Does what it says."));
    bench.press({"Write a review"});
    bench.typeInto(0, "Fine & small");
    // One form goes through each refusal in turn: a failed purchase check, an app not bought, a
    // missing rating. The text is typed only once, so a refusal has to leave the form as it was.
    bench.server.spoil("PayCheck", TestServer::Reply::failure(500));
    QCOMPARE(bench.noticeAfter("OK"), "The server cannot be reached");
    QCOMPARE(bench.noticeAfter("OK"), "You can review only apps that you have bought");
    bench.server.run("INSERT INTO purchase VALUES ('82ann@example.com', 'P1')");
    QCOMPARE(bench.noticeAfter("OK"), "Please choose a rating");

    bench.press({"Rating"});
    // Row 3 of the ratings is stored as 2.5, so the grade is not the row number.
    bench.tapRow(3);
    QCOMPARE(bench.noticeAfter("OK"), "Thank you for your review.");
    QCOMPARE(bench.server.value("SELECT POINT FROM review WHERE RE_USERNAME = 'Ann'"), "2.5");
    QVERIFY(!bench.hasPopup() && bench.label("Fine & small"));
}

void tst_DOZStoreAppDetailView::reviewsComeInPages()
{
    DetailBench bench;
    bench.open(MarketServer::Gallery);
    bench.press({"Review"});
    plat::Table *table = bench.shown<plat::Table>().last();
    table->showRow(MarketServer::PageSize - 1, plat::Table::Bottom, false);
    bench.rest();
    QCOMPARE(table->rowCount(), 12);
}

void tst_DOZStoreAppDetailView::messages_data()
{
    QTest::addColumn<QStringList>("taps");
    QTest::addColumn<QStringList>("typed");
    QTest::addColumn<QString>("query");
    QTest::addColumn<QString>("stored");
    const QString report = "SELECT TYPE || '/' || CONTENT FROM report";
    QTest::newRow("an inquiry") << QStringList{"Ask"} << QStringList{"Why", "Tell me"}
                                << "SELECT TITLE || '/' || CONTENT FROM inquiry"
                                << "Why/Tell me";
    // The report keeps the number of the chosen row, not its words: Other reason becomes 3, and
    // the query joins it to the text as 3/Bad.
    QTest::newRow("a reason goes as its row")
        << QStringList{"Report", "Choose a reason", "Other reason"} << QStringList{"Bad"} << report << "3/Bad";
}

void tst_DOZStoreAppDetailView::messages()
{
    QFETCH(QStringList, taps);
    QFETCH(QStringList, typed);
    QFETCH(QString, query);
    DetailBench bench;
    QVERIFY(bench.logIn());
    bench.open(MarketServer::Hello);
    bench.press(QStringList{"Review"} + taps);
    for (int field = 0; field < typed.size(); ++field)
        bench.typeInto(field, typed[field]);
    bench.tap(&bench.screen(), {10, 100});
    // Only one Register request fails. If the second quick tap were sent too, it would meet a
    // working server and store the message before the third OK.
    bench.server.spoil("Register", TestServer::Reply::failure(500));
    bench.tap(bench.label("OK")); // of two taps one counts
    QCOMPARE(bench.noticeAfter("OK"), "The server cannot be reached");
    QVERIFY(bench.noticeAfter("OK").endsWith("sent."));
    QVERIFY(!bench.hasPopup());
    QTEST(bench.server.value(query), "stored");
}

void tst_DOZStoreAppDetailView::favouriteNeedsLogin()
{
    DetailBench bench;
    bench.open(MarketServer::Hello);
    bench.tap(&bench.screen(), g_heart);
    QCOMPARE(bench.noticeAfter("OK"), "Please check e-mail and password");
    bench.typeInto(0, MarketServer::Member);
    bench.typeInto(1, MarketServer::Password);
    bench.press({"OK"});
    // Logging in does not carry out the tap that led to it: nothing is stored until the heart is
    // tapped again.
    QCOMPARE(bench.server.value("SELECT COUNT(*) FROM favourite"), "0");
    bench.tap(&bench.screen(), g_heart);
    bench.rest();
    QCOMPARE(bench.alertText(), "Added to your favourites.");
}

void tst_DOZStoreAppDetailView::favouriteBeforeTheDetails()
{
    DetailBench bench;
    QVERIFY(bench.logIn());
    VeltraViewController &home = *VeltraToolbarView::getViewController();
    // The details are held back for half a second, so the tap on the heart comes while the page
    // knows only the number. open would rest and let them arrive first.
    bench.server.spoil("ProductDetail", TestServer::Reply("").late(0.5));
    home.view()->add<DOZStoreAppDetailView>(home.mainArea(), bench.market, MarketAppInfo{.appNumber = "P1"}, QImage(),
                                            false);
    bench.tap(&bench.screen(), g_heart);
    bench.rest();
    QCOMPARE(bench.alertText(), "Added to your favourites.");
}

void tst_DOZStoreAppDetailView::related()
{
    DetailBench bench;
    // The seller's id holds a quote mark, which has to survive in the query for the seller's other
    // apps. P1 and P3 share it, so Gallery is listed and Customers is not.
    bench.server.run("UPDATE product SET SELLER_ID = 'O''B' WHERE NUMB IN ('P1', 'P3')");
    bench.open(MarketServer::Hello);
    // Related is opened twice but its list is requested once; the second time it shows what it
    // already has.
    bench.press({"Related", "Details", "Related"});
    QCOMPARE(bench.lists().size(), 1);
    QVERIFY(!bench.label("Customers"));
    bench.press({"Gallery"});
    QVERIFY(bench.label("(12)"));
    plat::pressBackKey();
    bench.press({"More ❯"});
    QVERIFY(bench.label("Shapes, buttons and motion") && !bench.label("Customers"));
    plat::pressBackKey();
    QVERIFY(bench.label("(2)"));

    plat::pressBackKey();
    bench.press({"Store", "◼︎ Book", "The Moon", "Related", "More ❯"});
    QVERIFY(bench.label("Four pages about the moon"));
}

static const TestCase s_case = testCase<tst_DOZStoreAppDetailView>();
#include "tst_DOZStoreAppDetailView.moc"
