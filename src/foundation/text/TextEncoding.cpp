#include "foundation/text/TextEncoding.h"

#include <QStringDecoder>
#include <QStringEncoder>

#include <algorithm>

namespace {

using Flag = QStringConverter::Flag;

bool isAscii(const QByteArray &bytes)
{
    return std::all_of(bytes.begin(), bytes.end(), [](char c) { return uchar(c) < 0x80; });
}

// The code page that reads all Korean bytes also holds syllables that strict EUC-KR lacks: those have a byte below 0xA1.
bool isStrictKorean(const QByteArray &bytes)
{
    for (qsizetype i = 0; i < bytes.size(); ++i) {
        if (uchar(bytes[i]) < 0x80)
            continue;
        if (i + 1 == bytes.size() || uchar(bytes[i]) < 0xA1 || uchar(bytes[i + 1]) < 0xA1)
            return false;
        ++i;
    }
    return true;
}

const char *nameOf(TextEncoding::Kind kind)
{
    switch (kind) {
    case TextEncoding::Utf8:
        return "UTF-8";
    case TextEncoding::Utf16:
        return "UTF-16";
    case TextEncoding::Utf16BigEndian:
        return "UTF-16BE";
    case TextEncoding::Utf16LittleEndian:
        return "UTF-16LE";
    case TextEncoding::Utf32BigEndian:
        return "UTF-32BE";
    case TextEncoding::Iso2022Kr:
        return "ISO-2022-KR";
    case TextEncoding::MacJapanese:
        return "Shift_JIS";
    case TextEncoding::EucKr:
    case TextEncoding::Korean949:
    case TextEncoding::MacKorean:
        break;
    }
    return "windows-949";
}

bool isKorean(TextEncoding::Kind kind)
{
    return kind == TextEncoding::EucKr || kind == TextEncoding::Korean949 || kind == TextEncoding::MacKorean;
}

} // namespace

std::optional<QByteArray> TextEncoding::encode(const QString &text, Kind kind)
{
    if (text.isEmpty() && kind == Iso2022Kr) // the encoder crashes on an empty text
        return QByteArray("");
    QStringEncoder encoder(nameOf(kind), kind == Utf16 ? Flag::Stateless | Flag::WriteBom : Flag::Stateless);
    QByteArray bytes = encoder.encode(text);
    if (encoder.hasError())
        return std::nullopt;
    if ((kind == EucKr || kind == MacKorean) && !isStrictKorean(bytes))
        return std::nullopt;
    return bytes;
}

QString TextEncoding::decode(const QByteArray &bytes, Kind kind)
{
    if (bytes.isEmpty())
        return QStringLiteral("");
    if ((isKorean(kind) || kind == Utf8) && isAscii(bytes))
        return QString::fromLatin1(bytes);

    // The decoder drops or overlooks half a character at the end, and reads 0xFF as a private character.
    const int unit = kind == Utf32BigEndian                                                 ? 4
                     : kind == Utf16 || kind == Utf16BigEndian || kind == Utf16LittleEndian ? 2
                                                                                            : 1;
    if (bytes.size() % unit != 0 || (isKorean(kind) && bytes.contains('\xFF')))
        return {};
    QStringDecoder decoder(nameOf(kind), Flag::Stateless);
    QString text = decoder.decode(bytes);
    if (decoder.hasError())
        return {};
    return text.isNull() ? QStringLiteral("") : text;
}
