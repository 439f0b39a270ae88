/*
 * Turns RTF bytes into paragraphs of styled runs in a single pass. readAll() hands each byte to a
 * control word, a group or the pending text; m_state holds the settings in force, and m_outer the
 * ones to return to when a group closes. Text bytes gather in m_bytes and are decoded by
 * flushBytes() with the code page of the present font, so they have to be flushed before a font, a
 * target or a group changes. The target in m_state decides whether decoded text goes to the
 * paragraph, to the font or colour table, or nowhere.
 */
#include "widgets/ebook/rich/RtfReader.h"

#include "foundation/text/TextEncoding.h"

#include <QSet>
#include <QStringDecoder>

namespace {

// Groups nested deeper than this are read, but their settings are not saved and so last beyond
// their end.
constexpr int deepestGroup = 256;
constexpr double largestFont = 500; // both limits are points
constexpr double largestSpace = 2000;

bool isLetter(char byte)
{
    return (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z');
}

bool isDigit(char byte)
{
    return byte >= '0' && byte <= '9';
}

// Takes a number off the front of `rest`; without a digit, also after a lone minus, `rest` stays
// untouched. Huge numbers stop at INT_MAX, which can also be negated without overflow.
std::optional<int> takeNumber(QByteArrayView &rest)
{
    const bool isNegative = rest.startsWith('-');
    qsizetype end = isNegative;
    if (end >= rest.size() || !isDigit(rest[end]))
        return {};
    qint64 number = 0;
    for (; end < rest.size() && isDigit(rest[end]); ++end)
        number = std::min<qint64>(number * 10 + rest[end] - '0', INT_MAX);
    rest = rest.sliced(end);
    return int(isNegative ? -number : number);
}

// A twip is a twentieth of a point, so 240 gives 12. Negative values become 0 unless the caller
// passes a lower `least`.
double points(int twips, double least = 0)
{
    return std::clamp(twips / 20.0, least, largestSpace);
}

// A character set that is not listed gives 0, which flushBytes() takes as "use the code page of
// the document".
int codePageOf(int characterSet)
{
    static const QHash<int, int> pages{{0, 1252},   {128, 932},  {129, 949},  {134, 936},  {136, 950},
                                       {161, 1253}, {162, 1254}, {163, 1258}, {177, 1255}, {178, 1256},
                                       {186, 1257}, {204, 1251}, {222, 874},  {238, 1250}};
    return pages.value(characterSet);
}

// Bytes that stand in the document as they are may also be UTF-8.
QString decoded(const QByteArray &bytes, int codePage, bool isEscaped)
{
    // Plain ASCII reads the same in the code pages used here, so it needs no decoder.
    if (std::ranges::all_of(bytes, [](char byte) { return uchar(byte) < 0x80; }))
        return QString::fromLatin1(bytes);
    // Escaped bytes belong to a code page, even if they happen to form valid UTF-8; only code page
    // 65001 makes them UTF-8.
    if ((!isEscaped || codePage == 65001) && bytes.isValidUtf8())
        return QString::fromUtf8(bytes);
    QString text;
    if (codePage == 949)
        text = TextEncoding::decode(bytes, TextEncoding::Korean949);
    else if (QStringDecoder decoder(("windows-" + QByteArray::number(codePage)).constData()); decoder.isValid())
        text = decoder.decode(bytes);
    // With no decoder for the code page, Latin-1 still gives one letter for each byte, so the text
    // is not lost.
    return text.isNull() ? QString::fromLatin1(bytes) : text;
}

bool opensHiddenGroup(QByteArrayView word)
{
    // The text in these groups is not part of the running text, or it repeats something in another
    // form.
    static const QSet<QByteArrayView> words{"fldinst", "footer",  "footerf",    "footerl",   "footerr", "footnote",
                                            "header",  "headerf", "headerl",    "headerr",   "info",    "listtable",
                                            "object",  "pict",    "nonshppict", "stylesheet"};
    return words.contains(word);
}

// Gives 0 for a word that names no letter, which obey() uses as its test.
char16_t letterNamed(QByteArrayView word)
{
    static const QHash<QByteArrayView, char16_t> letters{{"line", u'\n'},     {"tab", u'\t'},   {"bullet", u'•'},
                                                         {"emdash", u'—'},    {"endash", u'–'}, {"ldblquote", u'“'},
                                                         {"rdblquote", u'”'}, {"lquote", u'‘'}, {"rquote", u'’'}};
    return letters.value(word);
}

} // namespace

std::optional<RichText> RtfReader::read(const QByteArray &rtf)
{
    QByteArrayView bytes = rtf;
    if (bytes.startsWith("\xEF\xBB\xBF"))
        bytes = bytes.sliced(3);
    bytes = bytes.trimmed();
    if (!bytes.startsWith("{\\rtf"))
        return {};
    // Only the opening brace is cut off. The brace that closes the document therefore finds
    // m_outer empty, and endGroup() stops the reading there.
    return RtfReader(bytes.sliced(1)).readAll();
}

RichText RtfReader::readAll()
{
    while (!m_rest.isEmpty()) {
        const char byte = m_rest.front();
        m_rest = m_rest.sliced(1);
        if (byte == '\\')
            readControl();
        else if (byte == '{')
            beginGroup();
        else if (byte == '}')
            endGroup();
        else if (byte != '\r' && byte != '\n' && byte != '\0')
            addByte(byte, false);
    }
    // Bytes may still be pending when the document breaks off. The last paragraph is added even
    // when it is empty, so a text that ends with \par gets an empty one behind it.
    flushBytes();
    endParagraph();
    return std::move(m_text);
}

void RtfReader::readControl()
{
    // A backslash as the very last byte stands for nothing.
    if (m_rest.isEmpty())
        return;
    // A control word is a run of letters; if none follows the backslash, the single byte behind it
    // is a symbol.
    const qsizetype length = std::ranges::find_if_not(m_rest, isLetter) - m_rest.begin();
    const QByteArrayView word = m_rest.first(std::max<qsizetype>(length, 1));
    m_rest = m_rest.sliced(word.size());
    if (length == 0) {
        readSymbol(word.front());
        return;
    }
    const std::optional<int> number = takeNumber(m_rest);
    // One space belongs to the control word as its end. A second one is text.
    if (m_rest.startsWith(' '))
        m_rest = m_rest.sliced(1);
    // The pending bytes were written under the old settings, so they are decoded before the word
    // can change the font or the target.
    flushBytes();
    m_nFallbackLeft = 0;
    // Raw data follows \bin and may contain braces and backslashes. It is skipped in hidden groups
    // too, or these bytes would upset the count of groups. The length is kept within what is left.
    if (word == "bin")
        m_rest = m_rest.sliced(std::clamp<qsizetype>(number.value_or(0), 0, m_rest.size()));
    else if (m_state.target != Target::Nowhere)
        obey(word, number);
}

void RtfReader::readSymbol(char symbol)
{
    if (symbol == '\'') {
        bool isHex = false;
        // Without two hex digits just the backslash and the quote are dropped, and what follows is
        // read as ordinary text.
        const int byte = m_rest.size() < 2 ? 0 : m_rest.first(2).toInt(&isHex, 16);
        if (isHex) {
            m_rest = m_rest.sliced(2);
            addByte(char(byte), true);
        }
        return;
    }
    // In some code pages the second byte of a letter can be one of these signs. It joins the
    // pending bytes, so that both halves are decoded together.
    if (symbol == '\\' || symbol == '{' || symbol == '}') {
        addByte(symbol, m_bEscaped);
        return;
    }
    flushBytes();
    // Hides the rest of this group; the end of the group brings the former target back.
    if (symbol == '*')
        m_state.target = Target::Nowhere;
    else if (symbol == '~')
        addText(QChar(QChar::Nbsp));
    else if (symbol == '_')
        addText(QChar(u'\u2011')); // a hyphen at which no line breaks
    else if ((symbol == '\n' || symbol == '\r') && m_state.target == Target::Text)
        endParagraph();
}

void RtfReader::obey(QByteArrayView word, std::optional<int> number)
{
    const int value = number.value_or(0);
    if (word == "u") {
        if (const auto unit = char16_t(value))
            addText(QChar(unit));
        m_nFallbackLeft = m_state.fallbackLength;
        return;
    }
    // Each of these answers whether it knew the word, so the search ends at the first that did.
    if (obeyStyleWord(word, number) || obeyParagraphWord(word, value) || obeyTableWord(word, value))
        return;
    if (word == "uc")
        m_state.fallbackLength = value;
    else if (const char16_t letter = letterNamed(word))
        addText(QChar(letter));
    else if (opensHiddenGroup(word))
        m_state.target = Target::Nowhere;
}

bool RtfReader::obeyTableWord(QByteArrayView word, int number)
{
    if (word == "ansicpg")
        m_nCodePage = number;
    else if (word == "deff")
        m_nDefaultFont = number;
    else if (word == "fonttbl")
        m_state.target = Target::FontTable;
    else if (word == "fcharset")
        m_fonts[fontNumber()].codePage = codePageOf(number);
    else if (word == "colortbl")
        m_state.target = Target::ColourTable;
    else if (word == "red")
        m_nextColour.setRgb(number & 255, m_nextColour.green(), m_nextColour.blue());
    else if (word == "green")
        m_nextColour.setRgb(m_nextColour.red(), number & 255, m_nextColour.blue());
    else if (word == "blue")
        m_nextColour.setRgb(m_nextColour.red(), m_nextColour.green(), number & 255);
    else
        return false;
    return true;
}

bool RtfReader::obeyStyleWord(QByteArrayView word, std::optional<int> number)
{
    RichText::Style &style = m_state.style;
    // A switch without a number is on: \b turns bold on, \b0 turns it off.
    const bool isOn = number != 0;
    const int value = number.value_or(0);
    if (word == "f") {
        m_state.font = value;
    } else if (word == "fs") {
        // Sizes are in half points, so \fs24 gives 12. Zero or less brings back the usual size.
        style.size = value > 0 ? std::min(value / 2.0, largestFont) : RichText::Style().size;
    } else if (word == "b") {
        style.bold = isOn;
    } else if (word == "i") {
        style.italic = isOn;
    } else if (word == "ul" || word == "ulnone") {
        style.underline = isOn && word == "ul";
    } else if (word == "strike") {
        style.strike = isOn;
    } else if (word == "super" || word == "sub" || word == "nosupersub") {
        style.place = !isOn || word == "nosupersub" ? RichText::OnLine
                      : word == "super"             ? RichText::Raised
                                                    : RichText::Lowered;
    } else if (word == "cf") {
        // An index outside the table, or an entry without a colour of its own, gives black.
        style.colour = m_colours.value(value).isValid() ? m_colours[value] : QColor(Qt::black);
    } else if (word == "highlight") {
        style.highlight = value > 0 ? m_colours.value(value) : QColor();
    } else if (word == "plain") {
        // Resets the letters only; the layout of the paragraph and the target stay.
        style = {};
        m_state.font.reset();
    } else {
        return false;
    }
    return true;
}

bool RtfReader::obeyParagraphWord(QByteArrayView word, int number)
{
    static const QHash<QByteArrayView, Qt::Alignment> alignments{
        {"ql", Qt::AlignLeft}, {"qc", Qt::AlignHCenter}, {"qr", Qt::AlignRight}, {"qj", Qt::AlignJustify}};
    RichText::Layout &layout = m_state.layout;
    if (word == "par" || word == "cell") { // the cells of a table show one below the other
        // Within a table or a hidden group these words must not add paragraphs to the text.
        if (m_state.target == Target::Text)
            endParagraph();
    } else if (word == "pard") {
        layout = {};
        m_state.lineSpacing = 0;
        m_state.isLineMultiple = false;
    } else if (alignments.contains(word)) {
        layout.alignment = alignments[word];
    } else if (word == "li") {
        layout.headIndent = points(number);
    } else if (word == "fi") {
        layout.firstLineIndent = points(number, -largestSpace);
    } else if (word == "sb") {
        layout.spaceBefore = points(number);
    } else if (word == "sa") {
        layout.spaceAfter = points(number);
    } else if (word == "sl") {
        m_state.lineSpacing = number;
    } else if (word == "slmult") {
        m_state.isLineMultiple = number != 0;
    } else {
        return false;
    }
    if (!m_paragraph.runs.isEmpty()) // layout words hold for the whole paragraph, also behind its text
        m_paragraph.layout = this->layout();
    return true;
}

void RtfReader::beginGroup()
{
    flushBytes();
    m_nFallbackLeft = 0;
    // Beyond the limit groups are just counted, so that each closing brace still meets its own
    // opening one.
    if (m_outer.size() < deepestGroup)
        m_outer.append(m_state);
    else
        ++m_nTooDeep;
}

void RtfReader::endGroup()
{
    // This has to happen while the state of the group still holds: the last bytes of a font name
    // or a colour table are often pending here.
    flushBytes();
    m_nFallbackLeft = 0;
    if (m_nTooDeep > 0)
        --m_nTooDeep;
    else if (m_outer.isEmpty())
        m_rest = {};
    else
        m_state = m_outer.takeLast();
}

void RtfReader::addByte(char byte, bool isEscaped)
{
    // The fallback behind a Unicode escape is counted in bytes, and an escaped byte such as \'3f
    // counts as one.
    if (m_nFallbackLeft > 0) {
        --m_nFallbackLeft;
        return;
    }
    if (m_state.target == Target::Nowhere)
        return;
    // decoded() treats all pending bytes alike, so escaped and plain bytes above 0x7F may not mix.
    // ASCII bytes fit in with both and cause no flush.
    if (uchar(byte) >= 0x80 && isEscaped != m_bEscaped) {
        flushBytes();
        m_bEscaped = isEscaped;
    }
    m_bytes += byte;
}

void RtfReader::flushBytes()
{
    if (m_bytes.isEmpty())
        return;
    const int codePage = m_fonts.value(fontNumber()).codePage;
    addText(decoded(m_bytes, codePage ? codePage : m_nCodePage, m_bEscaped));
    m_bytes.resize(0);
}

void RtfReader::addText(const QString &text)
{
    if (m_state.target == Target::FontTable) {
        // A name may arrive in several pieces and is complete at its semicolon. The two limits
        // keep it below 200 characters.
        QString &name = m_fonts[fontNumber()].name;
        if (!name.contains(u';') && name.size() < 100)
            name += text.left(100);
    } else if (m_state.target == Target::ColourTable) {
        // Each semicolon closes one colour. ";\red255\green0\blue0;" gives an invalid colour at
        // index 0, which \cf0 shows as black, and red at index 1.
        for (qsizetype ends = text.count(u';'); ends > 0; --ends)
            m_colours.append(std::exchange(m_nextColour, {}));
    } else if (m_state.target == Target::Text) {
        const RichText::Style now = style();
        // Text in an unchanged style extends the last run, so control words that change nothing do
        // not split it.
        if (m_paragraph.runs.isEmpty() || m_paragraph.runs.last().style != now)
            m_paragraph.runs.append({{}, now});
        m_paragraph.runs.last().text += text;
        m_paragraph.layout = layout(); // the group with these settings may end before the paragraph
    }
}

void RtfReader::endParagraph()
{
    // Without text, addText() has not stored a layout yet, so an empty paragraph takes the one in
    // force at its end.
    if (m_paragraph.runs.isEmpty())
        m_paragraph.layout = layout();
    m_paragraph.endStyle = style();
    m_text.paragraphs.append(std::exchange(m_paragraph, {}));
}

RichText::Style RtfReader::style() const
{
    RichText::Style style = m_state.style;
    const QString name = m_fonts.value(fontNumber()).name;
    // Drops the semicolon and what follows it; a name without one is taken whole. An unknown font
    // number gives an empty family.
    style.family = QStringView(name).left(name.indexOf(u';')).trimmed().toString();
    return style;
}

RichText::Layout RtfReader::layout() const
{
    constexpr double singleSpacing = 240;
    RichText::Layout layout = m_state.layout;
    // \sl360 with \slmult1 means 360 / 240 = 1.5 lines, at most 10. Without \slmult it is a height
    // of 18 points, and a negative number keeps its sign.
    if (m_state.isLineMultiple && m_state.lineSpacing > 0)
        layout.lineMultiple = std::min(m_state.lineSpacing / singleSpacing, 10.0);
    else
        layout.lineHeight = points(m_state.lineSpacing, -largestSpace);
    return layout;
}
