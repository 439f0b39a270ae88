/*
 * Breaks a rich text into single letters with a size and a look each, and draws chosen ones in a
 * label of their own. The constructor fills `letters` and `looks` in step, so one place serves as
 * the index into both. LettersLabel takes over the letters at the places it is given and paints
 * them side by side.
 */
#include "widgets/ebook/rich/StyledLetters.h"

#include "platform/drawing/Drawing.h"

#include <QFontMetricsF>
#include <QPainter>

StyledLetters::StyledLetters(const RichText &text)
{
    const auto append = [this](const RichText::Run &run, Qt::Alignment alignment) {
        Look look{run.style.font(), run.style.colour, run.style.highlight, alignment};
        // Measured before the font shrinks, so a raised or lowered letter keeps the full line
        // height. At a height of 20 it is lifted by 8 or lowered by 2.6, and a font of 18 pixels
        // becomes 12.
        const double height = plat::lineHeight(look.font);
        if (run.style.place != RichText::OnLine) { // as in a laid-out document
            look.font.setPixelSize(std::max(1, look.font.pixelSize() * 2 / 3));
            look.lift = height * (run.style.place == RichText::Raised ? 0.4 : -0.13);
        }
        const QFontMetricsF metrics(look.font);
        for (const QString &letter : lettersOf(run.text)) {
            // A line break takes no width but keeps its height, so an empty line is as high as its
            // style asks.
            const bool endsLine = letter.endsWith(u'\n');
            const double width = letter == u'\t' ? RichText::TabWidth : metrics.horizontalAdvance(letter);
            letters << Letter{letter, {endsLine ? 0 : width, height}, endsLine};
            looks << look;
        }
    };
    for (const RichText::Paragraph &paragraph : text.paragraphs) {
        for (const RichText::Run &run : paragraph.runs)
            append(run, paragraph.layout.alignment);
        // Paragraphs are parted by a line break in the style of their end. The last one gets none,
        // or an empty line would follow.
        if (&paragraph != &text.paragraphs.last())
            append({"\n", paragraph.endStyle}, paragraph.layout.alignment);
    }
}

double StyledLetters::leftEdge(const LetterLine &line, double boxWidth) const
{
    // The first letter decides for the whole line. What is neither centred nor right starts at the
    // left, justified text too.
    const Qt::Alignment alignment = line.letters.isEmpty() ? Qt::AlignLeft : looks[line.letters.first()].alignment;
    // A line of 120 in a box of 200 leaves 80: centred it starts 40 behind the margin.
    const double room = boxWidth - line.width;
    return Margin + (alignment == Qt::AlignHCenter ? room / 2 : alignment == Qt::AlignRight ? room : 0);
}

LettersLabel::LettersLabel(const StyledLetters &text, const QList<int> &places, const QColor &colour)
{
    QString string;
    QSizeF size(0, 0);
    for (const int place : places) {
        const Letter &letter = text.letters[place];
        m_letters.append({letter, text.looks[place]});
        // A valid colour replaces that of every letter; an invalid one leaves the looks as they
        // are.
        if (colour.isValid())
            m_letters.last().second.colour = colour;
        string += letter.text;
        // The label is as wide as its letters together and as high as the highest. It starts at
        // the origin, and the caller moves it.
        size = {size.width() + letter.size.width(), std::max(size.height(), letter.size.height())};
    }
    setText(string);
    setFrame({{}, size});
}

void LettersLabel::paint(QPainter &painter)
{
    const double height = bounds().height();
    double left = 0;
    for (const auto &[letter, look] : std::as_const(m_letters)) {
        if (look.highlight.isValid())
            painter.fillRect(QRectF(left, 0, letter.size.width(), height), look.highlight);
        painter.setFont(look.font);
        painter.setPen(look.colour);
        // The letters share one baseline; a positive lift moves a letter up from it, a negative
        // one down.
        painter.drawText(QPointF(left, height * RichText::AboveBaseline - look.lift), letter.text);
        left += letter.size.width();
    }
}
