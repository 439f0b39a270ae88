#pragma once

#include "widgets/ebook/rich/RichText.h"

#include <optional>

// Reads the RTF of the desktop builder so that it looks as it did there: sizes become points of the screen, and a font
// is bold or italic only where it has such a face.
class RtfToAttributedString
{
public:
    // Nothing for bytes that are no RTF in UTF-8. A line break at the end is left out.
    static std::optional<RichText> changeRtfToAttributedString(const QByteArray &rtf, double textViewWidth);
    static int getFontSize(const QByteArray &rtf); // the first size in the text, converted; always above 0
};
