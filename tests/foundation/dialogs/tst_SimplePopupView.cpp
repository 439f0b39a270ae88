#include "foundation/dialogs/SimplePopupView.h"
#include "platform/controls/Button.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_SimplePopupView : public QObject
{
    Q_OBJECT

private slots:
    void choice();
    void touchBesideTheList_data();
    void touchBesideTheList();
    void coverLetsNothingThrough();
    void closesWithoutDelegate();
};

namespace {

struct Chooser : SimplePopupViewDelegate
{
    void selectedSimplePopupRow(int row) override { rows << row; }
    QList<int> rows;
};

QPointer<SimplePopupView> open(plat::Bench &bench, SimplePopupViewDelegate *delegate)
{
    auto *popup = bench.screen().add<SimplePopupView>(SimplePopupView::getDialogViewDefaultRect());
    popup->setTitle("Department", "");
    popup->setList({"Sales", "Purchasing", "Stores", "Accounts", "Personnel"});
    popup->setDelegate(delegate);
    bench.step();
    return popup;
}

} // namespace

void tst_SimplePopupView::choice()
{
    plat::Bench bench;
    Chooser chooser;
    const auto popup = open(bench, &chooser);
    bench.tap(popup->dialogView(), {100, 55 + 2.5 * DialogView::getDialogViewTableRowHeight()});
    bench.step();
    QCOMPARE(chooser.rows, QList<int>{2});
    QVERIFY(!popup);
}

void tst_SimplePopupView::touchBesideTheList_data()
{
    QTest::addColumn<QPointF>("at"); // in the dialog's box
    QTest::addColumn<bool>("closes");
    QTest::newRow("the empty end of the list") << QPointF(100, 250) << false;
    QTest::newRow("the title bar") << QPointF(100, 30) << true;
    QTest::newRow("outside the box") << QPointF(100, -50) << true;
}

void tst_SimplePopupView::touchBesideTheList()
{
    QFETCH(QPointF, at);
    QFETCH(bool, closes);
    plat::Bench bench;
    Chooser chooser;
    const auto popup = open(bench, &chooser);
    bench.tap(popup->dialogView(), at);
    bench.step();
    QCOMPARE(popup.isNull(), closes);
    QVERIFY(chooser.rows.isEmpty());
}

// The frame ends above the screen's bottom where the status bar shows.
void tst_SimplePopupView::coverLetsNothingThrough()
{
    plat::Bench bench;
    int taps = 0;
    auto *below = bench.screen().add<plat::Button>(bench.screen().bounds(), "Below");
    below->onTap = [&](plat::Button &) { ++taps; };
    bench.screen().add<DialogView>(QRectF(0, 0, 250, 320));
    bench.tap(below, {195, 300});
    bench.tap(below, {195, 835});
    QCOMPARE(taps, 0);
}

void tst_SimplePopupView::closesWithoutDelegate()
{
    plat::Bench bench;
    auto chooser = std::make_unique<Chooser>();
    const auto popup = open(bench, chooser.get());
    chooser.reset();
    bench.tap(popup->dialogView(), {100, 60});
    bench.step();
    QVERIFY(!popup);
}

static const TestCase s_case = testCase<tst_SimplePopupView>();

#include "tst_SimplePopupView.moc"
