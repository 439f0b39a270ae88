/*
 * Tests a picker of two wheels by dragging, tapping and turning them, then letting enough time
 * pass for them to come to rest. addPicker notes each call of onTurn as wheel:row, and taken hands
 * out the notes and empties them, so a check sees only what was told since the last one. Rows are
 * 36 points high, which turns the distances in the tests into rows.
 */
#include "platform/controls/Picker.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

using plat::Picker;

// Wheels that roll and come to rest with a row in front.
class tst_Picker : public QObject
{
    Q_OBJECT

private slots:
    void fingersTurnAndTell();
    void touchedRowComesToTheFront();
    void mouseWheelTurnsRowByRow();
    void codeTellsNobody();
    void stoppedWheelStillSnaps();
    void rowsMayChange();
    void handlerMayRemoveThePicker();

private:
    // Two wheels of 100 and 12 rows, 200 points high.
    Picker *addPicker(plat::Bench &bench)
    {
        auto *picker = bench.screen().add<Picker>(QRectF(0, 100, 300, 200));
        picker->rowCount = [](int wheel) { return wheel ? 12 : 100; };
        picker->title = [](int, int row) { return QString::number(row); };
        picker->onTurn = [this](int wheel, int row) { heard << QString("%1:%2").arg(wheel).arg(row); };
        // Comes after the functions are in place, because this call makes the picker take up its
        // rows; rowsMayChange calls it again for that reason.
        picker->setWheels(2);
        return picker;
    }
    QStringList taken() { return std::exchange(heard, {}); }

    QStringList heard;
};

void tst_Picker::fingersTurnAndTell()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    // Up by 110 points is a little over 3 rows of 36, and the roll may add some, hence the range
    // from 3 to 6 below.
    bench.drag(picker->views()[0], {0, -110}, 1);
    QVERIFY(heard.isEmpty()); // the wheel rolls on to the row
    bench.step(3);
    QCOMPARE(heard.size(), 1);
    const int row = picker->selected(0);
    QCOMPARE(taken(), QStringList(QString("0:%1").arg(row)));
    QVERIFY2(row >= 3 && row <= 6, qPrintable(QString::number(row)));
    QCOMPARE(picker->selected(1), 0);
    // Far more than the 12 rows of this wheel, so it has to stop at row 11.
    bench.drag(picker->views()[1], {0, -3000}, 0.2);
    bench.step(5);
    QCOMPARE(taken(), QStringList("1:11"));        // the last one
    bench.drag(picker->views()[1], {0, -40}, 0.2); // past the end
    bench.step(5);
    QVERIFY(heard.isEmpty());
    QCOMPARE(picker->selected(1), 11);
}

void tst_Picker::touchedRowComesToTheFront()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    picker->select(0, 10);
    // The middle of the picker is at 100, so 36 below it is the next row.
    bench.tap(picker, {80, 100 + 36});
    bench.step(1);
    QCOMPARE(taken(), QStringList("0:11"));
    bench.tap(picker, {80, 100 - 65}); // two rows up, which look flatter
    bench.step(1);
    QCOMPARE(taken(), QStringList("0:9"));
    bench.tap(picker, {80, 100});
    bench.step(1);
    QVERIFY(heard.isEmpty());
}

void tst_Picker::mouseWheelTurnsRowByRow()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    for (int notch = 0; notch < 3; ++notch) {
        // A notch counts as one row, although 60 points would be more than one and a half.
        picker->views()[0]->wheelTurned({50, 200}, {0, -60}, false);
        bench.step(1);
    }
    QCOMPARE(taken(), QStringList({"0:1", "0:2", "0:3"}));
}

void tst_Picker::codeTellsNobody()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    picker->select(0, 50, true);
    QCOMPARE(picker->selected(0), 50);
    bench.step(1);
    picker->select(1, 99);
    QCOMPARE(picker->selected(1), 11);
    picker->select(7, 1);
    QCOMPARE(picker->selected(7), -1);
    picker->setFrame({0, 100, 300, 300}); // keeps the rows
    bench.step(1);
    QCOMPARE(picker->selected(0), 50);
    QVERIFY(heard.isEmpty());
}

void tst_Picker::stoppedWheelStillSnaps()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    for (const double wait : {0.05, 0.3, 0.6, 0.9}) {
        bench.drag(picker->views()[0], {0, -60}, 0.1);
        bench.step(wait);
        // The touch halts the wheel at some point of its roll. It must still settle on a multiple
        // of 36 and tell its row once, whichever that is.
        bench.tap(picker->views()[0]);
        bench.step(2);
        QCOMPARE(std::fmod(picker->views()[0]->bounds().top(), 36), 0.0);
        QCOMPARE(taken(), QStringList(QString("0:%1").arg(picker->selected(0))));
    }
}

void tst_Picker::rowsMayChange()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    picker->select(0, 30);
    picker->rowCount = [](int wheel) { return wheel ? 0 : 28; };
    picker->setWheels(2);
    // Row 30 no longer exists among 28, so the last one, 27, takes its place; a wheel without rows
    // answers -1.
    QCOMPARE(picker->selected(0), 27);
    QCOMPARE(picker->selected(1), -1);
    bench.drag(picker->views()[1], {0, -60});
    bench.step(2);
    QVERIFY(heard.isEmpty());
    picker->setWheels(1);
    QCOMPARE(picker->views().size(), 1u);
}

void tst_Picker::handlerMayRemoveThePicker()
{
    plat::Bench bench;
    Picker *picker = addPicker(bench);
    // The picker goes during its own call, and the steps that follow must cope with that.
    picker->onTurn = [&](int, int) { picker->remove(); };
    bench.drag(picker->views()[0], {0, -60});
    bench.step(3);
    QVERIFY(bench.screen().views().empty());
}

static const TestCase s_case = testCase<tst_Picker>();
#include "tst_Picker.moc"
