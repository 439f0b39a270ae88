/*
 * Walks through the store and membership tabs by tapping captions, and checks the pages, the
 * alerts and the queries that the list requests carry. bench.sent and bench.lists look at requests
 * already made, so their results depend on the taps before them. press works through a list of
 * taps, while a single tap is used where a request must still be open when the busy signs are
 * counted. Tests change the market by SQL or by spoiling a reply ahead of the tap that needs it.
 */
#include "../StoreBench.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/Table.h"
#include "store/tab/DOZStoreListView.h"
#include "store/tab/DOZStoreLoginView.h"
#include "support/Patience.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

// Works only while the login popup is open, whose fields are then boxes 0 and 1: mail first, then
// password.
void logIn(StoreBench &bench)
{
    bench.typeInto(0, MarketServer::Member);
    bench.typeInto(1, MarketServer::Password);
    bench.press({"OK"});
}

void goBack(StoreBench &bench)
{
    bench.tap(&bench.screen(), {22, 69});
    bench.rest();
}

} // namespace

// The store tab and the membership tab with their pages and lists, against a market.
class tst_DOZStoreView : public QObject
{
    Q_OBJECT

private slots:
    void frontPage();
    void frontPageBehindAList();
    void openedLists_data();
    void openedLists();
    void filters();
    void search();
    void paging();
    void login();
    void automaticLogin();
    void silentMarket();
    void myRoom();
    void nothingStandsStill();
    void allPurchasesAndFavouritesShow();
    void deleteTestApp_data();
    void deleteTestApp();
    void membership();
    void noMarket();
    void marketOfACustomer();
};

void tst_DOZStoreView::frontPage()
{
    StoreBench bench;
    bench.press({"Store"});
    bench.tap(bench.shown<plat::TextBox>().at(0)); // the details take its keyboard away, and the back key is theirs
    // The place is worked out as a screen point before the first tap, because the second press
    // must hit the same spot at once. It must open nothing more: one back key has to lead to the
    // front page.
    const QPointF tile = bench.label("Hello")->map({20, 5}, nullptr);
    bench.tap(&bench.screen(), tile);
    plat::Screen::press(tile); // at once again
    bench.step(0.1);
    plat::Screen::release();
    bench.rest();
    plat::pressBackKey();
    QVERIFY(bench.label("New App"));

    // Two lists fill the front page, the new apps first and the recommended ones last. There are
    // still two after the return from the details, so going back asks for nothing.
    QCOMPARE(bench.lists().size(), 2);
    QCOMPARE(bench.lists()[0].value("ob"), "ORDER BY LastUpdate_day DESC");
    QCOMPARE(bench.sent("co") + ' ' + bench.sent("ob"), "FAVOR_LIST=8 ORDER BY TOTSALES_NUM DESC");
    QVERIFY(bench.label("New App") && bench.label("Recommended App") && bench.label("₩3000"));

    bench.server.run("UPDATE product SET FAVOR_LIST = 0");
    bench.press({"◼︎ Book"});
    QVERIFY(bench.label("The Moon") && !bench.label("Hello") && !bench.label("Recommended Book"));

    bench.server.spoil("ProductList", TestServer::Reply::fault(TestServer::Reply::Silent));
    bench.tap(bench.label("◼︎ App"));
    QCOMPARE(bench.busyCount(), 1);
    bench.tap(bench.label("Library"));
    bench.rest();
    QCOMPARE(bench.busyCount(), 0);
}

void tst_DOZStoreView::frontPageBehindAList()
{
    StoreBench bench;
    bench.server.spoil("ProductList", TestServer::Reply("").late(1));
    bench.tap(bench.label("Store"));
    // Waits until the first list is requested, so that Education is tapped while the reply is
    // outstanding. The front page has to fill itself although a list covers it.
    QTRY_COMPARE_WITH_TIMEOUT(bench.lists().size(), 1, kPatience);
    bench.press({"Education"}); // while the front page still waits
    QVERIFY(bench.label("O'B & 100%"));
    goBack(bench);
    QVERIFY(bench.label("New App") && bench.label("Recommended App"));

    bench.press({"Education"});
    goBack(bench);
    QVERIFY(bench.sent("co").contains("104")); // and nobody has asked for the front page again
}

void tst_DOZStoreView::openedLists_data()
{
    QTest::addColumn<QStringList>("taps");
    QTest::addColumn<QString>("request");
    // The expected text is co, ob, a blank and at, trimmed at both ends. A tile of books adds BK
    // at the end; for apps nothing follows the order.
    QTest::newRow("a tile") << QStringList{"Leisure"} << "AND ITEM_GROUP LIKE '105' ORDER BY TOTSALES_NUM DESC";
    QTest::newRow("a tile of books") << QStringList{"◼︎ Book", "For education"}
                                     << "AND ITEM_GROUP LIKE '201' ORDER BY TOTSALES_NUM DESC BK";
    QTest::newRow("new ones are sorted by day")
        << QStringList{"More ❯"} << "AND ITEM_GROUP LIKE '%' ORDER BY LastUpdate_day DESC";
}

void tst_DOZStoreView::openedLists()
{
    QFETCH(QStringList, taps);
    StoreBench bench;
    bench.press(QStringList{"Store"} + taps);
    // No blank is put between co and ob here, unlike in frontPage, so the request of an opened
    // list has to bring it along.
    QTEST((bench.sent("co") + bench.sent("ob") + ' ' + bench.sent("at")).trimmed(), "request");
    goBack(bench);
    QVERIFY(bench.label("◼︎ My Room"));
}

void tst_DOZStoreView::filters()
{
    StoreBench bench;
    bench.press({"Store", "Lifestyle"});
    // The price goes as a number: -1 for all, 1 for paid and 0 for free.
    QCOMPARE(bench.sent("pr"), "-1");
    bench.press({"All", "Paid"});
    QCOMPARE(bench.sent("pr"), "1");
    QVERIFY(bench.label("₩1000") && !bench.label("Hello"));

    // The first Paid opens the choice and the second picks the entry already in force, which must
    // not send a request.
    bench.server.forget();
    bench.press({"Paid", "Paid"});
    QVERIFY(bench.lists().isEmpty());

    bench.press({"Paid", "Free", "◼︎ Book"});
    QCOMPARE(bench.alertText(), "No search result");
    bench.answer(0);
    bench.press({"Lifestyle", "For education"}); // the categories on offer have become those of books
    QVERIFY(bench.label("The Moon"));
    QCOMPARE(bench.sent("pr"), "0");
}

void tst_DOZStoreView::search()
{
    StoreBench bench;
    bench.press({"Store"});
    bench.typeInto(0, "\n");
    QVERIFY(bench.shown<DOZStoreListView>().isEmpty());
    bench.typeInto(0, "O'B\n");
    // The quote in the keyword is doubled, O'B to O''B, or it would end the text in the query
    // early.
    QCOMPARE(bench.sent("co"), "  AND ITEM_Name LIKE '%O''B%' AND ITEM_GROUP LIKE '%'");
    bench.typeInto(0, "\b\n");
    QVERIFY(bench.label("Hello"));
    bench.tap(bench.shown<plat::TextBox>().last());
    QVERIFY(plat::TextBox::focused());
    bench.press({"◼︎ Book"});
    QVERIFY(!plat::TextBox::focused());
    goBack(bench);

    // The keyword that is left in the tab's box does not filter a list with a title.
    bench.tap(bench.label("Recommended App"), {335, 15});
    bench.rest();
    QCOMPARE(bench.sent("co"), "FAVOR_LIST=8");
    QVERIFY(bench.shown<plat::TextBox>().isEmpty());
    // A list with a title has no search box until the magnifier is tapped; after the search the
    // title is gone.
    bench.tap(&bench.screen(), {362, 69});
    bench.typeInto(0, "Tool");
    bench.tap(&bench.screen(), {365, 69}); // the magnifier
    bench.rest();
    QVERIFY(bench.label("Tool 07") && !bench.label("Recommended App"));
    plat::Table *table = bench.shown<plat::Table>().last();
    table->showRow(9, plat::Table::Bottom, false);
    bench.rest();
    QCOMPARE(table->rowCount(), 20);
    bench.press({"All", "Education"});
    QCOMPARE(bench.sent("co"), "  AND ITEM_Name LIKE '%Tool%' AND ITEM_GROUP LIKE '104'");
}

void tst_DOZStoreView::paging()
{
    StoreBench bench;
    bench.press({"Store", "More ❯"});
    plat::Table *table = bench.shown<plat::Table>().last();
    // Each pass shows the last row to fetch more: row 9 brings the count to 20, row 19 to 25, and
    // row 24 adds nothing and raises no alert. With 25 apps the third page is short by five.
    for (int count : {10, 20, 25, 25}) {
        QCOMPARE(table->rowCount(), count);
        table->showRow(count - 1, plat::Table::Bottom, false);
        bench.rest();
    }
    QCOMPARE(bench.alertText(), "");
    bench.press({"Newest", "By name"});
    QCOMPARE(table->rowCount(), 10);
    QVERIFY(bench.label("Customers"));
    bench.press({"◼︎ Book"});
    QVERIFY(bench.label("New Book") && bench.label("The Moon"));
}

void tst_DOZStoreView::login()
{
    StoreBench bench;
    plat::Device::current().keyboard = 400;
    bench.press({"Store", "◼︎ My Room"});
    DOZStoreLoginView *popup = bench.shown<DOZStoreLoginView>().at(0);
    // Taken before the keyboard is up, as the dialog has to come back to exactly this place. While
    // typing, its bottom edge sits on the keyboard, 400 above the popup's lower edge.
    const QRectF atRest = popup->dialogView().frame();
    bench.typeInto(0, "a");
    bench.typeInto(1, "b");
    QCOMPARE(popup->dialogView().frame().bottom(), popup->frame().height() - 400);
    bench.tap(popup, {10, 100});
    bench.rest();
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(popup->dialogView().frame(), atRest);

    bench.press({"Cancel"});
    QVERIFY(bench.label("New App"));
    QCOMPARE(bench.shown<plat::TextBox>().size(), 1);
    bench.press({"◼︎ My Room"});
    plat::pressBackKey();
    bench.rest();
    QVERIFY(bench.label("New App"));
}

void tst_DOZStoreView::automaticLogin()
{
    StoreBench bench;
    QVERIFY(bench.logIn(true));
    // The store tab is opened while the server is dead. That failure must not cost the member the
    // login, so My Room opens later without asking.
    bench.server.die();
    bench.press({"Store"});
    bench.server.revive();
    bench.press({"Library", "Store", "◼︎ My Room"});
    QVERIFY(bench.label("Logout"));
}

void tst_DOZStoreView::silentMarket()
{
    StoreBench bench;
    QVERIFY(bench.logIn(true));
    // Silences the login request, taps, and tells whether exactly one busy sign is up. It does not
    // rest, so the request is still open when it returns.
    const auto waitsAfter = [&bench](const QString &tapped) {
        bench.server.spoil("sn=li&", TestServer::Reply::fault(TestServer::Reply::Silent));
        bench.tap(bench.label(tapped));
        return bench.busyCount() == 1;
    };
    bench.press({"Store"});
    QVERIFY(waitsAfter("◼︎ My Room"));
    bench.press({"◼︎ App"}); // another page is not held up
    QVERIFY(bench.label("New App"));
    QVERIFY(waitsAfter("Membership"));
    bench.press({"Library"});
    QCOMPARE(bench.busyCount(), 0);
    QVERIFY(bench.shown<DOZStoreLoginView>().isEmpty());

    bench.server.spoil("sn=li&", QByteArray("fail"));
    bench.tap(bench.label("Membership"));
    // The refusal is dealt with only after another controller lies on top, and the login popup
    // must not appear over it.
    plat::Controller::top()->present(std::make_shared<plat::Controller>(), false); // an app from the library
    bench.rest();
    QVERIFY(bench.shown<DOZStoreLoginView>().isEmpty());

    bench.market->logout();
    plat::Controller::setRoot(std::make_shared<VeltraViewController>());
    bench.rest();
    bench.press({"Store", "◼︎ My Room"});
    QVERIFY(waitsAfter("OK"));
    bench.press({"Cancel"});
    QCOMPARE(bench.busyCount(), 0);
    QVERIFY(bench.label("New App"));
}

void tst_DOZStoreView::myRoom()
{
    StoreBench bench;
    bench.server.run("INSERT INTO favourite VALUES ('82ann@example.com', 'P2')");
    bench.server.run("INSERT INTO purchase VALUES ('82ann@example.com', 'P3')");
    bench.press({"Store", "◼︎ My Room"});
    logIn(bench);
    QVERIFY(bench.label("Ann   Welcome.") && bench.label("1,200") && bench.label("25000"));

    // P2, Customers, is only a favourite and P3, Gallery, only a purchase, so a mixed-up list
    // would show the wrong name.
    for (const auto &[button, app] : {std::pair("Favourites", "Customers"), {"Purchases", "Gallery"}}) {
        bench.press({button});
        QVERIFY(bench.label(app) && !bench.label("Hello") && !bench.label("Popular"));
        goBack(bench);
    }

    const QPointF besideTitle(280, 17);
    bench.tap(bench.label("Opened"), besideTitle);
    bench.rest();
    QCOMPARE(bench.alertText(), "You have opened no market.");
    bench.answer(0);
    bench.tap(bench.label("Joined"), besideTitle);
    bench.rest();
    bench.press({"Book Club"});
    QVERIFY(bench.label("Club Notes"));
    goBack(bench);

    bench.press({"Logout"});
    QVERIFY(bench.label("New App"));
    bench.press({"◼︎ My Room"});
    QVERIFY(bench.label("MEMBER LOGIN"));
    QCOMPARE(bench.busyCount(), 0);
}

void tst_DOZStoreView::nothingStandsStill()
{
    StoreBench bench;
    QVERIFY(bench.logIn(true));
    bench.press({"Store"});
    const auto silent = TestServer::Reply::fault(TestServer::Reply::Silent);
    for (const char *request : {"ProductDetail", "ProductScreenShot"}) {
        bench.server.spoil(request, silent);
        bench.tap(bench.label("Hello"));
        // The request may come later than the tap, so each try moves time on by 0.1 before it
        // looks at the latest address. The inner brackets keep the comma from splitting the
        // macro's arguments.
        QTRY_VERIFY((bench.step(0.1), bench.server.last().address.contains(request)));
        QCOMPARE(bench.busyCount(), 1);
        plat::pressBackKey();
        bench.rest();
        QCOMPARE(bench.busyCount(), 0);
    }
    bench.server.spoil("UserInfo", silent);
    bench.tap(bench.label("◼︎ My Room"));
    // A second lets the login finish, so that it is UserInfo that is waiting.
    bench.step(1);
    QCOMPARE(bench.busyCount(), 1);
    bench.press({"◼︎ App"});
    QVERIFY(bench.busyCount() == 0 && bench.label("New App"));
}

void tst_DOZStoreView::allPurchasesAndFavouritesShow()
{
    StoreBench bench;
    for (const char *list : {"favourite", "purchase"}) {
        // The numbers are compared as text; P101 to P112 fit, which makes 12 entries, more than
        // one page holds.
        bench.server.run(QString("INSERT INTO %1 SELECT '82ann@example.com', NUMB FROM product WHERE NUMB > 'P100' "
                                 "AND NUMB < 'P113'")
                             .arg(list));
    }
    bench.press({"Store", "◼︎ My Room"});
    logIn(bench);
    for (const char *button : {"Favourites", "Purchases"}) {
        bench.press({button});
        plat::Table *table = bench.shown<plat::Table>().last();
        table->showRow(MarketServer::PageSize - 1, plat::Table::Bottom, false);
        bench.rest();
        QCOMPARE(table->rowCount(), 12);
        goBack(bench);
    }
}

// The reply is a letter, a bar and a text. Y shows the text and N shows nothing, yet both load the
// list again; with no reply there is a notice and the list is not reloaded.
void tst_DOZStoreView::deleteTestApp_data()
{
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("notice");
    QTest::addColumn<int>("reloads");
    QTest::newRow("yes") << "Y|Deleted"
                         << "Deleted" << 1;
    QTest::newRow("no") << "N|Not yours"
                        << "" << 1;
    QTest::newRow("no reply") << ""
                              << "The server cannot be reached." << 0;
}

void tst_DOZStoreView::deleteTestApp()
{
    QFETCH(QString, reply);
    StoreBench bench;
    bench.press({"Store", "◼︎ My Room"});
    logIn(bench);
    bench.press({"Details"});
    // Clears the requests of the login and the list, so that those counted below come from the
    // deletion alone.
    bench.server.forget();
    bench.server.spoil("TestAppDelete", reply);
    // Button 0 comes first: the check in the second pass that no request was sent proves that it
    // deletes nothing. Button 1 then sends the request that meets the spoiled reply.
    for (int button : {0, 1}) {
        bench.hold(bench.label("Draft"), 0.8);
        bench.rest();
        QCOMPARE(bench.alertText(), "Delete this app?");
        QVERIFY(bench.server.requests().isEmpty());
        bench.answer(button);
    }
    QCOMPARE(bench.server.requests().at(0).value("pid"), MarketServer::TestApp);
    QTEST(bench.alertText(), "notice");
    QTEST(int(bench.lists().size()), "reloads");
}

void tst_DOZStoreView::membership()
{
    StoreBench bench;
    bench.server.run("INSERT INTO market VALUES ('M2', 'Tool Shed', '', 'Cy', '82ann@example.com', 3, 20, '', 'Y')");
    bench.server.run("UPDATE product SET MM_ID = 'M2' WHERE APP_ID LIKE 'tool%'");
    bench.press({"Membership", "OK"});
    QCOMPARE(bench.alertText(), "Please check e-mail and password");
    bench.answer(0);
    logIn(bench);
    bench.press({"Book Club"});
    QVERIFY(bench.label("Club Notes") && bench.label("Bo"));

    // The keyword typed in one market's page goes along to the next: the list of Tool Shed is
    // asked with o.
    bench.typeInto(0, "o\n");
    bench.tap(&bench.screen(), {355, 69});
    bench.rest();
    bench.press({"Tool Shed"});
    QVERIFY(bench.label("Tool Shed") && bench.label("Cy") && bench.label("Tool 01"));
    QCOMPARE(bench.sent("co"), " AND ITEM_Name LIKE '%o%'");
    plat::Table *table = bench.shown<plat::Table>().last();
    table->showRow(9, plat::Table::Bottom, false);
    bench.rest();
    QCOMPARE(table->rowCount(), 20);

    bench.press({"Store", "◼︎ My Room"}); // the same login
    QVERIFY(bench.label("Logout"));
    // With the markets gone the member is still logged in, so the alert speaks of markets and not
    // of the login.
    bench.server.run("DELETE FROM market");
    bench.press({"Membership"});
    QCOMPARE(bench.alertText(), "You have joined or opened no market.");
}

void tst_DOZStoreView::noMarket()
{
    StoreBench bench;
    bench.server.die();
    bench.press({"Store"});
    QVERIFY(bench.label("The store cannot be reached."));
    QCOMPARE(bench.noticeAfter("Education"), "The store cannot be reached.");
    plat::pressBackKey();
    QVERIFY(bench.shown<DOZStoreListView>().isEmpty());
    bench.press({"Membership", "OK"});
    QCOMPARE(bench.alertText(), "The server cannot be reached.");
    bench.answer(0);

    plat::Bundle::setProperty("engine.market_address", "");
    // The tabs are built anew once the address is empty. From here the message is that no store is
    // set up, not that it cannot be reached, and no login is offered.
    plat::Controller::setRoot(std::make_shared<VeltraViewController>());
    bench.rest();
    bench.press({"Store"});
    QVERIFY(bench.label("No store is set up."));
    bench.press({"◼︎ My Room"});
    QVERIFY(bench.label("No store is set up.") && bench.shown<DOZStoreLoginView>().isEmpty());
    bench.press({"Membership"});
    QCOMPARE(bench.alertText(), "No store is set up.");
    QCOMPARE(bench.busyCount(), 0);
}

// A customer's own market is not asked for members: there everybody would count as one who is logged in.
void tst_DOZStoreView::marketOfACustomer()
{
    StoreBench bench;
    // The license is written before the store tab is first opened, and the list request has to
    // carry it as lic. The && chain stops at the first step that fails.
    SqliteLib db;
    QVERIFY(db.open(plat::Device::documents() + "/preferences.db") &&
            db.execute("CREATE TABLE engine (marketurl TEXT, customerlicense TEXT)") &&
            db.execute("INSERT INTO engine VALUES ('http://127.0.0.1:9', 'C1')"));
    bench.press({"Store"});
    QCOMPARE(bench.sent("lic"), "C1");
    bench.press({"◼︎ My Room"});
    QVERIFY(!bench.shown<DOZStoreLoginView>().isEmpty());
}

static const TestCase s_case = testCase<tst_DOZStoreView>();
#include "tst_DOZStoreView.moc"
