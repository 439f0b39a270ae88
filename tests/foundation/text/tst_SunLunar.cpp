/*
 * Converts days between the sun calendar and the lunar one in both directions, and between dates
 * and Julian day numbers. Days are written as day, month, year. The 9 passed along is the offset
 * from UTC in hours, which decides on which day a new moon falls.
 */
#include "foundation/text/SunLunar.h"
#include "support/TestCase.h"

#include <QTest>

using Day = SunLunar::Day;

class tst_SunLunar : public QObject
{
    Q_OBJECT

private slots:
    void days_data();
    void days();
    void noSuchLeapMonth();
    void julianDays();
};

void tst_SunLunar::days_data()
{
    QTest::addColumn<QList<int>>("sun");
    QTest::addColumn<QList<int>>("lunar");
    QTest::addColumn<bool>("leap");
    QTest::newRow("harvest festival") << QList{21, 9, 2021} << QList{15, 8, 2021} << false;
    QTest::newRow("new year") << QList{1, 2, 2022} << QList{1, 1, 2022} << false;
    QTest::newRow("the eve of a late new moon") << QList{26, 3, 2009} << QList{30, 2, 2009} << false;
    QTest::newRow("month 10") << QList{1, 12, 2021} << QList{27, 10, 2021} << false;
    // The lunar year starts later than the sun year, so 1 January still belongs to 1989.
    QTest::newRow("of the year before") << QList{1, 1, 1990} << QList{5, 12, 1989} << false;
    QTest::newRow("first day of a leap month") << QList{23, 5, 2020} << QList{1, 4, 2020} << true;
    QTest::newRow("before a leap month") << QList{18, 3, 2023} << QList{27, 2, 2023} << false;
    QTest::newRow("the month before") << QList{20, 2, 2023} << QList{1, 2, 2023} << false;
    // The same lunar day as in the row above, a month later in the sun calendar; only the leap
    // flag tells the two apart.
    QTest::newRow("the leap month itself") << QList{22, 3, 2023} << QList{1, 2, 2023} << true;
    QTest::newRow("the month after it") << QList{20, 4, 2023} << QList{1, 3, 2023} << false;
}

void tst_SunLunar::days()
{
    QFETCH(QList<int>, sun);
    QFETCH(QList<int>, lunar);
    QFETCH(bool, leap);
    const Day sunDay{sun[0], sun[1], sun[2]}, lunarDay{lunar[0], lunar[1], lunar[2]};
    QVERIFY(SunLunar::convertSunToLunar(sunDay, 9) == lunarDay);
    QCOMPARE(SunLunar::getLunarLeapFromSunDate(sunDay, 9), leap);
    // The way back needs the flag, or 22 March 2023 would turn into 20 February.
    QVERIFY(SunLunar::convertLunarToSun(lunarDay, leap, 9) == sunDay);
}

void tst_SunLunar::noSuchLeapMonth()
{
    // The leap month of 2023 follows month 2, so a leap month 3 does not exist and an empty Day
    // comes back.
    QVERIFY(SunLunar::convertLunarToSun({1, 3, 2023}, true, 9) == Day());
}

void tst_SunLunar::julianDays()
{
    // 4 October 1582 was followed by 15 October, so the first two numbers check both sides of the
    // gap.
    for (int number : {2299160, 2299161, 2451545}) // the last Julian day, the first Gregorian one, 1 January 2000
        QCOMPARE(SunLunar::jdFromDate(SunLunar::jdToDate(number)), number);
    QVERIFY(SunLunar::jdToDate(2299160) == (Day{4, 10, 1582}));
    QVERIFY(SunLunar::jdToDate(2451545) == (Day{1, 1, 2000}));
}

static const TestCase s_case = testCase<tst_SunLunar>();
#include "tst_SunLunar.moc"
