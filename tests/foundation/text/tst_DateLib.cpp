/*
 * Checks how DateLib, DateFormatterLib and DatePattern read, add up and show dates. Digits and a
 * user's format go in; the format is first turned into a standard pattern, and missing parts are
 * filled from the device's present moment. That moment and the language are shared state in
 * plat::Device, so init fixes both before each test row and cleanup takes the moment away again.
 * Data functions run before init, which is why displays_data calls it itself.
 */
#include "foundation/text/DateFormatterLib.h"
#include "foundation/text/DateLib.h"
#include "foundation/text/DatePattern.h"
#include "platform/core/Device.h"
#include "support/TestCase.h"

#include <QTest>
#include <QTimeZone>

class tst_DateLib : public QObject
{
    Q_OBJECT

private slots:
    void init();
    void cleanup();
    void readings();
    void sums();
    void patterns_data();
    void patterns();
    void displays_data();
    void displays();
    void patternTexts();
};

// 08:09:10 on 15 July in Seoul is 23:09:10 on 14 July in UTC, so code that took the day from UTC
// would be found out.
void tst_DateLib::init()
{
    // Early in the morning in Korea it is still yesterday in UTC.
    plat::Device::current().today = QDateTime(QDate(2024, 7, 15), QTime(8, 9, 10), QTimeZone("Asia/Seoul"));
    plat::Device::current().language = "ko";
}

void tst_DateLib::cleanup()
{
    plat::Device::current().today.reset();
}

void tst_DateLib::readings()
{
    QVERIFY(!DateLib::dateWithString("20240230").isValid());
    // Seven digits are neither a date nor a time, and must not be read as the nearest shorter
    // form.
    QVERIFY(!DateLib::dateWithString("2024010").isValid());
    QVERIFY(!DateLib::timeWithString("246000").isValid());
    QVERIFY(!DateLib::autoConvertStringToDate("2024010").isValid());
    QCOMPARE(DateLib::typeCheck("2024010"), -1);
    QCOMPARE(DateLib::stringWithDate(DateLib::autoConvertStringToDate("20240105140607"), "yyyy/M/d H:mm:ss"),
             "2024/1/5 14:06:07");
    // Six digits are taken as a time, fourteen as a date with its time.
    QCOMPARE(DateLib::stringWithDate(DateLib::autoConvertStringToDate("140607"), "HH"), "14");
    QCOMPARE(DateLib::getCurrentDateTime(), "20240715080910");
    // The name of the day follows the device's language, Korean here.
    QCOMPARE(DateLib::stringWithDate(DateLib::getToday(), "yyyyMMddHHmmss eeee"),
             QStringLiteral("20240715080910 월요일"));
}

void tst_DateLib::sums()
{
    const QDateTime january = DateLib::dateWithString("20240131");
    // 31 January plus a month has no 31st to land on and stops at the last day of February.
    QCOMPARE(DateLib::dateByAddingDate(january, 0, 1, 0), DateLib::dateWithString("20240229"));
    // Years and months go first, then days: 31 January 2025, 28 February, 1 March.
    QCOMPARE(DateLib::dateByAddingDate(january, 1, 1, 1), DateLib::dateWithString("20250301"));
    QCOMPARE(DateLib::dateByAddingDate(january, -1, 0, -31), DateLib::dateWithString("20221231"));
    const QDateTime later = DateLib::timeByAddingDate(january, 36, 0, 0);
    // 36 hours count as 1 day forwards and -1 backwards, so the half day is dropped in both
    // directions.
    QCOMPARE(DateLib::spanDaysFrom(january, later), 1);
    QCOMPARE(DateLib::spanDaysFrom(later, january), -1);
    QCOMPARE(DateLib::spanTimeFrom(january, later), 36 * 3600);
}

void tst_DateLib::patterns_data()
{
    QTest::addColumn<QString>("format");
    QTest::addColumn<QString>("pattern");
    QTest::newRow("Korean units") << "년월일"
                                  << "yyyy년MM월dd일";
    // Time units become letters without keeping the syllables, unlike the date units above.
    QTest::newRow("Korean units of the time go") << "시분초"
                                                 << "HHmmss";
    QTest::newRow("units behind their letters") << "YYYY년 MM 월 DD일 HH시 mm분 ss초"
                                                << "yyyy년 MM 월 dd일 HH시 mm분 ss초";
    QTest::newRow("month name") << "Month DD, YYYY"
                                << "MMMM dd, yyyy";
    // A single D stays as it is, while DD becomes dd.
    QTest::newRow("short month name") << "Mon D YY"
                                      << "MMM D yy";
    // The prefix turns into the marker a, and single letters of the time are doubled.
    QTest::newRow("12 hours") << "(12H)H:m"
                              << "a hh:mm";
    QTest::newRow("12 hours with both digits") << "(12H)HH시 mm분"
                                               << "a hh시 mm분";
    // MM means minutes once an hour stands before it; the first MM is still the month.
    QTest::newRow("minutes are no month") << "YYYY/MM/DD HH:MM"
                                          << "yyyy/MM/dd HH:mm";
    QTest::newRow("large letters for the whole time") << "hh:MM:SS"
                                                      << "hh:mm:ss";
    QTest::newRow("the same with units") << "MM월 DD일 HH시 MM분 SS초"
                                         << "MM월 dd일 HH시 mm분 ss초";
    // The prefix overrules the small letters: hh becomes HH.
    QTest::newRow("24 hours") << "(24H)hh:m"
                              << "HH:mm";
    QTest::newRow("marker") << "AP h:mm"
                            << "a hh:mm";
    QTest::newRow("digits") << "YYYY-MM-DD"
                            << "yyyy-MM-dd";
}

void tst_DateLib::patterns()
{
    QFETCH(QString, format);
    QTEST(DateFormatterLib::getStandardFormat(format), "pattern");
}

void tst_DateLib::displays_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("expected");
    const auto row = [](const char *rule, const QString &text, const QString &expected) {
        QTest::newRow(rule) << text << expected;
    };
    // The rows below are computed right here, before QtTest calls init for the first of them, so
    // the fixed moment must already be set.
    init();
    using F = DateFormatterLib;
    row("a date", F::getDateValueByFormat("년월일", "20240105"), "2024년01월05일");
    // Month names come out in English although the device is set to Korean; the marker of a time
    // alone, further down, follows the device.
    row("names of a date are English", F::getDateValueByFormat("Mon DD", "20240105"), "Jan 05");
    row("dates before summer time existed", F::getDateValueByFormat("YYYY-MM-DD", "19600101"), "1960-01-01");
    // Four digits are a month and a day when the format has no year, and a year when it has one,
    // as the next row shows.
    row("a date without year", F::getDateValueByFormat("MM-DD", "0315"), "03-15");
    // Month and day are filled from today, 15 July.
    row("a year alone", F::getDateValueByFormat("YYYY-MM-DD", "2024"), "2024-07-15");
    row("a date with parts of a second", F::getDateValueByFormat("Mon DD", "20240105000000123"), "Jan 05");
    row("a time with parts of a second", F::getTimeValueByFormat("HH:mm:ss", "1406070000000"), "14:06:07");
    row("a moment with parts of a second", F::getDateTimeValueByFormat("yyyy-MM-dd HH:mm", "20240105140607123"),
        "2024-01-05 14:06");
    // Digits that form no real date are still put into the places of the pattern instead of being
    // dropped.
    row("no such day", F::getDateValueByFormat("YYYY-MM-DD", "20240230"), "2024-02-30");
    row("a time in the device's language", F::getTimeValueByFormat("(12H)H:m", "1405"), "오후 02:05");
    // Without an hour in the format, four digits are minutes and seconds, not hours and minutes.
    row("minutes alone", F::getTimeValueByFormat("m:s", "0607"), "06:07");
    // Minutes and seconds come from the present moment, 08:09:10.
    row("an hour alone", F::getTimeValueByFormat("HH:mm:ss", "14"), "14:09:10");
    row("no such time", F::getTimeValueByFormat("HH:mm", "256100"), "25:61");
    row("a moment", F::getDateTimeValueByFormat("yyyy-MM-dd a hh:mm", "20240105140607"), "2024-01-05 PM 02:06");
    row("a moment up to the hour", F::getDateTimeValueByFormat("yyyyMMddHHmmss", "2024010514"), "20240105140910");
    // A month that cannot be read has no name, so its digits take the place of the name.
    row("no such day beside a month's name", F::getDateValueByFormat("Mon DD, YYYY", "20240230"), "02 30, 2024");
    row("a moment without year", F::getDateTimeValueByFormat("MM-dd HH:mm", "0105"), "- 00:00");
    // From here on today is 31 March 2023. Filling a missing day with 31 or a missing year with
    // 2023 would give 31 February or 29 February 2023, and neither exists. The rows above are
    // texts already and do not change.
    plat::Device::current().today = QDateTime(QDate(2023, 3, 31), QTime(8, 9, 10), QTimeZone("Asia/Seoul"));
    row("a month shorter than the present one", F::getDateValueByFormat("Month YYYY", "202402"), "February 2024");
    row("the same in a moment", F::getDateTimeValueByFormat("MMMM yyyy", "202402"), "February 2024");
    row("a leap day in other years", F::getDateValueByFormat("Mon DD", "0229"), "Feb 29");
}

void tst_DateLib::displays()
{
    QFETCH(QString, text);
    QFETCH(QString, expected);
    QCOMPARE(text, expected);
}

void tst_DateLib::patternTexts()
{
    const QDateTime date(QDate(2024, 1, 5), QTime(14, 6, 7, 89), QTimeZone("Asia/Seoul"));
    // Text in single quotes is written as it stands, and Z gives the offset from UTC.
    QCOMPARE(DatePattern::write(date, "yyyy-MM-dd'T'HH:mm:ss.SSSZ"), "2024-01-05T14:06:07.089+0900");
    QCOMPARE(DatePattern::write(QDateTime(QDate(1, 1, 1), QTime(0, 0), Qt::UTC), "yyyyMMdd"), "00010101");
    QVERIFY(DatePattern::write({}, "yyyy").isNull());
    const QDateTime read = DatePattern::read("2024-01-05 14:06:07.089", "yyyy-MM-dd HH:mm:ss.SSS");
    QCOMPARE(read, QDateTime(QDate(2024, 1, 5), QTime(14, 6, 7, 89), Qt::UTC));
    // Parts that the pattern lacks come from 1 January 2000, and the result is in UTC.
    QCOMPARE(DatePattern::read("1:02", "H:mm"), QDateTime(QDate(2000, 1, 1), QTime(1, 2), Qt::UTC));
    // The whole text has to match: a day that does not exist, characters left over behind or in
    // front, and empty text all fail.
    for (const char *wrong : {"2024-02-30", "2024-01-05 1", "x2024-01-05", ""})
        QVERIFY2(!DatePattern::read(wrong, "yyyy-MM-dd").isValid(), wrong);
}

static const TestCase s_case = testCase<tst_DateLib>();

#include "tst_DateLib.moc"
