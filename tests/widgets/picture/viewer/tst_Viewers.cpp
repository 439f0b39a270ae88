/*
 * Checks the two picture viewers: ScanImageView, which shows one picture and asks its owner for
 * the next, and MultiMediaImageView, which gets all pictures at once and pages through them. The
 * pictures are plain colours, so a single pixel tells which one is shown. The viewers report
 * through callbacks that the tests fill in, and here those only take notes, so a viewer stays on
 * the screen after it has asked to be closed.
 */
#include "Shown.h"
#include "platform/controls/Button.h"
#include "platform/scroll/ScrollView.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/picture/viewer/MultiMediaImageView.h"
#include "widgets/picture/viewer/ScanImageView.h"

#include <QTest>

using plat::Button;

class tst_Viewers : public QObject
{
    Q_OBJECT

private slots:
    void swipeAndDelete();
    void readOnlyOnATablet();
    void twoFingersEnlarge();
    void arrows();
    void onePictureHasNoArrows();
    void backKeyCloses();

private:
    // Gives the viewer its picture and the read-only flag before modifyLayout, which lays it out
    // from them. The callbacks are left to the test.
    static ScanImageView &openOne(plat::Bench &bench, bool isReadOnly)
    {
        auto *viewer = bench.screen().add<ScanImageView>(QRectF(0, 0, 390, 700));
        viewer->imageData = plainPicture(Qt::red);
        viewer->isReadOnly = isReadOnly;
        viewer->modifyLayout();
        return *viewer;
    }
    static plat::Device tablet() { return {.screen = {768, 1024}, .tablet = true}; }
};

void tst_Viewers::swipeAndDelete()
{
    plat::Bench bench;
    ScanImageView &viewer = openOne(bench, false);
    // The viewer was given a height of 700 and has added 47 points, the same distance at which the
    // button below starts.
    QCOMPARE(viewer.frame().height(), 747);
    QStringList calls;
    viewer.imageRowIndex = 4;
    viewer.imageColIndex = 2;
    // Row and column come in as references to the viewer's position, and the changes made here
    // stay with it. Empty data means that there is no picture that way.
    viewer.getSwipeImageData = [](plat::Swipe::Way way, int &row, int &) {
        if (way != plat::Swipe::Left)
            return QByteArray();
        ++row;
        return plainPicture(Qt::green);
    };
    viewer.deleteImage = [&](int row, int column) { calls << QString("delete %1 %2").arg(row).arg(column); };
    viewer.closeScanImageView = [&] { calls << "close"; };

    bench.drag(&viewer, {120, 0});
    // The swipe to the right got no data, so the old picture stays.
    QCOMPARE(bench.pixel(195, 400), QColor(Qt::red));
    bench.drag(&viewer, {-120, 0});
    QCOMPARE(bench.pixel(195, 400), QColor(Qt::green));
    Button *remove = shown<Button>(viewer).first();
    QCOMPARE(remove->frame(), QRectF(315, 47, 35, 35));
    bench.tap(remove);
    // The row has gone from 4 to 5 with the swipe, and the deletion names the new one. It is
    // reported before the closing.
    QCOMPARE(calls, (QStringList{"delete 5 2", "close"}));
}

void tst_Viewers::readOnlyOnATablet()
{
    plat::Bench bench(tablet());
    const QList<Button *> buttons = shown<Button>(openOne(bench, true));
    QCOMPARE(buttons.size(), 1);
    // Only the closing button is left, 5 points from the right edge: 390 - 335 - 50.
    QCOMPARE(buttons[0]->frame(), QRectF(335, 20, 50, 50));
}

void tst_Viewers::twoFingersEnlarge()
{
    plat::Bench bench;
    const ScanImageView &viewer = openOne(bench, false);
    // This point lies above the picture at its first size, and inside it once it is enlarged.
    QCOMPARE(bench.pixel(195, 200), QColor(Qt::black));
    plat::Screen::press({195, 400}, 0);
    plat::Screen::press({195, 430}, 1);
    // The fingers move from 30 to 330 points apart, eleven times as far, yet the zoom ends at 2.
    for (int way = 10; way <= 150; way += 10) {
        plat::Screen::move({195, 400.0 - way}, 0);
        plat::Screen::move({195, 430.0 + way}, 1);
    }
    plat::Screen::release(0);
    plat::Screen::release(1);
    bench.step(1);
    QCOMPARE(shown<plat::ScrollView>(viewer).first()->zoom(), 2);
    QCOMPARE(bench.pixel(195, 200), QColor(Qt::red));
}

void tst_Viewers::backKeyCloses()
{
    plat::Bench bench;
    QStringList closed;
    openOne(bench, false).closeScanImageView = [&] { closed << "one"; };
    plat::pressBackKey();
    auto *pages = bench.screen().add<MultiMediaImageView>(QRectF(0, 0, 390, 700));
    pages->closeMultiMediaImageView = [&] { closed << "pages"; };
    plat::pressBackKey();
    // The second viewer lies above the first, which is still there, and takes the second press for
    // itself alone.
    QCOMPARE(closed, (QStringList{"one", "pages"}));
}

void tst_Viewers::arrows()
{
    plat::Bench bench(tablet());
    // The width has a fraction on purpose: the right arrow ends at 600, on whole points, while the
    // closing button keeps the fraction and ends at 592.3.
    auto *viewer = bench.screen().add<MultiMediaImageView>(QRectF(0, 0, 600.3, 700));
    viewer->modifyLayout({plainPicture(Qt::red), plainPicture(Qt::green), plainPicture(Qt::blue), "damaged"}, 1);
    const QList<Button *> buttons = shown<Button>(*viewer);
    Button *left = buttons[0], *right = buttons[1];
    QCOMPARE(left->frame(), QRectF(0, 200, 100, 100));
    QCOMPARE(right->frame(), QRectF(500, 200, 100, 100));
    QCOMPARE(buttons[2]->frame(), QRectF(542.3, 20, 50, 50));
    QCOMPARE(bench.pixel(300, 350), QColor(Qt::green));

    bench.tap(right);
    bench.step(0.1);
    bench.tap(right); // the page is still moving
    bench.step(1);
    // The tap during the movement is not counted, so one step from index 1 leads to index 2.
    QCOMPARE(bench.pixel(300, 350), QColor(Qt::blue));
    bench.drag(viewer, {-250, 0});
    bench.step(2);
    QVERIFY(right->isHidden() && !left->isHidden());
    // Three steps are enough to come back to the first picture even from index 3, the last one
    // possible.
    for (int i = 0; i < 3; ++i) {
        bench.tap(left);
        bench.step(1);
    }
    QCOMPARE(bench.pixel(300, 350), QColor(Qt::red));
    QVERIFY(left->isHidden() && !right->isHidden());
}

void tst_Viewers::onePictureHasNoArrows()
{
    plat::Bench bench;
    auto *viewer = bench.screen().add<MultiMediaImageView>(QRectF(0, 0, 300, 400));
    // A start index of 7 is far behind the only picture, which must be shown all the same.
    viewer->modifyLayout({plainPicture(Qt::red)}, 7);
    QCOMPARE(shown<Button>(*viewer).size(), 1);
    QCOMPARE(bench.pixel(150, 200), QColor(Qt::red));
}

static const TestCase s_case = testCase<tst_Viewers>();

#include "tst_Viewers.moc"
