/*
 * Tests three ways of handling RTF: reading it into paragraphs of styled runs, converting it with
 * changed sizes and faces, and rewriting the RTF text itself. The helper document puts a body
 * behind a fixed head, so \f0, \f1 and \cf1 in the tests refer to the fonts and the colour there,
 * and runsOf turns a result into a short string to compare. Reading and converting differ on
 * purpose: \fs24 is 12 points when read, but 16 when converted.
 */
#include "support/TestCase.h"
#include "widgets/ebook/rich/RtfReader.h"
#include "widgets/ebook/rich/RtfToAttributedString.h"
#include "widgets/ebook/text/RtfRewriting.h"

#include <QTest>
#include <QTextBlock>
#include <QTextDocument>

class tst_RtfReader : public QObject
{
    Q_OBJECT

private slots:
    void letters_data();
    void letters();
    void looks();
    void listsStandInLine_data();
    void listsStandInLine();
    void conversion_data();
    void conversion();
    void conversionEnds();
    void rewriting();
};

namespace {

// The first font has a bold face and no italic one, the second is not there.
QByteArray document(const QByteArray &body, const QByteArray &second = R"(\fcharset129 \'b1\'bc\'b8\'b2)")
{
    return R"({\rtf1\ansi{\fonttbl{\f0\fcharset0 Noto Sans CJK KR;}{\f1)" + second +
           R"(;}}{\colortbl;\red255\green0\blue0;})" + body + '}';
}

// Each run as its text, its size and letters for its look.
QString runsOf(const RichText &text)
{
    // For example, "b:15bir" is the text b at size 15 in bold, italic and red. A ^ marks raised
    // and a _ lowered letters; the border between two paragraphs leaves no trace.
    QStringList runs;
    for (const RichText::Paragraph &paragraph : text.paragraphs) {
        for (const auto &[letters, style] : paragraph.runs) {
            runs << letters + ':' + QString::number(style.size) + (style.bold ? "b" : "") + (style.italic ? "i" : "") +
                        (style.underline ? "u" : "") + QStringList{"", "^", "_"}[style.place] +
                        (style.colour == Qt::red ? "r" : "");
        }
    }
    return runs.join(' ');
}

} // namespace

void tst_RtfReader::letters_data()
{
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("text");
    // Line ends in the file itself mean nothing, while \par and \line both become a line break.
    QTest::newRow("breaks and signs") << "a\r\nb\\par c\\line\\tab\\{\\\\\\}"
                                      << "ab\nc\n\t{\\}";
    QTest::newRow("cells of a table") << R"({\trowd a\cell b\cell\row}\pard c)"
                                      << "a\nb\nc";
    // The same kind of escape is one letter per byte in the first font, but in the second, with
    // charset 129, two bytes make one Korean letter.
    QTest::newRow("escapes follow the font") << R"(\'e9\'93{\f1\'b2\'dc\'b9\'fa})"
                                             << "é“꿀벌";
    QTest::newRow("plain bytes may be UTF-8") << "꿀 é"
                                              << "꿀 é";
    QTest::newRow("a fallback is left out") << R"(\u-20544?a{\uc2\u233\'b2\'dcb}\uc0\u233 c)"
                                            << "꿀aébéc";
    // The two braces after \bin2 are raw data. Taken as the ends of groups, they would let "ff"
    // into the text.
    QTest::newRow("hidden groups") << R"(a{\*\x{b}\par}{\pict\bin2 }}ff}{\info c}\unknown5 d)"
                                   << "ad";
    // Thousands of open groups must neither fail nor lose count; the b stands behind the last of
    // them.
    QTest::newRow("deep groups") << QString(9000, u'{') + 'a' + QString(9000, u'}') + 'b' << "ab";
    // The length is beyond the data and beyond 32 bits. The rest counts as data, and the text
    // before it is kept.
    QTest::newRow("cut off") << R"(a{\bin99999999999 b)"
                             << "a";
}

void tst_RtfReader::letters()
{
    QFETCH(QString, body);
    QFETCH(QString, text);
    QCOMPARE(RtfReader::read(document(body.toUtf8()))->string(), text);
}

void tst_RtfReader::looks()
{
    const RichText text = *RtfReader::read(
        document(R"({\qc\li200\f1\fs30\b a{\i\cf1 b}\b0\ul c}\par\qr\pard d{\super 2}{\sub 3\nosupersub e})"));
    // \fs counts half points, so 30 gives 15. Behind the group the size is back at 12, RTF's
    // default.
    QCOMPARE(runsOf(text), "a:15b b:15bir c:15u d:12 2:12^ 3:12_ e:12");
    QCOMPARE(text.paragraphs[0].runs[0].style.family, "굴림");
    QCOMPARE(text.paragraphs[0].layout.alignment, Qt::AlignHCenter);
    // Indents are in twips, 20 to the point: 200 / 20 = 10.
    QCOMPARE(text.paragraphs[0].layout.headIndent, 10);
    QCOMPARE(text.paragraphs[1].layout.alignment, Qt::AlignLeft);
    // Words for the paragraph count even when they stand behind its text, as long as they come
    // before its \par.
    const RichText wordsBehindText = *RtfReader::read(document(R"(\ql{{a}\li0\qc\par}{{b}\qr\par})"));
    QCOMPARE(wordsBehindText.paragraphs[0].layout.alignment, Qt::AlignHCenter);
    QCOMPARE(wordsBehindText.paragraphs[1].layout.alignment, Qt::AlignRight);
}

void tst_RtfReader::listsStandInLine_data()
{
    QTest::addColumn<QString>("indents");
    // In both rows the first line hangs out to the left, and the tab has to carry the text back to
    // \li. In this row the sign stands at 720 - 720 = 0, in the next at 1080 - 360 = 720 twips.
    QTest::newRow("sign at the edge") << "\\fi-720\\li720";
    QTest::newRow("sign further in") << "\\fi-360\\li1080";
}

void tst_RtfReader::listsStandInLine()
{
    QFETCH(QString, indents);
    const RichText item = *RtfReader::read(document(indents.toUtf8() + "\\bullet\\tab first\\line second"));
    const auto laidOut = item.toDocument(300);
    QVERIFY(laidOut->size().height() > 0); // this lays it out
    const QTextLayout &lines = *laidOut->firstBlock().layout();
    const auto startOf = [&](int line, const char *word) {
        // The item is one paragraph, so a position in its string is also the position in the text
        // block.
        return lines.lineAt(line).cursorToX(int(item.string().indexOf(word)));
    };
    QCOMPARE(startOf(0, "first"), startOf(1, "second"));
}

void tst_RtfReader::conversion_data()
{
    QTest::addColumn<QString>("font");
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("runs");
    QTest::addColumn<int>("firstSize");
    const QString unknown = "\\fcharset0 Nobody";
    // 24 half points grow by a third to 32, which is 16 points. The last column is in half points,
    // the size in the runs in points.
    QTest::newRow("sizes grow by a third") << unknown << R"(\fs24\cf0 a)"
                                           << "a:16" << 32;
    // The 32 of the row above become 26 when the font table names Calibri, and 24 when it names
    // Kristen ITC as well. The "Hi" right behind the size does not survive.
    QTest::newRow("a word beside the size is lost") << "\\fcharset0 Calibri"
                                                    << R"(\fs24 Hi\cf0 a)"
                                                    << "a:13" << 26;
    QTest::newRow("both corrections") << "\\fcharset0 Calibri Kristen ITC"
                                      << R"(\fs24\cf0 a)"
                                      << "a:12" << 24;
    // \fswiss begins like \fs but has no number. No size is found, so getFontSize answers 18 while
    // the run has 12 points.
    QTest::newRow("a family word is no size") << "\\fswiss" + unknown << "a"
                                              << "a:12" << 18;
    // The first font loses its italic, the missing second one its bold. The next row keeps an
    // italic for a missing font, as text and no further control word follows the switch.
    QTest::newRow("only faces that exist") << unknown << R"({\f0\b\i\cf0 a}{\f1\b\cf0 b})"
                                           << "a:12b b:12" << 18;
    QTest::newRow("a switch with text stays") << unknown << R"(\f1\i a)"
                                              << "a:12i" << 18;
}

void tst_RtfReader::conversion()
{
    QFETCH(QString, font);
    QFETCH(QString, body);
    const QByteArray rtf = document(body.toUtf8(), font.toUtf8());
    QTEST(runsOf(*RtfToAttributedString::changeRtfToAttributedString(rtf, 300)), "runs");
    QTEST(RtfToAttributedString::getFontSize(rtf), "firstSize");
}

void tst_RtfReader::conversionEnds()
{
    const auto convert = &RtfToAttributedString::changeRtfToAttributedString;
    QCOMPARE(convert(document(R"(a\par\par)"), 300)->string(), "a\n");
    // A byte that is not valid UTF-8, or a text without an RTF head, gives no result at all.
    QVERIFY(!convert(document("\xFF"), 300));
    QVERIFY(!convert("plain", 300));
}

void tst_RtfReader::rewriting()
{
    using namespace RtfRewriting;
    // The name is replaced throughout the text, so the Abc behind the font table changes too. An
    // empty name is passed over.
    QCOMPARE(checkFontHasBold(R"({\f0 Noto Sans CJK KR;}{\f1 ;}{\f3 Abc;}{\f6 Xyz;} Abc)"),
             R"({\f0 Noto Sans CJK KR;}{\f1 ;}{\f3 Helvetica;}{\f6 Xyz;} Helvetica)");
    // With -1 each size grows by a third, 24 to 32, and is held at 999: 1000 would become 1333.
    // \fswiss is left alone.
    QCOMPARE(remakeRTFData(R"(\fswiss\fs24\fs1000\b)", "fs", -1), R"(\fswiss\fs32\fs999\b)");
    // The height comes from the Paragraph, not from the element before it. It is cut to 24, and 24
    // * 20 twips = 480 replaces the 276, while \sl0 stays.
    const float height = getLineHeightFromXAMLData(R"(<S LineHeight="9"><Paragraph LineHeight="24.5">)");
    QCOMPARE(remakeRTFData(R"(\sl0\sl276\b)", "sl", int(height)), R"(\sl0\sl480\b)");
}

static const TestCase s_case = testCase<tst_RtfReader>();
#include "tst_RtfReader.moc"
