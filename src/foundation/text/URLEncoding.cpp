#include "foundation/text/URLEncoding.h"

#include <QRegularExpression>

#include <cstring>

namespace {

bool isLetterOrDigit(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

QString escapedBytes(const QByteArray &bytes, const char *kept)
{
    static const char s_digits[] = "0123456789ABCDEF";
    QByteArray result;
    result.reserve(bytes.size() * 3);
    for (const char c : bytes) {
        if (isLetterOrDigit(c) || (c != '\0' && std::strchr(kept, c))) {
            result += c;
        } else {
            result += '%';
            result += s_digits[uchar(c) >> 4];
            result += s_digits[uchar(c) & 15];
        }
    }
    return QString::fromLatin1(result);
}

int digitValue(QChar c)
{
    if (c >= u'0' && c <= u'9')
        return c.unicode() - u'0';
    const char16_t lower = c.unicode() | 0x20;
    return lower >= u'a' && lower <= u'f' ? lower - u'a' + 10 : -1;
}

} // namespace

QString URLEncoding::urlEncodeUsingEncoding(const QString &text, TextEncoding::Kind encoding)
{
    const std::optional<QByteArray> bytes = TextEncoding::encode(text, encoding);
    return bytes ? escapedBytes(*bytes, ".") : QString();
}

QString URLEncoding::urlDecodeUsingEncoding(const QString &text, TextEncoding::Kind encoding)
{
    QString result = QStringLiteral("");
    for (qsizetype i = 0; i < text.size();) {
        if (text[i] != u'%') {
            result += text[i++];
            continue;
        }
        QByteArray bytes; // of neighbouring escapes, since one character may need several
        for (; i < text.size() && text[i] == u'%'; i += 3) {
            const int high = i + 2 < text.size() ? digitValue(text[i + 1]) : -1;
            const int low = i + 2 < text.size() ? digitValue(text[i + 2]) : -1;
            if (high < 0 || low < 0)
                return {};
            bytes += char(high * 16 + low);
        }
        const QString decoded = TextEncoding::decode(bytes, encoding);
        if (decoded.isNull())
            return {};
        result += decoded;
    }
    return result;
}

QString URLEncoding::euckrEncoding(const QString &text)
{
    const std::optional<QByteArray> bytes = TextEncoding::encode(text, TextEncoding::EucKr);
    return bytes ? escapedBytes(*bytes, "-._ ").replace(u' ', u'+') : QStringLiteral("");
}

QString URLEncoding::queryValue(const QString &text)
{
    return escaped(text, "-._~!$'()*,:@/?");
}

QString URLEncoding::escaped(const QString &text, const char *kept)
{
    return escapedBytes(text.toUtf8(), kept);
}

QString URLEncoding::escapedLoosePercents(const QString &text)
{
    static const QRegularExpression s_loosePercent("%(?![0-9A-Fa-f]{2})");
    return QString(text).replace(s_loosePercent, "%25");
}

QString URLEncoding::escapedAddress(const QString &address)
{
    return escapedLoosePercents(escaped(address, "!$&'()*+,-./:;=?@_~%"));
}
