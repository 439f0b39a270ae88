#include "Drive.h"
#include "samples/stock/StockApp.h"
#include "support/TestCase.h"

#include <QTest>

// A user looks through the lists of a wholesaler.
class tst_Stock : public QObject
{
    Q_OBJECT

private slots:
    void itemsLeadToTheirMovesAndTheirForm();
    void rowBehindSubtotalGivesItsOwnRecord();
    void saveTakesThePriceThatIsBeingTyped();
    void searchAndFilterNarrowTheItems();
    void leafOfTheTreeNarrowsTheItems();
};

void tst_Stock::itemsLeadToTheirMovesAndTheirForm()
{
    const plat::Bench bench;
    const QStringList out = drive(sample::stock().package, QString(R"(wait
press Items
wait
value COUNT
tap GROUP
wait
press Coffee
wait
press Name
wait
press Name
wait
value COUNT
value TOTAL
press Thorne Pure Coffee
advance 600
value COUNT
texts
hold Thorne Pure Coffee
wait
value CODE
value NAME)")
                                                               .split('\n'));
    QCOMPARE(out.first(qMin(4, out.size())),
             (QStringList{"[     1/  2000]", "[     1/   200]", "133960", "[     2/   200]"}));
    QVERIFY2(out.contains("2023-02-05"), qPrintable(out.join('|')));
    QCOMPARE(out.last(2), (QStringList{"2791", "Thorne Pure Coffee"}));
}

void tst_Stock::rowBehindSubtotalGivesItsOwnRecord()
{
    const plat::Bench bench;
    QCOMPARE(drive(sample::stock().package,
                   {"wait", "press Sales", "wait", "press 2023-02", "advance 600", "value MONTH", "value NAME"}),
             (QStringList{"2023-02", "Drinks"}));
}

void tst_Stock::saveTakesThePriceThatIsBeingTyped()
{
    const plat::Bench bench;
    const QStringList out = drive(sample::stock().package, QString(R"(wait
press Prices
wait
press 5.21
keys 7
press 5.44
keys 6
advance 500
press Save
wait
close
wait
press Prices
wait
texts)")
                                                               .split('\n'));
    // The button stayed in sight, since no keyboard lifts the form. Both prices are rounded up now, and their units
    // still have the codes that these words stand for.
    const QString shown = out.join('|');
    QVERIFY2(shown.contains("pack|5.22") && shown.contains("crate|5.45"), qPrintable(shown));
}

void tst_Stock::searchAndFilterNarrowTheItems()
{
    const plat::Bench bench;
    QCOMPARE(drive(sample::stock().package, QString(R"(wait
press Items
wait
press 검색 조건
press Name
advance 300
tap 195 355
keys O'Neil Gold Tea\n
press 확인
press State
advance 300
tap 195 355
keys in stock\n
press 확인
advance 300
press 확인
wait
value COUNT
press Filter
wait
press Name
advance 300
tap 260 318
keys Holt Fine Rice\n
press 확인
wait
value COUNT)")
                                                .split('\n')),
             (QStringList{"[     1/     1]", "[     1/     1]"}));
}

void tst_Stock::leafOfTheTreeNarrowsTheItems()
{
    const plat::Bench bench;
    QCOMPARE(drive(sample::stock().package, {"wait", "press Groups", "wait", "value COUNT", "tap 15 150", "wait",
                                             "tap 31 180", "wait", "press Tea", "advance 600", "value COUNT"}),
             (QStringList{"[     1/   800]", "[     1/   200]"}));
}

static const TestCase s_case = testCase<tst_Stock>();
#include "tst_Stock.moc"
