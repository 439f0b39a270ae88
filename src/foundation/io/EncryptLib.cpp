#include "foundation/io/EncryptLib.h"

#include "foundation/io/Base64.h"

#include <openssl/evp.h>

namespace {

const char16_t s_heldBlank = 0x10;
const char16_t s_heldSemicolon = 0x11;

// Only the low five bits of a letter change, and at least one of them does.
char16_t maskOf(const QString &key, qsizetype position)
{
    // The key repeats over the text. A key letter "b" (0x62) gives the mask 3, which turns "a"
    // into "b" and back.
    return char16_t((key[position % key.size()].unicode() & 0x1E) | 1);
}

QByteArray digestOf(const QString &text, const EVP_MD *kind)
{
    const QByteArray bytes = text.toUtf8();
    QByteArray digest(EVP_MD_size(kind), Qt::Uninitialized);
    auto *out = reinterpret_cast<uchar *>(digest.data());
    return EVP_Digest(bytes.constData(), size_t(bytes.size()), out, nullptr, kind, nullptr) ? digest : QByteArray();
}

} // namespace

QString EncryptLib::encrypt(const QString &text, const QString &key)
{
    // An empty key would make maskOf() divide by zero.
    if (text.isEmpty() || key.isEmpty())
        return text;
    QString result = text;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const char16_t unit = text[i].unicode() ^ maskOf(key, i);
        // "#" (0x23) with the mask 3 would become a blank, so 0x10 is written instead.
        result[i] = unit == u' ' ? s_heldBlank : unit == u';' ? s_heldSemicolon : unit;
    }
    return result;
}

QString EncryptLib::decrypt(const QString &text, const QString &key)
{
    if (text.isEmpty() || key.isEmpty())
        return text;
    QString result = QStringLiteral("");
    for (qsizetype i = 0; i < text.size() && !text[i].isNull(); ++i) {
        const char16_t unit = text[i].unicode();
        result += QChar((unit == s_heldBlank ? u' ' : unit == s_heldSemicolon ? u';' : unit) ^ maskOf(key, i));
    }
    return result;
}

QString EncryptLib::xorEncrypt(const QString &text, int key)
{
    QString result = text;
    // Only the low 16 bits of the key count, and a second call with the same key restores the
    // text.
    for (QChar &unit : result)
        unit = QChar(char16_t(unit.unicode() ^ unsigned(key)));
    return result;
}

QString EncryptLib::sha1Encrypt(const QString &text)
{
    return QString::fromLatin1(digestOf(text, EVP_sha1()).toHex());
}

QString EncryptLib::sha256Encrypt(const QString &text, bool doEncoding)
{
    const QByteArray digest = digestOf(text, EVP_sha256());
    return doEncoding ? Base64::base64String(digest) : QString::fromLatin1(digest.toHex());
}

QString EncryptLib::hexEncode(const QByteArray &bytes)
{
    return QString::fromLatin1(bytes.toHex().toUpper());
}

QByteArray EncryptLib::decodeHexString(const QString &text)
{
    // Any letter gives a value: old files may hold some that are no hexadecimal digits.
    const auto valueOf = [](QChar c) { return (c.unicode() + (c < u'A' ? 64 : 9)) & 15; };
    QByteArray bytes;
    // "1F" gives the byte 0x1F; a single digit left at the end is dropped.
    for (qsizetype i = 0; i + 1 < text.size(); i += 2)
        bytes += char(valueOf(text[i]) << 4 | valueOf(text[i + 1]));
    return bytes;
}
