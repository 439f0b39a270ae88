#include "widgets/ebook/rich/RichText.h"

#include "platform/drawing/Drawing.h"

#include <QPainter>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>

namespace {

constexpr int HighlightColour = QTextFormat::UserProperty;

// The formats of the styles that were met last: making one takes longer than inserting its text.
class Formats
{
public:
    QTextCharFormat of(const RichText::Style &style)
    {
        constexpr int mostKept = 32;
        // A linear search is enough for 32 entries. When the list is full, the entry that was
        // added first goes, even if it was used just now.
        for (const auto &[known, format] : std::as_const(m_known)) {
            if (known == style)
                return format;
        }
        QTextCharFormat format;
        format.setFont(style.font(), QTextCharFormat::FontPropertiesSpecifiedOnly);
        format.setForeground(style.colour);
        if (style.highlight.isValid())
            format.setProperty(HighlightColour, style.highlight);
        if (style.place != RichText::OnLine)
            format.setVerticalAlignment(style.place == RichText::Raised ? QTextCharFormat::AlignSuperScript
                                                                        : QTextCharFormat::AlignSubScript);
        if (m_known.size() == mostKept)
            m_known.removeFirst();
        m_known.append({style, format});
        return format;
    }

private:
    QList<std::pair<RichText::Style, QTextCharFormat>> m_known;
};

double lineHeightOf(const RichText::Paragraph &paragraph, Formats &formats)
{
    const RichText::Layout &layout = paragraph.layout;
    // A stored -18 means exactly 18. Otherwise the largest run decides: a font line of 15 with a
    // multiple of 1.5 gives 22.5, which beats a minimum of 14.
    if (layout.lineHeight < 0)
        return -layout.lineHeight;
    const auto largest = std::ranges::max_element(paragraph.runs, {}, [](const auto &run) { return run.style.size; });
    // `largest` is the end iterator when there are no runs, so it may be read only in the other
    // branch.
    const QFont font = formats.of(paragraph.runs.isEmpty() ? paragraph.endStyle : largest->style).font();
    return std::max(layout.lineHeight, plat::lineHeight(font) * layout.lineMultiple);
}

QTextBlockFormat blockFormat(const RichText::Layout &layout, double lineHeight, double width)
{
    QTextBlockFormat format;
    format.setAlignment(layout.alignment);
    // The first line cannot start left of the edge: a head indent of 20 with a first line of -30
    // gives -20.
    const double indent = std::max(layout.firstLineIndent, -layout.headIndent);
    format.setLeftMargin(layout.headIndent);
    format.setTextIndent(indent);
    if (indent < 0) // a tab behind the sign of a list leads to where its further lines begin
        format.setTabPositions({QTextOption::Tab(-indent, QTextOption::LeftTab)});
    // A tail at 250 in a width of 300 becomes a right margin of 50. A tail outside the width is
    // ignored, as its margin would be negative or leave no room.
    if (layout.tailIndent > 0 && layout.tailIndent < width)
        format.setRightMargin(width - layout.tailIndent);
    format.setTopMargin(layout.spaceBefore);
    format.setBottomMargin(layout.spaceAfter);
    format.setLineHeight(lineHeight, QTextBlockFormat::FixedHeight);
    return format;
}

// Without the characters at which a document would begin a paragraph or a frame of its own.
QString insideParagraph(QString text)
{
    // Each character is replaced by exactly one other and none is removed, since positions in the
    // document must go on matching those in string().
    for (QChar &unit : text) {
        if (unit == u'\n' || unit == u'\r' || unit == QChar::ParagraphSeparator)
            unit = QChar::LineSeparator;
        else if (unit == u'\xFDD0' || unit == u'\xFDD1' || unit == QChar::ObjectReplacementCharacter)
            unit = QChar::ReplacementCharacter;
    }
    return text;
}

void paintHighlight(QPainter &painter, const QTextBlock &block, const QTextFragment &letters, const QColor &colour)
{
    const double height = block.blockFormat().lineHeight();
    const int first = letters.position() - block.position(), end = first + letters.length();
    for (int i = 0; i < block.layout()->lineCount(); ++i) {
        const QTextLine line = block.layout()->lineAt(i);
        // One run can go over several lines, so each line paints only the part that it shares with
        // the run, and lines without a share are skipped.
        const int from = std::max(first, line.textStart()), to = std::min(end, line.textStart() + line.textLength());
        if (from >= to)
            continue;
        // Measured up from the baseline and not from the line's top: with a height of 20 the band
        // starts 16 above the baseline and ends 4 below it.
        const double left = line.cursorToX(from), top = line.y() + line.ascent() - height * RichText::AboveBaseline;
        painter.fillRect(QRectF(left, top, line.cursorToX(to) - left, height).translated(block.layout()->position()),
                         colour);
    }
}

} // namespace

QFont RichText::Style::font() const
{
    QFont font = plat::fontNamed(family, size, (bold ? plat::Bold : 0) | (italic ? plat::Italic : 0));
    font.setUnderline(underline);
    font.setStrikeOut(strike);
    return font;
}

RichText RichText::plain(const QString &text, const Style &style)
{
    RichText result;
    // Empty lines are kept, so "a\n" gives two paragraphs, the second with an empty run that still
    // carries the style.
    for (const QString &line : QString(text).replace("\r\n", "\n").split(u'\n'))
        result.paragraphs.append({.runs = {{line, style}}, .layout = {}, .endStyle = style});
    return result;
}

RichText RichText::withString(const QString &text) const
{
    // Without paragraphs value(0) gives a default one, so the new text gets the default style and
    // layout.
    const Paragraph first = paragraphs.value(0);
    RichText result = plain(text, first.runs.isEmpty() ? first.endStyle : first.runs.first().style);
    for (Paragraph &paragraph : result.paragraphs)
        paragraph.layout = first.layout;
    return result;
}

void RichText::dropLastLineBreak()
{
    if (paragraphs.isEmpty())
        return;
    QList<Run> &runs = paragraphs.last().runs;
    // The break shows up either as an empty last paragraph or as a "\n" closing the last run; only
    // one of them is removed. A sole empty paragraph stays.
    if (runs.isEmpty() && paragraphs.size() > 1)
        paragraphs.removeLast();
    else if (!runs.isEmpty() && runs.last().text.endsWith(u'\n'))
        runs.last().text.chop(1);
}

QString RichText::string() const
{
    QString text;
    for (const Paragraph &paragraph : paragraphs) {
        for (const Run &run : paragraph.runs)
            text += run.text;
        text += u'\n';
    }
    // Takes off the break after the last paragraph; on a text without paragraphs it does nothing.
    text.chop(1);
    return text;
}

std::unique_ptr<QTextDocument> RichText::toDocument(double width, qsizetype shown) const
{
    auto document = plat::styled({}, Style().font());
    document->setUndoRedoEnabled(false);
    QTextOption option = document->defaultTextOption();
    option.setTabStopDistance(TabWidth);
    document->setDefaultTextOption(option);
    Formats formats;
    QTextCursor cursor(document.get());
    // Grouping all insertions spares the document a new layout after each of them.
    cursor.beginEditBlock();
    for (const Paragraph &paragraph : paragraphs) {
        const QTextBlockFormat block = blockFormat(paragraph.layout, lineHeightOf(paragraph, formats), width);
        // A new document already holds one empty block, which the first paragraph takes over;
        // inserting one there would leave an empty line on top.
        if (&paragraph == &paragraphs.first())
            cursor.setBlockFormat(block);
        else
            cursor.insertBlock(block, {});
        for (const Run &run : paragraph.runs) {
            const QString text = insideParagraph(run.text);
            // With `shown` 5 and a run of 4 letters starting at position 3, 2 letters are coloured
            // and 2 are clear. Runs wholly behind the place clamp to 0, and a negative `shown`
            // colours everything.
            const qsizetype inColour =
                shown < 0 ? text.size() : std::clamp<qsizetype>(shown - cursor.position(), 0, text.size());
            QTextCharFormat format = formats.of(run.style);
            cursor.insertText(text.left(inColour), format);
            if (inColour < text.size()) {
                // `format` is a copy, so the cached one keeps its colour. Clear letters are still
                // laid out, and lines do not break anew as more is shown.
                format.setForeground(Qt::transparent);
                cursor.insertText(text.sliced(inColour), format);
            }
        }
    }
    cursor.endEditBlock();
    return document;
}

void RichText::paintHighlights(QPainter &painter, const QTextDocument &document)
{
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        for (auto part = block.begin(); !part.atEnd(); ++part) {
            const QTextFragment letters = part.fragment();
            if (const QVariant colour = letters.charFormat().property(HighlightColour); colour.isValid())
                paintHighlight(painter, block, letters, colour.value<QColor>());
        }
    }
}
