/*
 * Sends RTF through the rewriting helpers and then through two separate readers, RtfReader and
 * RtfToAttributedString. Whatever text either yields is laid out and drawn as a document, and also
 * broken into lines of words.
 */
#include "platform/drawing/Drawing.h"
#include "samples/writer/Rtf.h"
#include "support/Fuzzer.h"
#include "widgets/ebook/rich/RtfReader.h"
#include "widgets/ebook/rich/RtfToAttributedString.h"
#include "widgets/ebook/rich/StyledLetters.h"
#include "widgets/ebook/text/RtfRewriting.h"
#include "widgets/ebook/text/WordLines.h"

#include <QTextDocument>

QByteArrayList Fuzzer::seeds()
{
    return {
        sample::rtf({{"Mina ", 24, 0xC47408, true}, {"flies out.\n꿀벌이 날아가요.", 19, 0, false, true, true}}),
        R"({\rtf1\ansicpg949\deff0{\fonttbl{\f0\fcharset129 \'b1\'bc\'b8\'b2;}{\f1\fcharset0 Calibri;}})"
        R"({\colortbl;\red1\green2\blue3;}\pard\qc\li200\fi-100\sl360\slmult1\sb20\sa20\f0\fs24\b\i\highlight1 )"
        R"(\'b2\'dc\tab\f1\'e9\line{\*\x y}{\pict\bin2 }}}\uc2\u-10179??\u-9187??\par})",
        R"({\rtf1\fs99999999999\li99999999\sl-99999999\u99999999999?a\bin99999999999 })",
        "{\\rtf1" + QByteArray(5000, '{') + "deep",
    };
}

void Fuzzer::take(const QByteArray &input)
{
    RtfToAttributedString::getFontSize(RtfRewriting::remakeRTFData(input, "fs", -1));
    RtfRewriting::getLineHeightFromXAMLData(input);
    for (const auto &text : {RtfReader::read(RtfRewriting::checkFontHasBold(input)),
                             RtfToAttributedString::changeRtfToAttributedString(input, 200)}) {
        // A reader may give no text for damaged input, which is an accepted result.
        if (!text)
            continue;
        const auto document = text->toDocument(200);
        document->setTextWidth(200);
        plat::drawn(
            {200, 100},
            [&](QPainter &painter) {
                document->drawContents(&painter, {0, 0, 200, 100});
            },
            1);
        const StyledLetters styled(*text);
        // The width comes from the input's length and stays between 0 and 199, so 450 bytes give
        // 50 and narrow lines are tried too.
        breakIntoWordLines(styled.letters, text->string().split(u' '), double(input.size() % 200), 18);
    }
}
