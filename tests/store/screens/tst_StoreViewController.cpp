/*
 * Plays through the first generation's store screen and the page of a single app, with a test
 * market server behind them. Screens are presented over the top controller and worked by label,
 * row or position, while the server's tables are changed directly to create purchases, prices or
 * refusals. The checks look at three places: the labels and rows on screen, the queries the store
 * sent, and the apps installed at the end. Several tests hold replies back to make sure that the
 * user can always leave a wait.
 */
#include "../StoreBench.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/roles/ScriptParts.h"
#include "foundation/io/FileLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "samples/customers/Customers.h"
#include "samples/hello/Hello.h"
#include "store/look/ScreenShotPages.h"
#include "store/market/StoreCategory.h"
#include "store/screens/StoreDetailViewController.h"
#include "store/screens/StoreViewController.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

struct ScreensBench : StoreBench
{
    ScreensBench() : StoreBench(MarketServer::FirstGeneration) {}

    // Creates the screen with the bench's market, presents it without animation and waits for
    // rest. The returned pointer does not own the screen, so it is good only as long as the screen
    // is presented or held elsewhere.
    template <class Screen, class... Args> Screen *open(Args &&...args)
    {
        const auto screen = std::make_shared<Screen>(market, std::forward<Args>(args)...);
        plat::Controller::top()->present(screen, false);
        rest();
        return screen.get();
    }
    // Needs the store's Search label in view. The keyword goes into the first text box of the
    // dialog.
    void search(const QString &keyword)
    {
        press({"Search"});
        typeInto(0, keyword);
        press({"OK"});
    }
    // Counts the rows of the last table shown, and so needs at least one table on the screen.
    int rows() { return shown<plat::Table>().last()->rowCount(); }
};

} // namespace

// The first generation's store with its lists, the member's room and the details of an app, against a market.
class tst_StoreViewController : public QObject
{
    Q_OBJECT

private slots:
    void categoryPagesAndFilters();
    void searchAndSeller();
    void myRoom();
    void nothingStandsStill();
    void allPurchasesAndFavouritesShow();
    void premiumMarket();
    void deleteTestApp();
    void purchaseButton_data();
    void purchaseButton();
    void install_data();
    void install();
    void pageFromAScript_data();
    void pageFromAScript();
    void detailActions();
    void screenShots();
    void statusBarLeadsToTop();
};

// Follows one list through category, filter and sorting, and checks the conditions in the query as
// well as the rows. A change of category has to drop both the filter and the sorting.
void tst_StoreViewController::categoryPagesAndFilters()
{
    ScreensBench bench;
    bench.open<StoreViewController>();
    QCOMPARE(bench.sent("co"), "FAVOR_LIST=4");
    QVERIFY(bench.label("₩3,000") && !bench.label("Popular"));

    bench.press({"Category", StoreCategory::getCategoryString(2)});
    bench.rest();
    QCOMPARE(bench.rows(), 20); // the first page does not fill the screen
    bench.press({"Paid", "Popular", "By name"});
    // No keyword is set, so the name pattern is an empty '%%', and category 2 goes out with two
    // digits.
    QCOMPARE(bench.sent("co"), "  AND ITEM_Name LIKE '%%' AND ITEM_GROUP LIKE '02'");
    // Two values are joined here: the trailing "1" is "pr", not a part of the ORDER BY text.
    QCOMPARE(bench.sent("ob") + bench.sent("pr"), " ORDER BY Item_Name ASC1");
    QCOMPARE(bench.rows(), 5);

    bench.press({"Category", StoreCategory::getCategoryString(1)});
    // "Popular" in place of "By name" shows that the sorting was reset. Customers is visible
    // although the Paid filter gives no result in this category, so the filter was reset too.
    QVERIFY(bench.label("Popular") && bench.label("Customers"));
    QCOMPARE(bench.label("Starter Bundle")->parentView()->views().size(), 5); // no price for another tool's app
    QCOMPARE(bench.noticeAfter("Paid"), "No search result");
    QCOMPARE(bench.busyCount(), 0);
}

void tst_StoreViewController::searchAndSeller()
{
    ScreensBench bench;
    bench.open<StoreViewController>();
    // Goes by way of the details page of Hello back to the store with the seller's list. Sorting
    // it must keep the seller, which is why Tool 01 may not appear.
    bench.press({"Hello", "Other apps of the seller", "Popular", "By name"});
    QVERIFY(bench.label("Apps of studio@example.com") && bench.label("Gallery") && !bench.label("Tool 01"));

    // The apostrophe would end a quoted text in the query if it were passed on as it is. The app
    // found also has "&" and "%" in its name.
    bench.search("O'B");
    bench.press({"Popular", "Best rated"});
    QVERIFY(bench.label("Results for O'B") && bench.label("O'B & 100%"));
    QCOMPARE(bench.rows(), 1);
    // The dialog offers the last keyword again while its results are shown. The recommended list
    // ends the search, and the box is empty afterwards.
    bench.press({"Search"});
    QCOMPARE(bench.shown<plat::TextBox>().first()->text(), "O'B");
    bench.press({"Cancel", "Recommended", "Search"});
    QCOMPARE(bench.shown<plat::TextBox>().first()->text(), "");
}

// Starts as a guest, so My Room asks for the login first. From there the test visits the balance,
// both personal lists and the opened markets, then logs out.
void tst_StoreViewController::myRoom()
{
    ScreensBench bench;
    // The server's tables know the member by "82" followed by the address.
    bench.server.run("INSERT INTO favourite VALUES ('82ann@example.com', 'P2')");
    bench.server.run("INSERT INTO purchase VALUES ('82ann@example.com', 'P3')");
    auto *store = bench.open<StoreViewController>();
    bench.press({"Category", StoreCategory::getCategoryString(1), "My Room"}); // the category hides no purchase later
    bench.typeInto(0, MarketServer::Member);
    bench.typeInto(1, MarketServer::Password);
    bench.press({"OK"});
    // The balance changes on the server only. Covering and uncovering the store has to make it ask
    // again, or the old amount would remain.
    bench.server.run("UPDATE member SET CASH = 77");
    store->present(std::make_shared<plat::Controller>(), false);
    store->dismiss(false);
    bench.rest();
    QVERIFY(bench.label("77"));

    bench.press({"Favourites"});
    QVERIFY(bench.rows() == 1 && bench.label("Customers"));
    bench.press({"Purchases"});
    QVERIFY(bench.rows() == 1 && bench.label("Gallery"));

    bench.press({"My Room"});
    // The label gives only the height: a point 15 below its upper edge, converted to the screen.
    // The x of 340 hits the control at the right of that row.
    bench.tap(&bench.screen(), {340, bench.label("Opened")->map({0, 15}, nullptr).y()});
    bench.rest();
    bench.press({"You have opened no market.", "Details", "Book Club"});
    QVERIFY(bench.label("2023-11-02"));
    bench.press({"Club Notes"});
    const auto requests = bench.server.requests();
    // An app of a member market must be asked for with the code of that market, here M1.
    QVERIFY(std::ranges::any_of(requests, [](const TestServer::Request &request) {
        return request.value("st") == "ProductDetail" && request.value("co") == "M1";
    }));
    store->dismiss(false);
    bench.rest();
    bench.press({"My Room", "Logout"});
    QVERIFY(!bench.market->isLogin() && bench.label("Hello"));
}

// Three requests never get an answer: the details of an app, the member's data and a login. Each
// time a step by the user must end the wait at once and clear the busy state.
void tst_StoreViewController::nothingStandsStill()
{
    ScreensBench bench;
    QVERIFY(bench.logIn());
    auto *store = bench.open<StoreViewController>();
    const auto silent = TestServer::Reply::fault(TestServer::Reply::Silent);
    bench.server.spoil("ProductDetail", silent);
    bench.tap(bench.label("Hello"));
    bench.step(1);
    QCOMPARE(bench.busyCount(), 1);
    // The back key gives up the waiting request but does not leave the store itself.
    plat::pressBackKey();
    bench.step(1);
    QVERIFY(bench.busyCount() == 0 && plat::Controller::top() == store);

    bench.server.spoil("UserInfo", silent);
    bench.tap(bench.label("My Room"));
    bench.step(1);
    QCOMPARE(bench.busyCount(), 1);
    bench.press({"Recommended"});
    QVERIFY(bench.busyCount() == 0 && bench.label("Hello"));

    QVERIFY(bench.logIn(true));
    // The new manager finds the login that was kept, since My Room goes straight to a login
    // request without showing the dialog.
    bench.market = std::make_shared<MarketManager>(); // has still to log in
    bench.open<StoreViewController>();
    bench.server.spoil("sn=li&", silent);
    bench.tap(bench.label("My Room"));
    QCOMPARE(bench.busyCount(), 1);
    bench.tap(bench.label("Search")); // which a late answer shall not cover
    QCOMPARE(bench.busyCount(), 0);
}

// Puts every product into both personal lists, so each is longer than one page. More rows than
// PageSize prove that the next page was loaded.
void tst_StoreViewController::allPurchasesAndFavouritesShow()
{
    ScreensBench bench;
    QVERIFY(bench.logIn());
    for (const char *list : {"favourite", "purchase"})
        bench.server.run(QString("INSERT INTO %1 SELECT '82ann@example.com', NUMB FROM product").arg(list));
    auto *store = bench.open<StoreViewController>();
    // Both loaders have the same signature, so pointers to them let one loop body test the two
    // lists.
    for (const auto load : {&StoreViewController::loadFavoriteAppList, &StoreViewController::loadSaledAppList}) {
        (store->*load)();
        bench.rest();
        bench.shown<plat::Table>().last()->showRow(bench.rows() - 1, plat::Table::Bottom, false);
        bench.rest();
        QVERIFY(bench.rows() > MarketServer::PageSize);
    }
}

// With a customer licence the store shows no My Room, seller, price, rating or reviews, and the
// app's button asks about installing at once, without a login or a purchase.
void tst_StoreViewController::premiumMarket()
{
    ScreensBench bench;
    bench.market->setCustomerLicenseString("C1");
    bench.open<StoreViewController>();
    QVERIFY(!bench.label("My Room") && !bench.label("studio"));
    bench.press({"Gallery"});
    QVERIFY(!bench.label("₩3,000") && !bench.label("Rating") && !bench.label("Reviews"));
    bench.tap(bench.shown<plat::Button>().at(2)); // behind the back button and the sample
    bench.rest();
    QCOMPARE(bench.alertText(), "Install this app?");
}

void tst_StoreViewController::deleteTestApp()
{
    ScreensBench bench;
    QVERIFY(bench.logIn());
    bench.open<StoreViewController>()->loadTestAppList();
    bench.rest();
    // Drags the first row sideways by the given amount within a tenth of a second. A positive
    // amount goes to the right and uncovers Delete.
    const auto swipe = [&](double by) {
        bench.drag(bench.shown<plat::Table>().last()->cellAt(0), {by, 0}, 0.1);
        bench.rest();
    };
    swipe(-120);
    swipe(120);
    QVERIFY(bench.label("Delete"));
    // While Delete is uncovered, a tap on the row only covers it again. The list is still there,
    // so no details page was opened.
    bench.tapRow(0);
    QVERIFY(!bench.label("Delete") && bench.label("Test Apps"));

    swipe(120);
    bench.server.spoil("TestAppDelete", TestServer::Reply("N|Not yours."));
    QCOMPARE(bench.noticeAfter("Delete"), "Not yours.");
    // Only one refusal is prepared, and it comes late. If the second tap also sent a request, that
    // one would be granted and the row would be gone, so the single row below shows that it was
    // ignored.
    bench.server.spoil("TestAppDelete", TestServer::Reply("N|Not yours.").late(0.5));
    bench.tap(bench.label("Delete")); // of two taps one counts
    QCOMPARE(bench.noticeAfter("Delete"), "Not yours.");
    QCOMPARE(bench.rows(), 1);
    QCOMPARE(bench.noticeAfter("Delete"), "No search result");
}

// The status is passed as its number, with 1 for installed and 2 for an update being available. An
// empty question means that a tap on the button brings up no alert.
void tst_StoreViewController::purchaseButton_data()
{
    QTest::addColumn<QString>("app");
    QTest::addColumn<int>("status");
    QTest::addColumn<bool>("isLoggedIn");
    QTest::addColumn<QString>("title");
    QTest::addColumn<QString>("question");
    QTest::newRow("a guest must buy even a free app") << MarketServer::Hello << 0 << false << "Purchase"
                                                      << "";
    QTest::newRow("free") << MarketServer::Hello << 0 << true << "Download"
                          << "Install this app?";
    QTest::newRow("bought") << MarketServer::Gallery << 0 << true << "Download"
                            << "Install this app?";
    QTest::newRow("not bought") << "P103" << 0 << true << "Purchase"
                                << "";
    QTest::newRow("a test app costs nothing") << MarketServer::TestApp << 0 << true << "Download"
                                              << "Install this app?";
    QTest::newRow("installed") << MarketServer::Hello << 1 << true << "Installed"
                               << "";
    // P103 is not bought, as in the row further up, but with status 2 the button goes directly to
    // the question.
    QTest::newRow("an update is not bought") << "P103" << 2 << true << "Update"
                                             << "Install this app?";
}

void tst_StoreViewController::purchaseButton()
{
    QFETCH(QString, app);
    QFETCH(int, status);
    QFETCH(bool, isLoggedIn);
    ScreensBench bench;
    bench.server.run("INSERT INTO purchase VALUES ('82ann@example.com', 'P3')");
    // Gives the test app a price, so its "Download" title cannot come from being free.
    bench.server.run("UPDATE product SET SALES_PRICE = 500 WHERE NUMB = 'TA1'");
    // Logs in only for the rows that want it; for a guest the first half is already true.
    QVERIFY(!isLoggedIn || bench.logIn());
    bench.open<StoreDetailViewController>(MarketAppInfo{.appNumber = app, .status = MarketAppInfo::Status(status)});
    plat::Button *button = bench.shown<plat::Button>().at(2); // behind the back button and the sample
    QTEST(button->title(), "title");
    if (isLoggedIn && button->title() == "Purchase")
        return; // the purchase page has its own test
    bench.tap(button);
    bench.rest();
    QTEST(bench.alertText(), "question");
}

void tst_StoreViewController::install_data()
{
    QTest::addColumn<bool>("works");
    QTest::newRow("an installation brings the recommended apps back") << true;
    QTest::newRow("a failure leaves the list") << false;
}

// Takes a guest from the search to the installed app: login by way of Purchase, then the same
// button again to install. Success and failure both close the details page but leave different
// lists behind.
void tst_StoreViewController::install()
{
    QFETCH(bool, works);
    ScreensBench bench;
    // The file arrives without trouble but is no package, so the failure comes from installing and
    // not from the download.
    if (!works)
        bench.server.putFile("storefile/hello.apk", "no package");
    auto *store = bench.open<StoreViewController>();
    bench.search("Hell");
    bench.press({"Hello", "Purchase"});
    bench.typeInto(0, MarketServer::Member);
    bench.typeInto(1, MarketServer::Password);
    QCOMPARE(bench.noticeAfter("OK"), "You are logged in");
    bench.tap(bench.shown<plat::Button>().at(2));
    bench.rest();
    bench.press({"Install"});
    bench.rest();
    QCOMPARE(bench.alertText(), plat::Bundle::text(works ? "Installed App" : "Fail to Install"));
    bench.press({"OK"});
    bench.rest();
    QCOMPARE(plat::Controller::top(), store);
    QCOMPARE(bench.busyCount(), 0);
    // The search for "Hell" does not list Gallery, so both labels together appear only if the
    // recommended apps came back.
    QCOMPARE(bench.label("Installed") && bench.label("Gallery"), works);
    QCOMPARE(AppManager().getInstalledAppList().size(), works ? 1 : 0);
}

// The change column is either a SET clause for the product's row, empty for no change, or the word
// "list", which makes the market's lists fail. Customers 1.0 is installed beforehand in every row.
void tst_StoreViewController::pageFromAScript_data()
{
    QTest::addColumn<QString>("product");
    QTest::addColumn<QString>("change");
    QTest::addColumn<QString>("installed");
    const QString own = "customers 1.0, ";
    QTest::newRow("a new app") << MarketServer::Hello << "" << own + "hello 1.0";
    QTest::newRow("an update") << MarketServer::Customers << "SET VERSION = '2.0'"
                               << "customers 2.0";
    QTest::newRow("a book") << MarketServer::Moon << "" << own + "moon 1.0";
    QTest::newRow("an app of a member market") << "P7"
                                               << "" << own + "club 1.0";
    // The market's APP_ID takes precedence over the id inside the package: the hello sample ends
    // up as "greeting".
    QTest::newRow("a package that gets its number here")
        << MarketServer::Hello << "SET DOWNLOAD_URL = 'storefile/hello.apk$hello.ipa', APP_ID = 'greeting'"
        << own + "greeting 1.0";
    // The product is Hello, but its file is the customers package. It must not overwrite the
    // customers app already there, so 1.0 stays and 6.6 appears nowhere.
    QTest::newRow("a package in the place of another app")
        << MarketServer::Hello << "SET DOWNLOAD_URL = 'storefile/customers.apk$hello.apk', VERSION = '6.6'"
        << "customers 1.0";
    QTest::newRow("the market's list does not come") << MarketServer::Hello << "list"
                                                     << "customers 1.0";
}

// Opens an app's page from a script instead of from the store, installs from there and lists what
// is installed afterwards.
void tst_StoreViewController::pageFromAScript()
{
    QFETCH(QString, product);
    QFETCH(QString, change);
    ScreensBench bench;
    QVERIFY(bench.logIn(true, true));
    const QString package = plat::Device::temporary() + "/customers.apk";
    // Installed through AppManager directly, so the test starts with an app that did not come from
    // this market's store.
    QVERIFY(FileLib::makeFile(package, sample::customers().file()) && AppManager().install(package));
    bench.server.putFile("storefile/hello.apk", sample::hello().file());
    if (change.startsWith("SET"))
        bench.server.run("UPDATE product " + change + " WHERE NUMB = ?", {product});
    // One spoiled reply serves one request, so two are needed to let the first two list requests
    // fail.
    for (int list = 0; change == "list" && list < 2; ++list)
        bench.server.spoil("ProductList", TestServer::Reply::failure(500));

    ScriptParts::instance().openStorePage(*plat::Controller::top(), "market", "", product);
    bench.rest();
    bench.tap(bench.shown<plat::Button>().at(2)); // behind the back button and the sample
    bench.rest();
    bench.press({"Install"});
    bench.rest();
    QStringList installed;
    // Books are kept in a list of their own. Apps come first, which gives "customers 1.0, moon
    // 1.0" for the book.
    for (const auto &list : {AppManager().getInstalledAppList(), AppManager().getInstalledBookList()}) {
        for (const std::shared_ptr<AppSetting> &app : list)
            installed << app->appId() + ' ' + app->version();
    }
    QTEST(installed.join(", "), "installed");
}

void tst_StoreViewController::detailActions()
{
    ScreensBench bench;
    bench.open<StoreDetailViewController>(MarketAppInfo{.appNumber = MarketServer::Gallery});
    QVERIFY(bench.label("2024-01-09") && bench.label("3.5 (12 ratings)"));
    // The page was opened without a store beneath it, so the seller's apps lead nowhere. For a
    // guest, Report brings up something to cancel instead of the report.
    bench.press({"Other apps of the seller", "Report", "Cancel"}); // there is no store to go to, and no login
    QVERIFY(bench.logIn());
    QCOMPARE(bench.noticeAfter("Favourites"), "Added to your favourites.");
    bench.press({"Ask"});
    QVERIFY(bench.label("Ask the developer or seller."));
    bench.press({"Cancel", "Reviews"});
    QVERIFY(bench.label("Review 12"));
}

void tst_StoreViewController::screenShots()
{
    ScreensBench bench;
    bench.open<StoreDetailViewController>(MarketAppInfo{.appNumber = MarketServer::Gallery});
    bench.tap(&bench.screen(), {80, 250});
    bench.rest();
    ScreenShotPages *pages = bench.shown<ScreenShotPages>().value(0);
    QVERIFY(pages);
    // The first drag moves on by one page, 390 wide. The second finds no further page, and the
    // offset has to return to 390.
    for (int i = 0; i < 2; ++i) {
        bench.drag(pages, {-100, 0}, 0.1);
        bench.step(2);
        QCOMPARE(pages->offset().x(), 390);
    }
    plat::pressBackKey();
    bench.rest();
    // From now on the picture's address answers with a page of text, which cannot be shown as an
    // image.
    bench.server.on("/ups/Download.do", "<html>Not found</html>");
    bench.tap(&bench.screen(), {80, 250});
    bench.rest();
    QVERIFY(!bench.shown<plat::ImageView>(*bench.shown<ScreenShotPages>().at(0)).isEmpty()); // the placeholder
}

// A tap in the strip at the top of the screen, at y = 20, must scroll the page from 40 back to 0.
void tst_StoreViewController::statusBarLeadsToTop()
{
    ScreensBench bench;
    bench.open<StoreDetailViewController>(MarketAppInfo{.appNumber = MarketServer::Gallery});
    plat::ScrollView *page = bench.shown<plat::ScrollView>().value(0);
    QVERIFY(page);
    page->setOffset({0, 40});
    bench.tap(&bench.screen(), {80, 20});
    bench.rest();
    QCOMPARE(page->offset().y(), 0);
}

static const TestCase s_case = testCase<tst_StoreViewController>();
#include "tst_StoreViewController.moc"
