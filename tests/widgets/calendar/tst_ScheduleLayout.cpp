/*
 * Checks the date arithmetic behind the month view: reading dates from loose texts, finding the
 * cell of a day, and placing entries as bars and marks. The tests of texts and places write the
 * input and the expected result as short strings, so a new case is one more row. Both need a
 * bench, because missing parts of a date are taken from today, which the rows expect to be 15 May
 * 2024.
 */
#include "support/Bench.h"
#include "support/TestCase.h"
#include "widgets/calendar/ScheduleLayout.h"

#include <QTest>

class tst_ScheduleLayout : public QObject
{
    Q_OBJECT

private slots:
    void dates_data();
    void dates();
    void firstCell();
    void places_data();
    void places();
};

void tst_ScheduleLayout::dates_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QDate>("date");
    QTest::newRow("only the first eight digits count") << "2023-11-03 10:20" << QDate(2023, 11, 3);
    QTest::newRow("this century") << "231103" << QDate(2023, 11, 3);
    QTest::newRow("this year") << "1103" << QDate(2024, 11, 3);
    QTest::newRow("this month") << "03" << QDate(2024, 5, 3);
    QTest::newRow("a part of 0 is today's") << "20230000" << QDate(2023, 5, 15);
    QTest::newRow("an odd number of digits is today") << "3" << QDate(2024, 5, 15);
    // The digits are 202453, six of them, so they are read as year 20, month 24, day 53.
    QTest::newRow("month 24") << "2024.5.3" << QDate();
}

void tst_ScheduleLayout::dates()
{
    QFETCH(QString, text);
    QFETCH(QDate, date);
    const plat::Bench bench;
    QCOMPARE(MonthGrid::getDateParse(text), date);
}

// 1 May 2024 is a Wednesday, so weeks from Sunday (0) start the grid on 28 April and weeks from
// Monday (1) on the 29th. 1 February 2015 is a Sunday: first cell with 0, last of its week with 1.
// With 2 the expected answer is -1, which is no cell.
void tst_ScheduleLayout::firstCell()
{
    QCOMPARE(MonthGrid(2024, 5, 0).dateAt(0), QDate(2024, 4, 28));
    QCOMPARE(MonthGrid(2024, 5, 1).dateAt(0), QDate(2024, 4, 29));
    QCOMPARE(MonthGrid(2015, 2, 0).cellOf({2015, 2, 1}), 0);
    QCOMPARE(MonthGrid(2015, 2, 1).cellOf({2015, 2, 1}), 6);
    QCOMPARE(MonthGrid(2015, 2, 2).cellOf({2015, 2, 1}), -1);
}

// In May 2024 with two rows. A bar is "title day+days/row", a mark "titles day/row".
void tst_ScheduleLayout::places_data()
{
    QTest::addColumn<QString>("entries");
    QTest::addColumn<QString>("places");
    QTest::newRow("a bar for each week") << "A 03 07"
                                         << "A 3+2/0, A 5+3/0";
    QTest::newRow("cut at the month's edges, also from other years") << "A 20231228 02, B 30 20250502"
                                                                     << "B 30+2/0, A 1+2/0";
    QTest::newRow("not drawn") << "A 07 06, B 32 33, C 20230501 20230502"
                               << "";
    // The two-day entries come before C. B starts later than A and takes row 0; both cover the
    // 7th, so A moves to row 1.
    QTest::newRow("longer first, then the later start") << "A 06 07, B 07 08, C 13 13, D 13 14"
                                                        << "D 13+2/0, B 7+2/0, A 6+2/1, C 13+1/1";
    QTest::newRow("one left over shows itself") << "A 06 06, B 06 06, C 06 06"
                                                << "C 6+1/0, B 6+1/1, A 6+1/2";
    // Row 0 is free for C on the 6th but not on the 7th. A bar stays in one row, so C goes below
    // both others.
    QTest::newRow("and covers no other bar") << "A 07 09, B 07 09, C 06 07"
                                             << "B 7+3/0, A 7+3/1, C 6+2/2";
    // C and E are both left over on the 6th, so a mark replaces them. C gets a mark on the 7th
    // too, although it is alone there.
    QTest::newRow("a mark has the entries of its own day") << "A 06 08, B 06 08, C 06 07, D 20 20, E 06 06"
                                                           << "B 6+3/0, A 6+3/1, D 20+1/0, CE 6/2, C 7/2";
}

void tst_ScheduleLayout::places()
{
    QFETCH(QString, entries);
    QFETCH(QString, places);
    const plat::Bench bench;
    QList<CalendarScheduleData> schedules;
    for (const QString &entry : entries.split(", ")) {
        const QStringList words = entry.split(' ');
        schedules.append({.startDate = words[1], .endDate = words[2], .title = words[0]});
    }
    const MonthGrid grid(2024, 5, 0);
    const ScheduleLayout layout(grid, {}, schedules, 2);
    QStringList found;
    // bar.entry is an index into drawList(), whose order differs from that of schedules.
    for (const ScheduleLayout::Bar &bar : layout.bars()) {
        found << layout.drawList()[bar.entry].data.title +
                     QString::asprintf(" %d+%d/%d", grid.dateAt(bar.cell).day(), bar.days, bar.row);
    }
    for (const ScheduleLayout::Mark &mark : layout.marks()) {
        QString titles;
        for (const int entry : mark.entries)
            titles += layout.drawList()[entry].data.title;
        found << titles + QString::asprintf(" %d/%d", grid.dateAt(mark.cell).day(), mark.row);
    }
    QCOMPARE(found.join(", "), places);
}

static const TestCase s_case = testCase<tst_ScheduleLayout>();
#include "tst_ScheduleLayout.moc"
