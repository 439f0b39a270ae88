/*
 * Checks how TextEncoding turns text into bytes and back, and how TXTEncodingLib makes copies of
 * text files in UTF-16. Failure must be distinguishable from empty text: encoding then gives no
 * value and decoding a null string.
 */
#include "foundation/text/TXTEncodingLib.h"
#include "foundation/text/TextEncoding.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>

class tst_TextEncoding : public QObject
{
    Q_OBJECT

private slots:
    void korean();
    void damagedBytes_data();
    void damagedBytes();
    void readableCopies();
};

void tst_TextEncoding::korean()
{
    const QString rare = QStringLiteral("a뷁"); // in the code page, not in strict EUC-KR
    QCOMPARE(TextEncoding::encode(rare, TextEncoding::Korean949), QByteArray("a\x94\xEE"));
    QVERIFY(!TextEncoding::encode(rare, TextEncoding::EucKr));
    QVERIFY(!TextEncoding::encode(QStringLiteral("😀"), TextEncoding::Korean949));
    // Reading is more generous than writing: all three kinds decode the bytes of the code page,
    // although EucKr refuses to write them.
    for (const TextEncoding::Kind kind : {TextEncoding::EucKr, TextEncoding::Korean949, TextEncoding::MacKorean}) {
        QCOMPARE(TextEncoding::decode("a\x94\xEE", kind), rare);
        QCOMPARE(TextEncoding::encode(QStringLiteral("가\\"), kind), QByteArray("\xB0\xA1\\"));
    }
    QCOMPARE(TextEncoding::decode("\x82\xA0", TextEncoding::MacJapanese), QStringLiteral("あ"));
    // Empty text is no failure, so a value is there and it is empty.
    QCOMPARE(TextEncoding::encode("", TextEncoding::Iso2022Kr), QByteArray(""));
}

void tst_TextEncoding::damagedBytes_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QByteArray>("bytes");
    // A whole syllable comes first, so the test also shows that no readable beginning is returned.
    QTest::newRow("half a syllable in UTF-8") << int(TextEncoding::Utf8) << QByteArray("\xEA\xB0\x80\xEA\xB0");
    QTest::newRow("half a syllable in Korean") << int(TextEncoding::MacKorean) << QByteArray("\xB0\xA1\xB0");
    QTest::newRow("a byte that is never Korean") << int(TextEncoding::MacKorean) << QByteArray("\xFF\xFF");
    // The length is given because the bytes contain a zero. Three bytes are one unit of UTF-16 and
    // a half.
    QTest::newRow("half a unit of UTF-16") << int(TextEncoding::Utf16LittleEndian) << QByteArray("a\0b", 3);
}

void tst_TextEncoding::damagedBytes()
{
    QFETCH(int, kind);
    QFETCH(QByteArray, bytes);
    QVERIFY(TextEncoding::decode(bytes, TextEncoding::Kind(kind)).isNull());
    QVERIFY(!TextEncoding::decode("", TextEncoding::Kind(kind)).isNull());
}

void tst_TextEncoding::readableCopies()
{
    // Returns the content of the copy, or a text that matches none of the expected contents if
    // there is no file to open.
    const auto copied = [](const QByteArray &data, const QString &name) {
        QFile file(TXTEncodingLib::getTXTFileURLWithData(data, name).toLocalFile());
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("no file");
    };
    // The 16th byte falls inside a syllable, and the first 16 bytes alone would pass as another encoding.
    const QString text = QStringLiteral("가나다라마바사");
    const QByteArray readable = TextEncoding::encode(text, TextEncoding::Utf16).value();
    // The name leads out of a folder and the next one is empty; a copy must be made in both cases.
    QCOMPARE(copied(text.toUtf8(), "../a.txt"), readable);
    QCOMPARE(copied(TextEncoding::encode(text, TextEncoding::EucKr).value(), ""), readable);
    // Bytes that cannot be read as text are copied unchanged.
    QCOMPARE(copied("\xFF\xFF\x01", "b.txt"), QByteArray("\xFF\xFF\x01"));
    QVERIFY(TXTEncodingLib::getTXTFileURLWithFilePath("/no/such/file").isEmpty());
}

static const TestCase s_case = testCase<tst_TextEncoding>();

#include "tst_TextEncoding.moc"
