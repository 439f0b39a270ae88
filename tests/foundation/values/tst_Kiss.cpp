/*
 * Pins down how numbers are read from texts, variants and decimals and how they are written back.
 * The table for numbersOfTexts() sends one text through the integer reading, the real reading and
 * the strict check, because the three disagree on purpose: the readings take what they can from
 * the front, while the check judges the whole text. The remaining tests call the conversions
 * directly, mostly at the limits of their ranges.
 */
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/MathLib.h"
#include "foundation/values/TypeX.h"
#include "support/TestCase.h"

#include <QTest>

#include <cmath>
#include <limits>

// Numbers from texts and objects, and back.
class tst_Kiss : public QObject
{
    Q_OBJECT

private slots:
    void numbersOfTexts_data();
    void numbersOfTexts();
    void objects();
    void decimals();
    void textsOfDoubles();
    void rounding();
};

void tst_Kiss::numbersOfTexts_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("integer");
    QTest::addColumn<double>("real");
    QTest::addColumn<bool>("isNumber");
    QTest::newRow("plain") << "-12.75" << -12 << -12.75 << true;
    QTest::newRow("letters behind") << "12abc" << 12 << 12.0 << false;
    QTest::newRow("blanks in front") << " \n+7" << 7 << 7.0 << false;
    // The integer reading stops at the e and gives 1, the real reading applies the exponent, and
    // isNumber() accepts no exponent at all.
    QTest::newRow("exponent") << "1e3" << 1 << 1000.0 << false;
    // An exponent without digits is dropped as a whole, which leaves the 2.
    QTest::newRow("no exponent after all") << "2e+x" << 2 << 2.0 << false;
    QTest::newRow("no whole part") << ".5" << 0 << 0.5 << true;
    QTest::newRow("letters") << "abc" << 0 << 0.0 << false;
    QTest::newRow("point alone") << "-." << 0 << 0.0 << false;
    QTest::newRow("two points") << "1.2.3" << 1 << 1.2 << false;
    QTest::newRow("grouped") << "1,234" << 1 << 1.0 << false;
    QTest::newRow("empty") << "" << 0 << 0.0 << false;
    // Values beyond 32 bits stop at the nearest limit and do not wrap around.
    QTest::newRow("too large") << "99999999999999999999" << std::numeric_limits<int>::max() << 1e20 << true;
    QTest::newRow("too small") << "-2147483649" << std::numeric_limits<int>::min() << -2147483649.0 << true;
}

void tst_Kiss::numbersOfTexts()
{
    QFETCH(QString, text);
    QTEST(Kiss::toInt32(text), "integer");
    QTEST(Kiss::toDouble(text), "real");
    QTEST(StringLib::isNumber(text), "isNumber");
}

void tst_Kiss::objects()
{
    const QVariant none;
    const QVariant null = QVariant::fromValue(nullptr);
    // An invalid variant gives 0 even though a default is passed; the default is for a null
    // pointer or a type without a number, such as a list.
    QCOMPARE(Kiss::toInt32(none, 5), 0);
    QCOMPARE(Kiss::toInt32(null, 5), 5);
    QCOMPARE(Kiss::toInt32(QVariant(QVariantList{1}), 5), 5);
    QCOMPARE(Kiss::toInt32(QVariant(-2.9)), -2);
    QCOMPARE(Kiss::toInt32(QVariant(1e300)), std::numeric_limits<int>::max());
    // Large integers behave differently from large doubles: 2^32 + 3 keeps its low 32 bits and
    // becomes 3, while 1e300 above stops at the limit.
    QCOMPARE(Kiss::toInt32(QVariant((1LL << 32) + 3)), 3);
    QCOMPARE(Kiss::toInt32(QVariant(true)), 1);
    QCOMPARE(Kiss::toDouble(QVariant(1.5F)), 1.5);
    QVERIFY(Kiss::toBoolean(QVariant("2")));
    QVERIFY(!Kiss::toBoolean(QVariant("true")));

    QCOMPARE(Kiss::toString(none), "(null)");
    QCOMPARE(Kiss::toString(null), "");
    // A null pointer must give an empty text that is not a null QString.
    QVERIFY(!Kiss::toString(null).isNull());
    QCOMPARE(Kiss::toString(QVariant(true)), "1");
    QCOMPARE(Kiss::toString(QVariant(1LL << 60)), "1152921504606846976");
    QCOMPARE(Kiss::toString(QVariant(2.0)), "2");
    QCOMPARE(Kiss::toString(QVariant::fromValue(Decimal(QString("0.10")))), "0.1");
}

void tst_Kiss::decimals()
{
    // The number has to stand at the front: text before it spoils the result, text behind it, as
    // two lines below, is ignored.
    QVERIFY(!Kiss::toDecimal("won 5").isNumber());
    QVERIFY(std::isnan(Kiss::toDecimal("").toDouble()));
    QCOMPARE(Kiss::toDecimal("-0012.3400 won").toString(), "-12.34");
    // These 29 digits are more than a double can hold, so the reading must not pass through one.
    QCOMPARE(Kiss::toDecimal("12345678901234567890.123456789").toString(), "12345678901234567890.123456789");
    QCOMPARE(Kiss::toDecimal("1.5e-3").toString(), "0.0015");
    QCOMPARE(Kiss::toDecimal("1.5E3").toString(), "1500");
    // An exponent far below the range gives 0, one far above it gives no number.
    QCOMPARE(Kiss::toDecimal("1e-99999999999").toString(), "0");
    QVERIFY(!Kiss::toDecimal("1e99999999999").isNumber());
    QCOMPARE(Decimal(0.1).toString(), "0.1");
    QCOMPARE(Decimal(-1e21).toString(), "-1000000000000000000000");
    QCOMPARE(Decimal(QString("-7.9")).toInt(), -7);
    // This is 2^63, one more than the type holds, so it stops at the maximum. The negative value
    // below just fits.
    QCOMPARE(Decimal(QString("9223372036854775808")).toInt64(), std::numeric_limits<qint64>::max());
    QCOMPARE(Decimal(QString("-9223372036854775808")).toInt64(), std::numeric_limits<qint64>::min());
}

void tst_Kiss::textsOfDoubles()
{
    // The sum is 0.30000000000000004 as a double; the text has to be rounded to hide that.
    QCOMPARE(Kiss::doubleToString(0.1 + 0.2), "0.3");
    QCOMPARE(Kiss::doubleToString(1.1), "1.1");
    QCOMPARE(Kiss::doubleToString(-0.0), "0");
    QCOMPARE(Kiss::doubleToString(1e20), "100000000000000000000");
    QCOMPARE(Kiss::doubleToString(1e-20), "0");
    QCOMPARE(TypeX::toString(1.5), "1.5");
    QCOMPARE(TypeX::toString(100), "100");
    QCOMPARE(TypeX::toString(0.0000001), "0");
    QCOMPARE(TypeX::toString(-1.25), "-1.25");
}

void tst_Kiss::rounding()
{
    QCOMPARE(MathLib::roundingValue(1.1, 2, 1087), 1.1);
    // In doubles 0.29 * 100 is 28.999999999999996, so simply cutting the product would give 0.28.
    QCOMPARE(MathLib::roundingValue(0.29, 2, 1088), 0.29);
    QCOMPARE(MathLib::roundingValue(3, 0, 1), 3.0);
    QCOMPARE(MathLib::roundingValue(7.5, 0, 0), 8.0);
    // A negative number of places leaves the value as it is.
    QCOMPARE(MathLib::roundingValue(7.55, -1, 0), 7.55);
    QVERIFY(std::isinf(MathLib::roundingValue(std::numeric_limits<double>::infinity(), 2, 0)));
}

static const TestCase s_case = testCase<tst_Kiss>();

#include "tst_Kiss.moc"
