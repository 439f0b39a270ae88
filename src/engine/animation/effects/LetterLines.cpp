/*
 * Splits a text into graphemes, and breaks measured letters into lines by adding up their widths.
 * A line holds indexes into the letter list, not the letters themselves.
 */
#include "engine/animation/effects/LetterLines.h"

#include <QTextBoundaryFinder>

QStringList lettersOf(const QString &text)
{
    QStringList letters;
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, text);
    // At the end toNextBoundary() gives -1, which ends the loop.
    for (qsizetype start = 0; finder.toNextBoundary() > start; start = finder.position())
        letters << text.sliced(start, finder.position() - start);
    return letters;
}

QList<LetterLine> breakIntoLines(const QList<Letter> &letters, double width, double startWidth)
{
    const LetterLine empty{.letters = {}, .width = startWidth};
    QList<LetterLine> lines;
    LetterLine line = empty;
    for (int i = 0; i < letters.size(); ++i) {
        const Letter &letter = letters[i];
        // With a width of 100, a line at 90 breaks before a letter of 15.
        const bool isFull = !line.letters.isEmpty() && line.width + letter.size.width() > width;
        if (isFull || letter.endsLine) {
            // The last index on a line that has letters is i - 1, so the space that is checked is
            // the one taken off.
            if (!line.letters.isEmpty() && letters[i - 1].text == u' ')
                line.width -= letters[line.letters.takeLast()].size.width();
            lines << std::exchange(line, empty);
        }
        if (letter.endsLine)
            continue;
        line.letters << i;
        line.width += letter.size.width();
        line.height = std::max(line.height, letter.size.height());
    }
    if (line.height == 0 && !lines.isEmpty())
        line.height = lines.last().height;
    return lines << line;
}
