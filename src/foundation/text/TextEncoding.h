#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

// Text from and to bytes in the encodings that forms, servers and old files use.
class TextEncoding
{
public:
    enum Kind {
        Utf8,
        Utf16,
        Utf16BigEndian,
        Utf16LittleEndian,
        Utf32BigEndian,
        EucKr,
        Korean949,
        Iso2022Kr,
        MacKorean,
        MacJapanese
    };

    // Nothing when the text has characters that the encoding cannot hold. Utf16 writes a byte-order mark.
    static std::optional<QByteArray> encode(const QString &text, Kind kind);
    // The null text when the bytes are no text in that encoding; "" for no bytes.
    static QString decode(const QByteArray &bytes, Kind kind);
};
