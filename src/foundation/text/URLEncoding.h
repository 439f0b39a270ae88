#pragma once

#include "foundation/text/TextEncoding.h"

// Percent escapes in a chosen encoding.
class URLEncoding
{
public:
    // Only ASCII letters, digits and "." stay. Null when the encoding cannot hold the text.
    static QString urlEncodeUsingEncoding(const QString &text, TextEncoding::Kind encoding);
    static QString urlDecodeUsingEncoding(const QString &text, TextEncoding::Kind encoding); // null: no valid text
    static QString euckrEncoding(const QString &text); // as a form sends it; "" when EUC-KR cannot hold the text

    // Escapes one value of an address's query, so that no "&" or "=" in it ends the value: "a&b=1" gives "a%26b%3D1".
    static QString queryValue(const QString &text);
    // Escapes the UTF-8 bytes of every character but ASCII letters, digits and those of `kept`.
    static QString escaped(const QString &text, const char *kept);
    // Escapes each "%" that begins no escape. Beside a loose "%", QUrl would escape all escapes again.
    static QString escapedLoosePercents(const QString &text);
    // Escapes what cannot stand in an address. Escapes that are there stay.
    static QString escapedAddress(const QString &address);
};
