/*
 * Asks plat::isInSight() about a view that something covers or clips. The first test lays one view
 * over another with the opacity and touch handling of each row, then moves it behind; the second
 * scrolls a list that clips its row.
 */
#include "platform/screen/Covering.h"
#include "platform/view/View.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// Which views the user can get at.
class tst_Covering : public QObject
{
    Q_OBJECT

private slots:
    void viewInFront_data();
    void viewInFront();
    void clippedView();
};

void tst_Covering::viewInFront_data()
{
    QTest::addColumn<int>("alpha");
    QTest::addColumn<bool>("takesTouches");
    QTest::addColumn<bool>("isInSight");
    QTest::newRow("an opaque view covers") << 255 << false << false;
    QTest::newRow("so does the backdrop of a dialog") << 100 << true << false;
    QTest::newRow("a highlight does not") << 100 << false << true;
    QTest::newRow("nor a clear button over a caption") << 0 << true << true;
}

void tst_Covering::viewInFront()
{
    QFETCH(int, alpha);
    QFETCH(bool, takesTouches);
    plat::Bench bench;
    auto *view = bench.screen().add(QRectF(100, 100, 100, 100))->add(QRectF(0, 0, 20, 20));
    // The view lies at 100 to 120 both ways and this one at 105 to 115, so only its middle is
    // covered, not its edges. Colour and touches are split: the child paints, the parent may take
    // touches.
    auto *front = bench.screen().add(QRectF(50, 50, 200, 200))->add(QRectF(55, 55, 10, 10));
    front->setBackground(QColor(0, 0, 0, alpha));
    front->takesTouches = false;
    front->parentView()->takesTouches = takesTouches;
    QTEST(plat::isInSight(*view), "isInSight");
    front->parentView()->toBack();
    QVERIFY(plat::isInSight(*view));
}

void tst_Covering::clippedView()
{
    plat::Bench bench;
    auto *list = bench.screen().add(QRectF(0, 0, 100, 100));
    auto *row = list->add(QRectF(0, 120, 100, 20));
    QVERIFY(plat::isInSight(*row));
    list->setClips(true);
    QVERIFY(!plat::isInSight(*row));
    // The list now shows 50 to 150, and the row at 120 to 140 falls inside.
    list->setBounds({0, 50, 100, 100}); // scrolled
    QVERIFY(plat::isInSight(*row));
}

static const TestCase s_case = testCase<tst_Covering>();

#include "tst_Covering.moc"
