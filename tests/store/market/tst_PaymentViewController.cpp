/*
 * Runs purchases through the market's payment pages in a web view and checks when the page closes
 * and whether the app is then installed. A page tells its result by the address it leads to; the
 * screen closes on it, and StoreInstall asks on when checkPurchase() is called. Results from
 * outside are handed to the controller directly. Loading takes real time, so the tests wait in
 * rounds and, where a page must close, try again for a while.
 */
#include "MarketBench.h"
#include "platform/controls/WebView.h"
#include "platform/screen/Keys.h"
#include "store/market/PaymentViewController.h"
#include "store/market/StoreInstall.h"
#include "support/Patience.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"

#include <QTest>

// The market's payment pages in the real web view, and results from outside.
class tst_PaymentViewController : public QObject
{
    Q_OBJECT

private slots:
    void purchase_data();
    void purchase();
    void resultFromOutside_data();
    void resultFromOutside();
    void deadMarketCanBeLeft();
};

namespace {

struct PaymentBench : MarketBench
{
    // The root is set before a test presents anything; home exists by then, as members are made
    // before this body runs.
    PaymentBench() : MarketBench(MarketServer::FirstGeneration) { plat::Controller::setRoot(home); }

    void wait()
    {
        for (int round = 0; round < 3; ++round) { // a page may lead to the next
            settle();
            step(0.5);
        }
    }
    // Needs a presented controller, so look at presented() before calling this.
    plat::WebView *page() const { return viewIn<plat::WebView>(home->presented()->view()); }

    std::shared_ptr<plat::Controller> home = std::make_shared<plat::Controller>();
};

} // namespace

void tst_PaymentViewController::purchase_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<bool>("closes");
    QTest::addColumn<bool>("installs");
    QTest::newRow("paid") << "pay.click()" << true << true;
    QTest::newRow("cancelled") << "cancel.click()" << true << false;
    // The %59 is an escaped Y, so the address is decoded before it is compared. The yes closes the
    // page, but without a purchase at the market nothing is installed.
    QTest::newRow("a yes without a purchase") << "location = 'ZorelResult=%59'" << true << false;
    QTest::newRow("another result") << "location = 'ZorelResult=N'" << false << false;
    QTest::newRow("a result in the query") << "location = 'done?ZorelResult=Cancel'" << true << false;
    // The last part here is a, so the Y before it does not count and the page stays open.
    QTest::newRow("only the last part of the address counts") << "location = 'ZorelResult=Y/a'" << false << false;
}

void tst_PaymentViewController::purchase()
{
    QFETCH(QString, script);
    QFETCH(bool, closes);
    QFETCH(bool, installs);
    PaymentBench bench;
    QVERIFY(bench.logIn());
    MarketAppInfo app = bench.details(MarketServer::Gallery);
    StoreInstall steps(StoreInstall::FirstGeneration, bench.market, app);
    bool isInstalled = false;
    steps.onResult = [&](bool result) { isInstalled = result; };
    steps.doPurchaseApp(*bench.home);
    bench.wait();
    // Stops the test here if no page came up; the next line would otherwise use a null pointer.
    QVERIFY(bench.home->presented() && bench.page());
    bench.page()->run(script);
    bench.wait();
    // Closing may take more than one wait. Results that keep the page open have nothing to poll
    // for, so they are checked after the wait above.
    if (closes)
        QTRY_VERIFY_WITH_TIMEOUT((bench.wait(), !bench.home->presented()), kPatience);
    QCOMPARE(!bench.home->presented(), closes);
    steps.checkPurchase([](bool) {}); // as the screen does when it shows again
    bench.wait();
    QCOMPARE(isInstalled, installs);
    // Nothing may be left busy, also after a purchase that was cancelled or never made.
    QTRY_COMPARE_WITH_TIMEOUT((bench.wait(), bench.busyCount()), 0, kPatience);
}

void tst_PaymentViewController::resultFromOutside_data()
{
    QTest::addColumn<QString>("result");
    QTest::addColumn<QString>("notice");
    QTest::addColumn<bool>("isPaid");
    QTest::newRow("bought") << "Y|ok"
                            << "" << true;
    QTest::newRow("charged") << "Y|charge"
                             << "충전 되었습니다." << true;
    QTest::newRow("a failure closes with its notice") << "Cancel"
                                                      << "결제실패" << false;
}

void tst_PaymentViewController::resultFromOutside()
{
    QFETCH(QString, result);
    QFETCH(QString, notice);
    QFETCH(bool, isPaid);
    PaymentBench bench;
    const auto page = std::make_shared<PaymentViewController>();
    bool isTold = false;
    page->setCalbackView([&] { isTold = true; });
    bench.home->present(page, false);
    page->didRecievedZorelResult(result);
    bench.step(1);
    QCOMPARE(bench.alertText(), notice);
    // The callback is for paid results alone; a failure shows its notice and tells nobody.
    QCOMPARE(isTold, isPaid);
    // A paid result closes the page at once, even with a notice showing. After a failure the page
    // stays until the alert is answered.
    QCOMPARE(!bench.home->presented(), isPaid);
    if (plat::shownAlert())
        plat::answer(0);
    bench.step(1);
    QVERIFY(!bench.home->presented());
}

void tst_PaymentViewController::deadMarketCanBeLeft()
{
    PaymentBench bench;
    bench.server.die();
    const auto page = std::make_shared<PaymentViewController>();
    page->setUrl(bench.market->getChargeCashUrl());
    bench.home->present(page, false);
    bench.wait();
    // The page that could not be loaded must not leave the busy mark on, or the user would seem to
    // wait for ever.
    QCOMPARE(bench.busyCount(), 0);
    // The point lies 30 from the right edge and 22 below the web view, in the strip under the
    // page, where a tap has to close it even though nothing was loaded.
    bench.tap(page->view(), {page->view()->bounds().width() - 30, bench.page()->frame().bottom() + 22});
    bench.step(1);
    QVERIFY(!bench.home->presented());

    // This one never gets an address, and the back key has to close it all the same.
    bench.home->present(std::make_shared<PaymentViewController>(), false);
    plat::pressBackKey();
    bench.step(1);
    QVERIFY(!bench.home->presented());
}

static const TestCase s_case = testCase<tst_PaymentViewController>();

#include "tst_PaymentViewController.moc"
