/*
 * Converts between bytes and Base64 by means of Qt, keeping empty results apart from null ones.
 */
#include "foundation/io/Base64.h"

#include <algorithm>

QByteArray Base64::base64Data(const QByteArray &bytes)
{
    return bytes.toBase64();
}

QString Base64::base64String(const QByteArray &bytes)
{
    return QString::fromLatin1(bytes.toBase64());
}

QByteArray Base64::dataWithBase64Data(const QByteArray &data)
{
    return data.size() % 4 == 0 ? QByteArray::fromBase64(data) : QByteArray("");
}

QByteArray Base64::dataWithBase64String(const QString &text)
{
    // Checked first, since toLatin1() can't keep every character.
    if (std::any_of(text.begin(), text.end(), [](QChar c) { return c.unicode() >= 0x80; }))
        return {};
    const QByteArray bytes = dataWithBase64Data(text.toLatin1());
    // Null is left to mean a text that isn't ASCII.
    return bytes.isNull() ? QByteArray("") : bytes;
}
