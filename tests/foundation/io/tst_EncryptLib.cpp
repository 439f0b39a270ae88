/*
 * Checks the text scrambler, the digests, hexadecimal, AES and Base64, partly against known
 * results and partly by going there and back. Several checks tell an empty result from a null one:
 * null means that decoding failed, while empty is a valid answer.
 */
#include "foundation/io/AES128.h"
#include "foundation/io/Base64.h"
#include "foundation/io/EncryptLib.h"
#include "support/TestCase.h"

#include <QTest>

class tst_EncryptLib : public QObject
{
    Q_OBJECT

private slots:
    void scrambler();
    void digests();
    void hexadecimal();
    void aes();
    void base64();
};

void tst_EncryptLib::scrambler()
{
    // This key flips the lowest bit: 0x61 becomes 0x60 and 0x62 becomes 0x63. "!" is 0x21 and
    // would become 0x20, the blank, so 0x10 is written instead.
    QCOMPARE(EncryptLib::encrypt("ab!", "a"), QStringLiteral("`c\x10")); // a blank is not written
    QString all;
    for (char16_t c = 32; c < 0x300; ++c)
        all += QChar(c);
    all += QStringLiteral("한글");
    for (const QString &key : {QStringLiteral("a"), QStringLiteral("Key123"), QStringLiteral("열쇠")}) {
        const QString scrambled = EncryptLib::encrypt(all, key);
        QVERIFY(!scrambled.contains(' ') && !scrambled.contains(';'));
        QCOMPARE(EncryptLib::decrypt(scrambled, key), all);
    }
    QCOMPARE(EncryptLib::encrypt("a b", ""), "a b");
    // Only the low 16 bits of the key count: 0x12345 and 0x2345 agree in them and cancel each
    // other.
    QCOMPARE(EncryptLib::xorEncrypt(EncryptLib::xorEncrypt("abc", 0x12345), 0x2345), "abc");
}

void tst_EncryptLib::digests()
{
    QCOMPARE(EncryptLib::sha1Encrypt("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    QCOMPARE(EncryptLib::sha256Encrypt("abc", false),
             "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // The flag changes only the writing: the same 32 bytes as Base64.
    QCOMPARE(EncryptLib::sha256Encrypt("abc", true), "ungWv48Bz+pBQUDeXa4iI7ADYaOWF3qctBD/YfIAFa0=");
}

void tst_EncryptLib::hexadecimal()
{
    // A last digit without a partner is dropped.
    QCOMPARE(EncryptLib::decodeHexString("0aFf1"), QByteArray("\x0A\xFF"));
    QCOMPARE(EncryptLib::decodeHexString("1"), QByteArray());
    QCOMPARE(EncryptLib::hexEncode("\x0A\xFF"), "0AFF");
}

void tst_EncryptLib::aes()
{
    // The published example of the standard.
    const QString key = QString::fromLatin1(QByteArray::fromHex("000102030405060708090a0b0c0d0e0f"));
    const QByteArray block = QByteArray::fromHex("00112233445566778899aabbccddeeff");
    // Padding adds a second block after the full one, so only the first 16 bytes can be compared.
    QCOMPARE(AES128::AES128EncryptWithKey(key, block).left(16),
             QByteArray::fromHex("69c4e0d86a7b0430d8cdb78070b4c55a"));

    for (const QString &text : {QStringLiteral(""), QStringLiteral("한글 text"), QString(16, 'x')}) {
        const QString cipher = AES128::AES128EncryptString(text, "short");
        // Padding always adds something: 0 and 11 bytes fill one block, 24 characters in Base64,
        // but 16 bytes need two blocks, 44 characters.
        QCOMPARE(cipher.size(), text.size() == 16 ? 44 : 24);
        QCOMPARE(AES128::AES128DecryptString(cipher, "short"), text);
        // The empty text must come back as empty, not as the null that means failure.
        QVERIFY(!AES128::AES128DecryptString(cipher, "short").isNull());
        QVERIFY(AES128::AES128DecryptString(cipher, "other").isNull());
    }
    QVERIFY(AES128::AES128DecryptWithKey("short", "no whole block").isNull());
}

void tst_EncryptLib::base64()
{
    QCOMPARE(Base64::base64String("ab"), "YWI=");
    QCOMPARE(Base64::dataWithBase64String("YWJj"), QByteArray("abc"));
    // One incomplete group spoils the whole text: not even "abc" is returned.
    QCOMPARE(Base64::dataWithBase64String("YWJjZ"), QByteArray(""));
    QVERIFY(!Base64::dataWithBase64String("").isNull());
    QVERIFY(Base64::dataWithBase64String(QStringLiteral("한글한글")).isNull());
}

static const TestCase s_case = testCase<tst_EncryptLib>();

#include "tst_EncryptLib.moc"
