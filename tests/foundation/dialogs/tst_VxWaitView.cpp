/*
 * Checks the shared wait view through what the screen shows: pairs of show and hide calls, its
 * place after the device turns, private screens and moving pictures. Each test makes its own Bench
 * before it asks for the shared instance, so that no calls of an earlier test count.
 */
#include "foundation/dialogs/VxWaitView.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_VxWaitView : public QObject
{
    Q_OBJECT

private slots:
    void showsUntilAllHaveHidden();
    void staysInTheMiddle();
    void showsOnPrivateScreens();
    void movingPictures();
};

void tst_VxWaitView::showsUntilAllHaveHidden()
{
    const plat::Bench bench;
    VxWaitView *wait = VxWaitView::sharedInstance();
    QVERIFY(wait->backgroundView()->isHidden());
    wait->showWaitView();
    wait->showWaitView();
    wait->hideWaitView();
    // Two shows need two hides, so the view must outlast the first one.
    QVERIFY(!wait->backgroundView()->isHidden());
    wait->hideWaitView();
    QVERIFY(wait->backgroundView()->isHidden());
    wait->hideWaitView(); // one too many
    // If the surplus hide took the count to -1, this show would only bring it back to 0 and the
    // view would stay hidden.
    wait->showWaitView();
    QVERIFY(!wait->backgroundView()->isHidden());
}

void tst_VxWaitView::staysInTheMiddle()
{
    plat::Bench bench; // without anything of the test before
    VxWaitView *wait = VxWaitView::sharedInstance();
    QVERIFY(wait->backgroundView()->isHidden());
    QCOMPARE(wait->backgroundView()->frame().center(), bench.screen().bounds().center());
    plat::Device::current().landscape = true;
    plat::Device::changed();
    bench.step();
    QCOMPARE(VxWaitView::sharedInstance()->backgroundView()->frame().center(), bench.screen().bounds().center());
}

// The store and payment pages wait for their servers, too.
void tst_VxWaitView::showsOnPrivateScreens()
{
    struct PrivateScreen : plat::Controller
    {
        bool isPrivate() const override { return true; }
    };
    plat::Bench bench;
    const auto app = std::make_shared<plat::Controller>();
    plat::Controller::setRoot(app);
    app->present(std::make_shared<PrivateScreen>(), false);
    const QImage before = plat::Screen::picture();
    VxWaitView::sharedInstance()->showWaitView();
    QVERIFY(plat::Screen::picture() != before);
}

void tst_VxWaitView::movingPictures()
{
    plat::Bench bench;
    VxWaitView *wait = VxWaitView::sharedInstance();
    wait->showWaitView();
    wait->setIsGif(true);
    bench.step();
    const QImage first = plat::Screen::picture();
    // Two pictures without a step between them are equal, so the difference below comes from the
    // half second that passes.
    QCOMPARE(plat::Screen::picture(), first);
    bench.step(0.5);
    QVERIFY(plat::Screen::picture() != first);
}

static const TestCase s_case = testCase<tst_VxWaitView>();

#include "tst_VxWaitView.moc"
