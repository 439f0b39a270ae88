#pragma once

#include "foundation/TextEncoding.h"

// Percent escapes in a chosen encoding.
class URLEncoding
{
public:
    // Only ASCII letters, digits and "." stay. Null when the encoding cannot hold the text.
    static QString urlEncodeUsingEncoding(const QString &text, TextEncoding::Kind encoding);
    static QString urlDecodeUsingEncoding(const QString &text, TextEncoding::Kind encoding); // null: no valid text
    static QString euckrEncoding(const QString &text); // as a form sends it; "" when EUC-KR cannot hold the text
};
