#include "support/TestCase.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/archive/CObjectX.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/containers/CObArray.h"
#include "foundation/containers/CStringArray.h"

#include <QTest>
#include <QtEndian>

namespace {

// Bytes as a model file holds them: `Bytes().number<qint16>(1).text("A")`.
struct Bytes : QByteArray
{
    template <class Number> Bytes &number(Number value)
    {
        char bytes[sizeof(Number)];
        qToLittleEndian(value, bytes);
        append(bytes, sizeof bytes);
        return *this;
    }
    Bytes &text(const QByteArray &bytes)
    {
        number(qint16(bytes.size()));
        append(bytes);
        return *this;
    }
};

// Holds one object, as most stored classes do.
class Holder : public CObjectX
{
    STORED_CLASS(Holder, CObjectX)
public:
    void serialize(CArchiveX &archive) override
    {
        m_nNumber = archive.toInt();
        m_held = archive.readObject();
    }

    int m_nNumber = 0;
    QVariant m_held;
};

const qint16 holder = 30000;

} // namespace

class tst_CArchiveX : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { RuntimeClasses::add<Holder>(holder); }
    void typedValue_data();
    void typedValue();
    void textEncodingFollowsVersion();
    void textLengths();
    void fontSizeFollowsVersion_data();
    void fontSizeFollowsVersion();
    void rectangle();
    void browseConditionFollowsVersion();
    void tabPage();
    void endOfData();
    void objectsAreNumberedInReadingOrder();
    void objectsWithoutClass();
    void oldNumbersOfTheReportList();
    void containers();
    void countsBeyondTheData();
    void nestingWithoutEnd();
    void chainWithoutEnd();
    void writtenArchive();
};

void tst_CArchiveX::typedValue_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<QVariant>("value");
    QTest::newRow("boolean") << QByteArray("\0\7", 2) << QVariant(true);
    QTest::newRow("character is signed") << QByteArray("\1\xFF") << QVariant(-1);
    QTest::newRow("16 bits are signed") << QByteArray("\3\xFF\xFF") << QVariant(-1);
    QTest::newRow("32 bits are signed") << QByteArray("\5\xFF\xFF\xFF\xFF") << QVariant(-1);
    QTest::newRow("64 bits") << QByteArray("\6\0\0\0\0\1\0\0\0", 9) << QVariant(qint64(1) << 32);
    QTest::newRow("float") << QByteArray("\x08\0\0\xC0\x3F", 5) << QVariant(1.5F);
    QTest::newRow("double") << QByteArray("\x09\0\0\0\0\0\0\xF8\x3F", 9) << QVariant(1.5);
    QTest::newRow("text") << QByteArray("\x0A\2\0ab", 5) << QVariant("ab");
    QTest::newRow("date") << QByteArray("\x0C\xE8\7\0\0\2\x1D", 7) << QVariant(QDate(2024, 2, 29).startOfDay());
    QTest::newRow("no such date") << QByteArray("\x0C\xE7\7\0\0\2\x1D", 7) << QVariant(QDateTime());
    QTest::newRow("picture") << QByteArray("\x0D\1\2\0\0\0ab", 8) << QVariant(QByteArray("ab"));
    QTest::newRow("picture cut off") << QByteArray("\x0D\1\xFF\xFF\0\0ab", 8) << QVariant(QByteArray("ab"));
    QTest::newRow("unknown type") << QByteArray("\x11") << QVariant();
    QTest::newRow("no bytes") << QByteArray() << QVariant(false);
}

void tst_CArchiveX::typedValue()
{
    QFETCH(QByteArray, bytes);
    QFETCH(QVariant, value);
    CArchiveX archive(bytes);
    QCOMPARE(archive.toObject(), value);
    QVERIFY(archive.atEnd());
}

void tst_CArchiveX::textEncodingFollowsVersion()
{
    CArchiveX archive(Bytes().text("\xB0\xA1").text("\xB0\xA1").text("\xEA\xB0\x80"));
    QCOMPARE(archive.toStringX(), QString("가"));
    archive.setVersion("__Encoding", 1);
    archive.setVersion("__Encoding", 2); // the first one stays
    QVERIFY(archive.toStringX().isNull());
    QCOMPARE(archive.toStringX(), QString("가"));
}

void tst_CArchiveX::textLengths()
{
    CArchiveX archive(Bytes().number<qint16>(-1).number<qint16>(0).number<qint32>(1).append("xy"));
    QCOMPARE(archive.toStringX(), QString(""));
    QCOMPARE(archive.getPosition(), 2);
    QCOMPARE(archive.toStringX(), QString(""));
    QCOMPARE(archive.toStringEX(), QString("x"));
    QCOMPARE(archive.getLoadBuffer(), QByteArray("y"));
}

void tst_CArchiveX::fontSizeFollowsVersion_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("size");
    QTest::newRow("pixels") << 501 << 12;
    QTest::newRow("points") << 500 << 16;
    QTest::newRow("no version") << -1 << 16;
}

void tst_CArchiveX::fontSizeFollowsVersion()
{
    QFETCH(int, version);
    QFETCH(int, size);
    CArchiveX archive(Bytes().text("Arial").number(16.0F).number<qint32>(3));
    if (version > 0)
        archive.setVersion("__TDoc", version);
    QCOMPARE(archive.toFont(), Font("Arial", 3, size));
}

void tst_CArchiveX::rectangle()
{
    CArchiveX archive(Bytes().number<quint16>(0).number<quint16>(65535).number<quint16>(60001).number<quint16>(60000));
    const VxRectangle rectangle = archive.toRectangle();
    QCOMPARE(rectangle.Left(), 60000);
    QCOMPARE(rectangle.Top(), -5535);
    QCOMPARE(rectangle.Right(), -1);
    QCOMPARE(rectangle.Bottom(), 0);
}

void tst_CArchiveX::browseConditionFollowsVersion()
{
    const Bytes bytes = Bytes().text("a > 1").number<qint32>(7).number<qint32>(8).text("Arial").number(9.0F).number(1);
    CArchiveX old(bytes);
    old.setVersion("__CAttrib", 112);
    const BrowseCondInfo plain = old.toBrowseCond();
    QCOMPARE(old.getPosition(), 11);
    QCOMPARE(plain.condition(), QString("a > 1"));
    QCOMPARE(plain.cellColor().toArgb(), -1);
    QCOMPARE(plain.font(), Font("굴림체", 0, 13));

    CArchiveX archive(bytes);
    archive.setVersion("__CAttrib", 113);
    const BrowseCondInfo full = archive.toBrowseCond();
    QVERIFY(archive.atEnd());
    QCOMPARE(full.fontColor().toArgb(), 7);
    QCOMPARE(full.cellColor().toArgb(), 8);
    QCOMPARE(full.font(), Font("Arial", 1, 9));
}

void tst_CArchiveX::tabPage()
{
    CArchiveX archive(Bytes().number<qint16>(0).number<qint8>(16).text("Name").text("").number(1).number(2));
    const auto page = archive.readObject<CTabPageItem>();
    QVERIFY(page);
    QCOMPARE(page->tabName(), QString("Name"));
    QCOMPARE(page->colorBack().toArgb(), 2);
}

void tst_CArchiveX::endOfData()
{
    CArchiveX archive(QByteArray("\1\2\3"));
    QCOMPARE(archive.toInt(), -1); // a number cut in two, and nothing is left after it
    QVERIFY(archive.atEnd());
    const int position = archive.getPosition();
    QCOMPARE(archive.toBoolean(), false);
    QCOMPARE(archive.toByte(), qint8(0));
    QCOMPARE(archive.toShort(), -1);
    QCOMPARE(archive.toInt64(), qint64(-1));
    QCOMPARE(archive.toFloat(), -1.0F);
    QCOMPARE(archive.toDouble(), -1.0);
    QCOMPARE(archive.toCount(), 0);
    QCOMPARE(archive.toStringX(), QString(""));
    QVERIFY(archive.toImage().isNull());
    QVERIFY(!archive.readObject().isValid());
    QCOMPARE(archive.getPosition(), position);
}

void tst_CArchiveX::objectsAreNumberedInReadingOrder()
{
    // A holds B, B would hold A again; then C holds B.
    CArchiveX archive(Bytes()
                          .number(holder)
                          .number(10)
                          .number(holder)
                          .number(11)
                          .number<qint16>(-1)
                          .number(holder)
                          .number(12)
                          .number<qint16>(-2)
                          .number<qint16>(-1));
    const auto a = archive.readObject<Holder>();
    const auto c = archive.readObject<Holder>();
    QVERIFY(a && c);
    const auto *b = objectCast<Holder>(a->m_held);
    QCOMPARE(b->m_nNumber, 11);
    QVERIFY(!b->m_held.isValid()); // else the two would keep each other alive
    QCOMPARE(c->m_nNumber, 12);
    QCOMPARE(objectCast<Holder>(c->m_held), b);
    QCOMPARE(archive.readObject<Holder>(), a); // now that it is whole
}

void tst_CArchiveX::objectsWithoutClass()
{
    CArchiveX archive(Bytes().number<qint16>(2).number<qint16>(-1).number<qint16>(32767).number(5));
    QVERIFY(!archive.readObject().isValid()); // no such class
    QVERIFY(!archive.readObject().isValid()); // no object so far
    QVERIFY(!archive.readObject().isValid()); // beyond the table
    QCOMPARE(archive.toInt(), 5);
}

void tst_CArchiveX::oldNumbersOfTheReportList()
{
    if (!RuntimeClasses::getRuntimeClass(354))
        RuntimeClasses::add<CTabPageItem>(354);
    CArchiveX archive(Bytes().number<qint16>(79));
    QVERIFY(archive.readObject().isValid());
}

void tst_CArchiveX::containers()
{
    const Bytes texts = Bytes().number<qint32>(2).number<qint8>(10).text("b").number<qint8>(10).text("a");
    CArchiveX archive(texts + Bytes().number<qint32>(2).number<qint16>(3) + texts + Bytes().number<qint16>(-1));
    CStringArray array;
    array.serialize(archive);
    QCOMPARE(array.toStringList(), QStringList({"b", "a"}));
    CObArray objects;
    objects.serialize(archive);
    QCOMPARE(objects.getCount(), 2);
    QCOMPARE(objects.at<CStringArray>(0)->getAt(1), QString("a"));
    QCOMPARE(objects.at<CStringArray>(1), objects.at<CStringArray>(0));
    QVERIFY(archive.atEnd());
}

void tst_CArchiveX::countsBeyondTheData()
{
    CArchiveX archive(Bytes().number<qint32>(0x7FFFFFFF).number<qint8>(4).number(1).number<qint8>(4).number(2));
    CArrayX array;
    array.serialize(archive);
    QCOMPARE(array.nsArray(), QVariantList({1, 2}));
}

void tst_CArchiveX::nestingWithoutEnd()
{
    Bytes bytes;
    for (int i = 0; i < 100'000; ++i)
        bytes.number(holder).number(0);
    CArchiveX archive(bytes);
    QVERIFY(archive.readObject<Holder>());
}

// Each object holds the one before it.
void tst_CArchiveX::chainWithoutEnd()
{
    Bytes bytes;
    for (int i = 0; i < 1000; ++i)
        bytes.number(holder).number(0).number(qint16(i == 0 ? -32768 : -i));
    CArchiveX archive(bytes);
    int longest = 0;
    while (const auto last = archive.readObject<Holder>()) {
        int length = 0;
        for (const Holder *link = last.get(); link; link = objectCast<Holder>(link->m_held))
            ++length;
        longest = qMax(longest, length);
    }
    QCOMPARE(longest, 200);
}

void tst_CArchiveX::writtenArchive()
{
    CArchiveX archive;
    archive.setStored(true);
    archive.setVersion("A", 7);
    archive.addInt(2);
    archive.serializeVersionMap();
    const QByteArray expected = Bytes().number(1).number<qint8>(10).text("A").number<qint8>(4).number(7).number(2);
    QCOMPARE(archive.getWriteBuffer(), expected);

    CArchiveX reader(expected);
    QCOMPARE(reader.serializeVersionMap(), int(expected.size()) - 4);
    QCOMPARE(reader.getVersion("A"), 7);
    QCOMPARE(reader.getVersion("B"), -1);
    QCOMPARE(reader.toInt(), 2);
}

static const TestCase s_case = testCase<tst_CArchiveX>();
#include "tst_CArchiveX.moc"
