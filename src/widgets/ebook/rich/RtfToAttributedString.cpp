/*
 * Rewrites the RTF source before RtfReader parses it. The source is cut into tokens; a first pass
 * over the font table notes which faces each font has and whether one of two special fonts occurs.
 * A second pass converts the sizes and leaves out bold and italic switches for which the font has
 * no face. The tokens are views into the decoded source, so that string has to outlive them.
 */
#include "widgets/ebook/rich/RtfToAttributedString.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/TextEncoding.h"
#include "platform/drawing/Drawing.h"
#include "widgets/ebook/rich/RtfReader.h"

namespace {

using Tokens = QList<QStringView>;

// Each face has a bit of its own, so one mask can hold all the faces of a family.
enum Face { Regular = 0x1, Bold = 0x10, Italic = 0x100, BoldItalic = 0x1000 };

// Two fonts that the builder shows smaller than their size says.
struct Corrections
{
    void note(const QString &token)
    {
        hasCalibri |= token.contains(u"Calibri");
        hasKristen |= token.contains(u"Kristen ITC");
    }

    bool hasCalibri = false, hasKristen = false;
};

// Cuts before each of the four signs and keeps the sign: "{\b x;" gives "", "{", "\b x" and ";".
// Joined together, the tokens are the source again.
Tokens tokensOf(QStringView text)
{
    Tokens tokens;
    qsizetype start = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (text[i] == u'\\' || text[i] == u'{' || text[i] == u'}' || text[i] == u';') {
            tokens << text.sliced(start, i - start);
            start = i;
        }
    }
    return tokens << text.sliced(start);
}

bool isDigit(QChar unit)
{
    return unit >= u'0' && unit <= u'9';
}

// The digit tells a size from other words that begin with \fs.
bool isSize(QStringView token)
{
    return token.startsWith(u"\\fs") && token.size() > 3 && isDigit(token[3]);
}

int sizeOf(QStringView token, const Corrections &corrections)
{
    // The limit keeps the result within an int. A stored 24 becomes 32, which RtfReader halves to
    // 16 points; with Calibri in the table it is 20 / 1.5 * 2, cut to 26, and with Kristen ITC
    // another 2 less.
    const double stored = std::min(StringLib::digits(token).toDouble(), 1e6);
    return int((corrections.hasCalibri ? stored - 4 : stored) / 1.5 * 2) - (corrections.hasKristen ? 2 : 0);
}

// The token, with the name of a Korean font, which follows the token as escaped bytes.
QString withKoreanName(const Tokens &tokens, qsizetype index)
{
    constexpr int longestName = 200;
    if (!tokens[index].contains(u"fcharset129"))
        return tokens[index].toString();
    QString name;
    // Each escaped byte is a token, and the name ends at the semicolon. The limit bounds the work
    // when that is missing.
    for (qsizetype i = index + 1; i < tokens.size() && tokens[i] != u";" && i < index + longestName; ++i)
        name += tokens[i].left(longestName);
    // Turns "\'b1\'bc" into "%B1%BC", so that percent decoding yields the two bytes of one letter.
    const QByteArray escaped = name.remove(u'\\').replace(u'\'', u'%').toUpper().toUtf8();
    return tokens[index].toString() +
           TextEncoding::decode(QByteArray::fromPercentEncoding(escaped), TextEncoding::EucKr);
}

int faceMask(const QString &family)
{
    int mask = 0;
    for (QString face : plat::facesOf(family)) {
        face.remove(u' ').replace("Oblique", "Italic");
        // Other weights do not count. They have to go first, since "SemiBold" would pass for
        // "Bold" below.
        if (face.contains("Light") || face.contains("SemiBold") || face.contains("Medium") || face.contains("Heavy"))
            continue;
        // "BoldItalic" contains both other names, so it is tested before them.
        mask |= face.contains("BoldItalic") ? BoldItalic
                : face.contains("Bold")     ? Bold
                : face.contains("Italic")   ? Italic
                                            : Regular;
    }
    return mask;
}

struct FontTable
{
    QHash<QString, int> faces; // by the word that chooses the font
    Corrections corrections;
    qsizetype end = 0; // the token of the colour table; 0 without one
};

FontTable readFontTable(const Tokens &tokens)
{
    FontTable table;
    for (qsizetype i = 0; i < tokens.size() && table.end == 0; ++i) {
        const QString token = withKoreanName(tokens, i);
        // In "{\f0\fcharset0 Arial;}" the token before this one, "\f0", becomes the key, and the
        // name starts behind the space.
        if (token.contains(u"\\fcharset") && i > 0) {
            const qsizetype space = token.indexOf(u' ');
            if (space < 0)
                continue;
            table.faces.insert(tokens[i - 1].toString(), faceMask(token.sliced(space + 1)));
        }
        table.corrections.note(token);
        if (tokens[i] == u"\\colortbl")
            table.end = i;
    }
    return table;
}

// An italic switch is judged by itself, also where it follows a bold one.
bool lacksFace(QStringView token, QStringView next, int faces)
{
    // Bold is also kept where italic follows at once and the font has a bold italic face.
    if (token == u"\\b")
        return !(faces & Bold) && !(next == u"\\i" && faces & BoldItalic);
    return token == u"\\i" && !(faces & Italic);
}

QString restyled(const Tokens &tokens)
{
    const FontTable table = readFontTable(tokens);
    std::optional<int> faces; // of the present font
    QString text;
    for (qsizetype i = 0; i < tokens.size(); ++i) {
        const QStringView token = tokens[i];
        // The font table is copied as it is; conversion begins at the colour table, or at the
        // first token if there is none.
        if (i < table.end) {
            text += token;
        } else if (isSize(token)) {
            text += "\\fs" + QString::number(sizeOf(token, table.corrections));
        } else if (token.startsWith(u"\\f")) {
            auto font = table.faces.constFind("\\f" + StringLib::digits(token));
            // Before any font is known, an unlisted number falls back to \f0. Later it leaves the
            // faces of the previous font in force.
            if (font == table.faces.cend() && !faces)
                font = table.faces.constFind("\\f0");
            if (font != table.faces.cend())
                faces = *font;
            text += token;
        } else if (!faces || i + 1 == tokens.size() || !lacksFace(token.trimmed(), tokens[i + 1].trimmed(), *faces)) {
            text += token;
        }
    }
    return text;
}

} // namespace

std::optional<RichText> RtfToAttributedString::changeRtfToAttributedString(const QByteArray &rtf, double textViewWidth)
{
    const QString source = TextEncoding::decode(rtf, TextEncoding::Utf8);
    std::optional<RichText> text = RtfReader::read(restyled(tokensOf(source)).toUtf8());
    if (!text)
        return {};
    for (RichText::Paragraph &paragraph : text->paragraphs)
        paragraph.layout.tailIndent = textViewWidth;
    text->dropLastLineBreak();
    return text;
}

int RtfToAttributedString::getFontSize(const QByteArray &rtf)
{
    constexpr int usualSize = 18;
    const QString source = TextEncoding::decode(rtf, TextEncoding::Utf8);
    const Tokens tokens = tokensOf(source);
    Corrections corrections;
    // Corrections depend on the whole font table, so they are gathered before the first size is
    // converted.
    for (qsizetype i = 0; i < tokens.size() && tokens[i] != u"\\colortbl"; ++i)
        corrections.note(withKoreanName(tokens, i));
    const auto first = std::ranges::find_if(tokens, isSize);
    const int size = first == tokens.end() ? 0 : sizeOf(*first, corrections);
    // Covers a text without a size and one that the corrections push down: 2 with Calibri gives
    // -2.
    if (size <= 0)
        return usualSize;
    VxLog::debug(QStringLiteral("fontSize : %1").arg(size));
    return size;
}
