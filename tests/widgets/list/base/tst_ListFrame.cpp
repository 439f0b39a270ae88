/*
 * Drags, taps and resizes a frame made of a header, a wide table and a fixed table at its left,
 * and checks that the parts stay aligned and that presses name the right row. Rows supplies the
 * row count and records each press. The bench moves time only through step, so tests let it run
 * before they measure: long enough for a roll to end, or deliberately too short.
 */
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/list/base/ListFrame.h"

#include <QTest>

namespace {

// A hundred rows of 40 points under a header of 30, twice as wide as the frame.
class Rows : public ListFrame
{
public:
    explicit Rows(double fixedWidth)
    {
        setFrame({0, 0, 300, 430});
        setMeasures({.headerHeight = 30, .rowHeight = 40, .contentWidth = 600, .fixedWidth = fixedWidth});
        watchPresses([this](int row, Press press) { presses.append({row, press}); });
    }
    int rowCount(plat::Table &) override { return count; }
    plat::Cell *cell(plat::Table &, int) override { return new plat::Cell; }
    // Where the view's corner lies within the frame, which shows how far it has been scrolled.
    QPointF origin(const plat::View *view) const { return view->map({0, 0}, this); }

    int count = 100;
    QList<std::pair<int, Press>> presses;
};

} // namespace

class tst_ListFrame : public QObject
{
    Q_OBJECT
private slots:
    void scrollsInStep();
    void keepsItsPlace();
    void fingerStopsBothTables();
    void tellsPressesApart();
};

void tst_ListFrame::scrollsInStep()
{
    plat::Bench bench;
    auto *rows = bench.screen().add<Rows>(100);
    bench.step();
    bench.drag(rows, {-100, 0});
    // Rolling goes on after the finger has left, so it has to end before positions are read.
    bench.step(3);
    const double left = rows->origin(rows->table()).x();
    QVERIFY(left < -50);
    // The header moves sideways with the table but stays at the top; the fixed table keeps its
    // place below the header.
    QCOMPARE(rows->origin(rows->header()), QPointF(left, 0));
    QCOMPARE(rows->origin(rows->fixedTable()), QPointF(0, 30));

    // Either table can be dragged, and the other has to end at the same offset.
    for (plat::View *dragged : QList<plat::View *>{rows, rows->fixedTable()}) {
        const double before = rows->table()->offset().y();
        bench.drag(dragged, {0, -150});
        bench.step(3);
        QVERIFY(rows->table()->offset().y() > before + 150); // the table has rolled on
        QCOMPARE(rows->fixedTable()->offset(), rows->table()->offset());
    }
    // A drag must not be reported as a press.
    QVERIFY(rows->presses.isEmpty());
}

void tst_ListFrame::keepsItsPlace()
{
    plat::Bench bench;
    auto *rows = bench.screen().add<Rows>(0);
    rows->table()->showRow(50, plat::Table::Top, false);
    bench.step();
    ListFrame::Measures measures = rows->measures();
    measures.fixedWidth = 100;
    rows->setMeasures(measures);
    rows->setFrame({0, 0, 300, 400});
    rows->count = 160;
    bench.step();
    // Row 50 at 40 points each starts at 2000. The offset must survive the new fixed width, the
    // lower frame and the added rows.
    QCOMPARE(rows->table()->offset().y(), 2000);
    QCOMPARE(rows->fixedTable()->visibleRows(), rows->table()->visibleRows());

    rows->count = 1000000;
    // A row height of 0 would make countless rows visible at once, so it has to be bounded. The
    // negative header counts as none and the fixed width is cut to the frame, which the fixed
    // table then fills.
    rows->setMeasures({.headerHeight = -5, .rowHeight = 0, .contentWidth = 0, .fixedWidth = 1e9});
    bench.step();
    QCOMPARE(rows->fixedTable()->frame(), rows->bounds());
    QVERIFY(rows->table()->visibleRows().size() < 200);
}

// What is tapped while the rows roll is the row that the finger meets.
void tst_ListFrame::fingerStopsBothTables()
{
    plat::Bench bench;
    auto *rows = bench.screen().add<Rows>(100);
    bench.step();
    // With a fixed width of 100, x = 50 meets the fixed table and x = 200 the wide one.
    const QList<std::pair<plat::View *, QPointF>> drags{{rows, {50, 120}}, {rows->fixedTable(), {200, 120}}};
    for (const auto &[dragged, at] : drags) { // the tap is on the other table
        bench.drag(dragged, {0, -150}, 0.1);
        // Too short for the roll to end, so the tap meets moving rows.
        bench.step(0.5);
        const double offset = rows->table()->offset().y();
        bench.tap(rows, at);
        bench.step(1);
        QCOMPARE(rows->table()->offset().y(), offset);
        // The header's 30 points come off first: at an offset of 310 the tap at 120 meets (310 +
        // 120 - 30) / 40 = row 10.
        QCOMPARE(rows->presses.last().first, int((offset + at.y() - 30) / 40));
    }
}

void tst_ListFrame::tellsPressesApart()
{
    plat::Bench bench;
    auto *rows = bench.screen().add<Rows>(100);
    rows->count = 6;
    bench.step();
    bench.tap(rows, {200, 80});
    QVERIFY(rows->presses.isEmpty()); // a second one may follow
    // Lets the time for a second tap run out, so that this tap is reported alone and does not join
    // the next one.
    bench.step(1);
    bench.tap(rows, {50, 120});
    bench.tap(rows, {50, 120});
    bench.step(1);
    // The expected row 4 is the one at the middle of the frame: (215 - 30) / 40, rounded down.
    bench.hold(rows);
    bench.step(1);
    // This point would be row 9, but there are only 6 rows, so nothing is reported.
    bench.tap(rows, {200, 400}); // below the last row
    bench.step(1);
    using enum ListFrame::Press;
    QCOMPARE(rows->presses, (QList<std::pair<int, ListFrame::Press>>{{1, Tap}, {2, DoubleTap}, {4, Long}}));
}

static const TestCase s_case = testCase<tst_ListFrame>();
#include "tst_ListFrame.moc"
