/*
 * Drives StoreInstall against a test market server, from the checks before a purchase to the app
 * in the installed list. One group of rows calls doDownloadApp directly and folds everything that
 * happened into one string to compare. Most other tests go through installAction, answer its
 * question through plat::answer and let the bench's time run, because questions, popups and
 * replies arrive only as the bench steps. What counts at the end is the report of onResult
 * together with the apps that a new AppManager lists, so a refused or broken download has to leave
 * both right.
 */
#include "../StoreBench.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/io/FileLib.h"
#include "platform/services/OtherApps.h"
#include "samples/customers/Customers.h"
#include "samples/hello/Hello.h"
#include "store/market/StoreInstall.h"
#include "support/Patience.h"
#include "support/TestCase.h"

#include <QDir>
#include <QTest>

// From "Download" to the installed app.
class tst_StoreInstall : public QObject
{
    Q_OBJECT

private slots:
    void gatesAndRoads_data();
    void gatesAndRoads();
    void downloads_data();
    void downloads();
    void failedUpdateKeepsTheApp_data();
    void failedUpdateKeepsTheApp();
    void combinedPackage();
    void combinedPackageTakesNoOtherPlace();
    void lostAppIsNotTakenFromAnotherPackage();
    void closedScreenInstallsNothing();
    void asksOnce();
    void showsProgressAndCanBeCancelled_data();
    void showsProgressAndCanBeCancelled();
    void withoutAnswerThePageOpens();
};

namespace {

using Reply = TestServer::Reply;

// Stands in for the service that hands addresses to other apps. It claims that any address can be
// opened and only notes it, so a test can compare the address without leaving the process.
struct OpenedAddresses : plat::OtherApps
{
    bool canOpen(const QString &) override { return true; }
    // The comma operator notes the address first and then returns true, so the caller believes
    // that it was opened.
    bool open(const QString &address) override { return all += address, true; }
    bool canSend(bool) override { return false; }
    void compose(const Letter &, std::function<void(Sent)>) override {}
    void share(const QVariantList &, plat::View *, std::function<void(bool)>) override {}
    bool preview(const QString &) override { return false; }

    // Addresses are joined without a separator. An empty string means that nothing was opened, and
    // a second opening would lengthen the text and fail the comparison.
    QString all;
};

// Runs one whole installation: fetches the details, asks, agrees, then steps the bench until the
// download has settled. StoreInstall is a local here, so the work must end before the return. The
// result stays empty if onResult was never called, and an empty optional equals neither true nor
// false, so a missing report fails the caller's comparison too.
std::optional<bool> install(MarketBench &bench, const QString &number)
{
    // Tests call this several times on one bench, so each run starts on a root of its own, free of
    // what the last run presented.
    plat::Controller::setRoot(std::make_shared<plat::Controller>());
    MarketAppInfo app = bench.details(number);
    StoreInstall steps(StoreInstall::Launcher, bench.market, app);
    std::optional<bool> result;
    steps.onResult = [&](bool isInstalled) { result = isInstalled; };
    steps.installAction();
    // Button 1 agrees to the question; button 0 declines, as in closedScreenInstallsNothing.
    plat::answer(1);
    bench.step(0.2); // the popup opens
    bench.settle();
    bench.step(0.2);
    return result;
}

// Gives id and version of each app in the order of AppManager's list, such as "hello 1.0,
// customers 1.0", and an empty string if there is none. The order is part of what the tests
// compare.
QString installed()
{
    QStringList apps;
    for (const auto &app : AppManager().getInstalledAppList())
        apps << app->appId() + ' ' + app->version();
    return apps.join(", ");
}

} // namespace

// The outcome column is a concatenation in a fixed order: "login ", "bought ", "busy ", the
// alert's text, the opened addresses. Parts that did not occur are missing, so "bought " followed
// by the question means a purchase without a login request and without an opened address.
void tst_StoreInstall::gatesAndRoads_data()
{
    QTest::addColumn<StoreInstall::Generation>("generation");
    QTest::addColumn<QString>("state");
    QTest::addColumn<MarketAppInfo>("app");
    QTest::addColumn<QString>("outcome");
    // The package name "p&q" is chosen for its ampersand: in an address it has to appear as p%26q,
    // which the rows with a manifest link check.
    const auto row = [](const char *name, StoreInstall::Generation generation, const char *state, const char *platform,
                        const char *tool, const QString &outcome, const char *number = "P1",
                        const char *file = "a.b.apk") {
        QTest::newRow(name) << generation << state
                            << MarketAppInfo{.fileName = file,
                                             .appPackage = "p&q",
                                             .appNumber = number,
                                             .platform = platform,
                                             .dvTool = tool}
                            << outcome;
    };
    const auto first = StoreInstall::FirstGeneration, tab = StoreInstall::Launcher;
    const QString asks = "앱을 설치하시겠습니까?", link = "itms-services://?action=download-manifest&url=https://";
    row("a free app is bought first", tab, "member", "AndiOS", " z ip", "bought " + asks);
    // The same platform text passes for the Launcher in the row above, in mixed case, but ends
    // here in an alert that the app cannot run on iOS.
    row("the generations differ in their platforms", first, "member", "ANDIOS", "Zorel",
        "iOS 플랫폼에서 실행할 수 없는 앱입니다");
    // Upper-case "ZIP" is turned away as an Android-only app in this generation, while the
    // Launcher accepted " z ip" in spite of its blanks and small letters.
    row("the tool counts as it is written", first, "member", "all", "ZIP", "안드로이드 전용 앱입니다");
    row("a test app needs no tool and no purchase", first, "member", "ALL", "", asks, "TA1");
    row("a guest logs in", tab, "guest", "ANDIOS", "Zorel", "login ");
    // The premium market is not logged in either, yet the question comes at once, with neither
    // "login " nor "bought " before it.
    row("but not on a premium market", tab, "premium", "ANDIOS", "Zorel", asks);
    row("the market refuses", tab, "member", "ANDIOS", "Zorel", "Refused.", "P3");
    row("no reply is no purchase", tab, "dead", "ANDIOS", "Zorel", "서버에 접속할 수 없습니다");
    // The page is named after the file up to its first dot: "a.b.apk" becomes apps/a.
    row("a download page", first, "premium", "ALL", "IPA", "http://old.example/apps/a/download.html");
    // The market's address is old.example, but the manifest is sought at new.example: the test
    // sets "old" and "new" as the two host words, and one replaces the other. The download page in
    // the row above keeps the old host.
    row("a manifest on the market", tab, "premium", "ANDIOS", "Zorel", link + "new.example/iosapps/a.plist", "P1",
        "a.plist");
    row("a link alone", first, "premium", "IOS", "Zorel", link + "m/p%26q.plist");
    // "busy " tells that a download is still running beside the opened link. The first
    // generation's row above opens its link without one.
    row("the launcher also downloads", tab, "premium", "ALL", "Zorel", "busy " + link + "m/p%26q.plist");
}

// Sets up the market that the state names, calls doDownloadApp without a tap and builds the
// outcome string. States other than "guest" and "premium" log in first.
void tst_StoreInstall::gatesAndRoads()
{
    QFETCH(StoreInstall::Generation, generation);
    QFETCH(QString, state);
    QFETCH(MarketAppInfo, app);
    QFETCH(QString, outcome);
    MarketBench bench;
    // The slot takes the object over. The plain pointer is kept only to read the addresses while
    // the slot still holds it.
    auto *opened = new OpenedAddresses;
    plat::slot<plat::OtherApps>().reset(opened);
    plat::Bundle::setProperty("store.manifestBaseUrl", "https://m/");
    plat::Bundle::setProperty("store.legacyMarketHostWord", "old");
    plat::Bundle::setProperty("store.marketHostWord", "new");
    if (state == "premium") {
        plat::Bundle::setProperty("engine.market_address", "old.example");
        bench.market = std::make_shared<MarketManager>("C7");
    } else if (state != "guest") {
        QVERIFY(bench.logIn());
    }
    // Spoiled after the login, so only the purchase of the free app goes unanswered.
    if (state == "dead")
        bench.server.spoil("FreePay", Reply::failure(500));

    QString seen;
    StoreInstall steps(generation, bench.market, app);
    steps.onNeedsLogin = [&] { seen += "login "; };
    steps.doDownloadApp();
    bench.settle();
    // The query returns the literal word once the purchase table has a row and nothing otherwise,
    // so a purchase shows up as text. The pieces are put together only after everything has
    // settled; their order is that of this expression, not of the events.
    seen += bench.server.value("SELECT 'bought ' FROM purchase") + (bench.busyCount() ? "busy " : "");
    QCOMPARE(seen + bench.alertText() + opened->all, outcome);
}

// The titles speak of the count that the server reports, which is one more than the number given
// to setParts: 0 parts are reported as 1, and 2 parts as 3.
void tst_StoreInstall::downloads_data()
{
    QTest::addColumn<QString>("licence");
    QTest::addColumn<int>("parts");
    QTest::addColumn<QStringList>("sent");
    const QString count = "dlcnt&pid=P1&lic=C7&ta=", part = "dldat&fn=storefile/hello.apk.";
    // Without a licence no count is asked for. One request fetches the whole file, although the
    // server has two parts ready.
    QTest::newRow("the public market")
        << "" << 2 << QStringList{"dlx&pcl=&pid=P1&fn=storefile/hello.iosapk&sid=studio@example.com&ft=iosapk"};
    QTest::newRow("a count of 1 is the whole file")
        << "C7" << 0 << QStringList{count, "dlx&pid=P1&fn=storefile/hello.apk&lic=C7&mid=&ta="};
    QTest::newRow("a count of 3 is two parts") << "C7" << 2 << QStringList{count, part + "0.dat", part + "1.dat"};
}

void tst_StoreInstall::downloads()
{
    QFETCH(QString, licence);
    QFETCH(int, parts);
    QFETCH(QStringList, sent);
    MarketBench bench;
    bench.market->setCustomerLicenseString(licence);
    bench.server.setParts(parts);
    QCOMPARE(install(bench, MarketServer::Hello), true);
    QStringList queries;
    // The first two requests belong to the time before the download. From the others only the text
    // after "sn=" is kept, so host and path play no role in the comparison.
    for (const TestServer::Request &request : bench.server.requests().mid(2))
        queries << QString(request.address).section("sn=", 1);
    QCOMPARE(queries, sent);
    QCOMPARE(installed(), "hello 1.0");
    QCOMPARE(bench.busyCount(), 0);
}

// Each row names the request to spoil and the reply it gets instead. The rows with an empty
// licence spoil the single download, the others a step of the download in parts.
void tst_StoreInstall::failedUpdateKeepsTheApp_data()
{
    QTest::addColumn<QString>("licence");
    QTest::addColumn<QByteArray>("request");
    QTest::addColumn<Reply>("reply");
    Reply cut(sample::hello().file());
    cut.trouble = Reply::Cut;
    QTest::newRow("cut off") << "" << QByteArray("dlx") << cut;
    // The body is a complete package, so only the status 500 tells that the download failed.
    QTest::newRow("an error that looks like a package")
        << "" << QByteArray("dlx") << Reply::failure(500, sample::hello().file());
    QTest::newRow("a missing part") << "C7" << QByteArray(".1.dat") << Reply::failure(404);
    QTest::newRow("no count") << "C7" << QByteArray("dlcnt") << Reply("many");
    // 2000000000 still fits into a 32-bit int. It therefore reads as a number and has to be
    // refused for its size, unlike "many" above.
    QTest::newRow("too many parts") << "C7" << QByteArray("dlcnt") << Reply("2000000000");
}

// Installs 1.0, publishes 1.1 and spoils one download of it. The old app must stay as it was, and
// a later attempt must succeed without any cleaning up by the test.
void tst_StoreInstall::failedUpdateKeepsTheApp()
{
    QFETCH(QString, licence);
    QFETCH(QByteArray, request);
    QFETCH(Reply, reply);
    MarketBench bench;
    bench.market->setCustomerLicenseString(licence);
    QCOMPARE(install(bench, MarketServer::Hello), true);
    sample::Package newer = sample::hello();
    newer.version = "1.1";
    bench.server.publish(newer);

    bench.server.spoil(request, reply);
    QCOMPARE(install(bench, MarketServer::Hello), false);
    QCOMPARE(installed(), "hello 1.0");
    // A leftover of the failed download must not lie around where the next one could find it.
    QVERIFY(!FileLib::exists(FileLib::getDocumentsDirectory() + "/newapp.apk"));
    // A spoiled reply is used up by one request, so this attempt gets the proper file.
    QCOMPARE(install(bench, MarketServer::Hello), true);
    QCOMPARE(installed(), "hello 1.1");
}

// A combined package holds several apps and an applist.txt with one line per app: file, id and
// version, separated by "$". The result is true only if the entries went in, but a bad entry does
// not undo or stop the others.
void tst_StoreInstall::combinedPackage()
{
    MarketBench bench;
    QCOMPARE(install(bench, MarketServer::Bundle), true);
    QCOMPARE(installed(), "hello 1.0, customers 1.0");

    // The first entry is no package at all. The second one is still installed, with version 2.0
    // taken from the list, since the file in the zip is the plain sample.
    bench.server.putFile("storefile/bundle.zip", sample::zip({{"applist.txt", "a.apk$broken\r\nb.apk$hello$2.0"},
                                                              {"a.apk", "no package"},
                                                              {"b.apk", sample::hello().file()}}));
    QCOMPARE(install(bench, MarketServer::Bundle), false);
    QCOMPARE(installed(), "hello 2.0, customers 1.0"); // each at its place
    // Without applist.txt nothing says what the zip contains, so the installation fails.
    bench.server.putFile("storefile/bundle.zip", sample::zip({{"b.apk", sample::hello().file()}}));
    QCOMPARE(install(bench, MarketServer::Bundle), false);
}

// Hello is installed from its own product first. A combined package that also contains hello must
// then leave it alone and report failure, yet still install customers and update it later, because
// customers came from that package.
void tst_StoreInstall::combinedPackageTakesNoOtherPlace()
{
    MarketBench bench;
    QCOMPARE(install(bench, MarketServer::Hello), true);
    // Both entries get the same version, so the version in the installed list shows which of the
    // two were really replaced.
    const auto publish = [&](const QByteArray &version) {
        bench.server.putFile("storefile/bundle.zip",
                             sample::zip({{"applist.txt", "a.apk$hello$" + version + "\r\nb.apk$customers$" + version},
                                          {"a.apk", sample::hello().file()},
                                          {"b.apk", sample::customers().file()}}));
    };
    publish("6.6");
    QCOMPARE(install(bench, MarketServer::Bundle), false);
    QCOMPARE(installed(), "hello 1.0, customers 6.6");
    publish("6.7");
    QCOMPARE(install(bench, MarketServer::Bundle), false);
    QCOMPARE(installed(), "hello 1.0, customers 6.7"); // its own one
}

// Removes the folder of one app behind AppManager's back while another app is still there. Asking
// for the lost id must give nothing rather than the app that remains.
void tst_StoreInstall::lostAppIsNotTakenFromAnotherPackage()
{
    MarketBench bench;
    QCOMPARE(install(bench, MarketServer::Hello), true);
    QCOMPARE(install(bench, MarketServer::Customers), true);
    QVERIFY(FileLib::remove(AppManager::getAppsPath() + "/hello"));
    QVERIFY(!AppManager().getInstalledApp("hello"));
}

void tst_StoreInstall::closedScreenInstallsNothing()
{
    MarketBench bench;
    MarketAppInfo app = bench.details(MarketServer::Hello);
    // The StoreInstall is a temporary and dies at the end of this statement, before the question
    // is answered. Agreeing afterwards must neither install anything nor reach the destroyed
    // object.
    StoreInstall(StoreInstall::Launcher, bench.market, app).installAction();
    plat::answer(1);
    bench.step(1);
    // This one stays alive, so here it is the declining answer alone that prevents the
    // installation.
    StoreInstall cancelled(StoreInstall::Launcher, bench.market, app);
    cancelled.installAction();
    plat::answer(0);
    bench.step(1);
    QCOMPARE(installed(), "");
}

// Once the user has agreed, a second installAction during the same run must not bring up the
// question again.
void tst_StoreInstall::asksOnce()
{
    MarketBench bench;
    MarketAppInfo app = bench.details(MarketServer::Hello);
    StoreInstall steps(StoreInstall::Launcher, bench.market, app);
    steps.installAction();
    plat::answer(1);
    bench.step();
    steps.installAction(); // the button can still be tapped before the download shows
    QVERIFY(!plat::shownAlert());
}

void tst_StoreInstall::showsProgressAndCanBeCancelled_data()
{
    QTest::addColumn<bool>("byClosing");
    QTest::newRow("a tap on Cancel") << false;
    QTest::newRow("the screen of the app is closed") << true;
}

// Lets a download stop halfway, checks that a tap beside the popup does not close it, then ends it
// in one of two ways. Both must clear the popup and the busy state, install nothing, report
// nothing and leave no file behind.
void tst_StoreInstall::showsProgressAndCanBeCancelled()
{
    QFETCH(bool, byClosing);
    StoreBench bench;
    bench.market->setCustomerLicenseString("C7");
    bench.server.setParts(2);
    // The second of two parts never arrives, so the progress stands at 1 of 2, or 50%, until the
    // test cancels.
    bench.server.spoil(".1.dat", Reply::fault(Reply::Silent));
    MarketAppInfo app = bench.details(MarketServer::Hello);
    auto steps = std::make_unique<StoreInstall>(StoreInstall::Launcher, bench.market, app);
    // QFAIL returns only from this lambda, but the failure is recorded for the test all the same.
    steps->onResult = [](bool) { QFAIL("Nothing is reported"); };
    steps->installAction();
    plat::answer(1);
    bench.step(0.2);
    // The comma expression steps the bench before each look at the label, so the display can move
    // on while QTRY waits.
    QTRY_VERIFY_WITH_TIMEOUT((bench.step(0.1), bench.label("Download  50%")), kPatience);
    bench.tap(&bench.screen(), {10, 400}); // beside the popup
    bench.step(0.1);
    QVERIFY(bench.label("Cancel"));

    if (byClosing)
        steps.reset();
    else
        bench.press({"Cancel"});
    bench.rest();
    QVERIFY(!bench.label("Cancel"));
    QCOMPARE(bench.busyCount(), 0);
    QCOMPARE(installed(), "");
    // The first part had already arrived, so this also covers files of single parts and not just
    // the finished package.
    QVERIFY(QDir(FileLib::getDocumentsDirectory()).entryList({"newapp*"}).isEmpty());
}

// If the market cannot say whether an app was bought, doPurchaseApp still opens a page. Once a
// purchase is under way, the same silence ends in an alert and installs nothing.
void tst_StoreInstall::withoutAnswerThePageOpens()
{
    MarketBench bench(MarketServer::FirstGeneration);
    QVERIFY(bench.logIn());
    const auto home = std::make_shared<plat::Controller>();
    plat::Controller::setRoot(home);
    MarketAppInfo app = bench.details(MarketServer::Gallery);
    StoreInstall steps(StoreInstall::FirstGeneration, bench.market, app);
    bench.server.spoil("PayCheck", Reply::failure(500)); // so it may have been paid for
    steps.doPurchaseApp(*home);
    bench.settle();
    QVERIFY(home->presented());
    home->dismiss(false);

    steps.setBuyingApp(true); // as the purchase page does
    // Spoiled anew, because the first failure was used up by doPurchaseApp.
    bench.server.spoil("PayCheck", Reply::failure(500));
    steps.checkPurchase([](bool) {});
    bench.settle();
    QCOMPARE(bench.alertText(), "서버에 접속할 수 없습니다");
    bench.step(1);
    QCOMPARE(installed(), "");
}

static const TestCase s_case = testCase<tst_StoreInstall>();

#include "tst_StoreInstall.moc"
