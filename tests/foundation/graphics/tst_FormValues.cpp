/*
 * Checks how numbers and names from form files become rectangles, colours, dash patterns, fonts
 * and plain values. Most expectations sit at the borders of a rule: the largest edge before
 * numbers turn negative, sizes that are rounded, fonts that are not known, bytes that hold no
 * number. Each test builds its values directly and needs no bench.
 */
#include "foundation/archive/EndianUtils.h"
#include "foundation/graphics/Color.h"
#include "foundation/graphics/DashStyle.h"
#include "foundation/graphics/Font.h"
#include "foundation/graphics/VxRectangle.h"
#include "foundation/values/ShiftLib.h"
#include "platform/core/Device.h"
#include "support/TestCase.h"

#include <QFontInfo>
#include <QTest>

#include <limits>

// The small values that form files hold: rectangles, colours, fonts, packed numbers.
class tst_FormValues : public QObject
{
    Q_OBJECT

private slots:
    void packedRectangles_data();
    void packedRectangles();
    void rectangleOfPoints();
    void colours();
    void dashes();
    void fontSizes();
    void fontFaces();
    void packedNumbers();
    void rawNumbers();
};

void tst_FormValues::packedRectangles_data()
{
    QTest::addColumn<QList<int>>("edges");  // left, top, right, bottom as 16 bits each
    QTest::addColumn<QList<int>>("fields"); // left, top, right, bottom, width, height
    QTest::newRow("order") << QList<int>{1, 2, 3, 5} << QList<int>{1, 2, 3, 5, 2, 3};
    // Edges above 60000 count as negative: 60001 - 65536 = -5535, while 60000 stays. The height is
    // then 32768 + 5535 = 38303.
    QTest::newRow("largest edge and negative ones")
        << QList<int>{65535, 60001, 60000, 32768} << QList<int>{-1, -5535, 60000, 32768, 60001, 38303};
    // Both sides are empty here, yet only the height is raised, to 3. In the next row the height
    // is 1, and the width is raised instead.
    QTest::newRow("no height") << QList<int>{1, 2, 1, 2} << QList<int>{1, 2, 1, 2, 0, 3};
    QTest::newRow("no width") << QList<int>{1, 2, 1, 3} << QList<int>{1, 2, 1, 3, 3, 1};
}

void tst_FormValues::packedRectangles()
{
    QFETCH(QList<int>, edges);
    QFETCH(QList<int>, fields);
    plat::Device::current().screen = QSizeF(390, 844);
    plat::Device::current().scale = 3;
    quint64 packed = 0;
    // The left edge is shifted three times and ends in the highest 16 bits, the bottom edge in the
    // lowest.
    for (const int edge : edges)
        packed = packed << 16 | quint64(edge);
    const VxRectangle r{qint64(packed)};
    const QList<int> read{r.Left(), r.Top(), r.Right(), r.Bottom(), r.Width(), r.Height()};
    QCOMPARE(read, fields);
}

void tst_FormValues::rectangleOfPoints()
{
    const VxRectangle r(QRectF(-0.7, 1.9, 10.9, 1e300));
    // Edges are cut towards zero, not rounded down, which would give -1. The right one is -0.7 +
    // 10.9 = 10.2, cut to 10.
    QCOMPARE(r.Left(), 0);
    QCOMPARE(r.Top(), 1);
    QCOMPARE(r.Right(), 10);
}

void tst_FormValues::colours()
{
    // Only the low byte of a part counts: 300 - 256 = 44, which is 0x2C.
    QCOMPARE(Color(300, 1, 2).toArgb(), int(0xFF2C0102));
    QCOMPARE(Color(-1).getColor(), QColor(Qt::white));
    QCOMPARE(Color(int(0x80010203)).getColor(), QColor(1, 2, 3, 128));
}

void tst_FormValues::dashes()
{
    DashStyle style;
    QCOMPARE(style.getPattern(1, 2)[0], 6.0);
    QCOMPARE(style.getPattern(2, 3)[1], 3.0);
    QCOMPARE(style.pattern_order(), 4);
    // A width without dashes still gets a pattern, filled from 0, and the count below stays 2. The
    // count therefore does not tell whether there are dashes.
    QCOMPARE(style.getPattern(1, 5)[0], 0.0);
    QCOMPARE(style.getCount(1), 2);
    QCOMPARE(style.getCount(0), 0);
}

void tst_FormValues::fontSizes()
{
    // 10 * 4 / 3 = 13.3, cut to 13. The sign is kept.
    QCOMPARE(Font("", 0, 10).getPixelSize(), 13);
    QCOMPARE(Font("", 0, -10).getPixelSize(), -13);
    // The size is cut before it is scaled: 13 * 0.75 = 9.75 gives 9, whereas 13.9 * 0.75 = 10.4
    // would give 10.
    QCOMPARE(Font::sizeFromFile(13.9F, 501), 9);
    QCOMPARE(Font::sizeFromFile(20, 501), 15);
    QCOMPARE(Font::sizeFromFile(13.9F, -1), 13);
}

void tst_FormValues::fontFaces()
{
    const Font arial("Arial", 0, 10);
    QCOMPARE(arial.getFontName(Font::Underline), "Arial");
    QVERIFY(arial.isFontName());
    const QFont bold = Font::fontOfFace(arial.getFontName(Font::Bold), 18);
    QVERIFY(bold.bold() && !bold.italic()); // and not the bold italic face, which the family lists first
    QVERIFY(Font::fontOfFace(arial.getFontName(Font::Bold | Font::Italic), 18).italic());
    // Arial is drawn with this family, so the test fails where the font is not available.
    QCOMPARE(QFontInfo(bold).family(), "Liberation Sans");

    const Font unknown("No Such Font", 0, 10);
    QCOMPARE(unknown.getFontName(Font::Bold), "");
    QVERIFY(!unknown.isFontName());
    QVERIFY(Font("My Roboto Light", 0, 10).isFontName());
}

void tst_FormValues::packedNumbers()
{
    QCOMPARE(ShiftLib::hiWord(3 * 65536 + 4), 3);
    // The high half is taken with its sign, which gives -1, and then loses its top four bits.
    QCOMPARE(ShiftLib::hiWord(-65536), 0x0FFFFFFF);
    QCOMPARE(ShiftLib::loWord(-1), 0xFFFF);
    // -1 * 65536 + 4 = -65532.
    QCOMPARE(ShiftLib::cast_dWord(-1, 4), -65532);
}

void tst_FormValues::rawNumbers()
{
    // The lowest byte comes first: FE FF is 0xFFFE, 65534 without a sign and -2 with one.
    QCOMPARE(EndianUtils::readSwappedShort("\xFE\xFF"), qint16(-2));
    QCOMPARE(EndianUtils::readSwappedUnsignedShort("\xFE\xFF"), quint16(65534));
    QCOMPARE(EndianUtils::readSwappedInteger("\1\2\3\x80"), int(0x80030201));
    QCOMPARE(EndianUtils::readSwappedFloat(QByteArray::fromHex("0000C0BF")), -1.5F);
    QCOMPARE(EndianUtils::swapDouble(QByteArray::fromHex("000000000000F83F")), 1.5);
    const double infinity = std::numeric_limits<double>::infinity();
    QCOMPARE(EndianUtils::swapDouble(QByteArray::fromHex("000000000000F8FF")), -infinity); // "not a number"
}

static const TestCase s_case = testCase<tst_FormValues>();

#include "tst_FormValues.moc"
