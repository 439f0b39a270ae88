/*
 * Turns a text into labels that can be moved one by one. The text is cut into measured letters,
 * breakIntoLines() spreads them over the width of the view, and placeLetters() then puts a label
 * at the place of each letter in a line. The view holds the labels; the caller gets a list of them
 * in the order of the lines.
 */
#include "widgets/shape/ShapeLetters.h"

#include "engine/animation/effects/LetterLines.h"
#include "engine/widget/bases/ShapeText.h"
#include "foundation/graphics/ObjectFont.h"
#include "platform/drawing/Drawing.h"

#include <QFontMetricsF>

namespace {

constexpr double lineGap = 5;

QList<Letter> measured(const QString &text, const QFont &font)
{
    const QFontMetricsF metrics(font);
    const double height = plat::lineHeight(font);
    QList<Letter> letters;
    for (const QString &letter : lettersOf(text)) {
        // If a carriage return and a line feed come as one letter, both branches apply and it
        // becomes two entries without size, "\r" and "\n". A carriage return alone gives one
        // entry, as the last condition leaves it out.
        if (letter.startsWith(u'\r'))
            letters << Letter{"\r", {0, 0}};
        if (letter.endsWith(u'\n'))
            letters << Letter{"\n", {0, 0}, true};
        else if (letter != u'\r')
            letters << Letter{letter, {metrics.horizontalAdvance(letter), height}};
    }
    return letters;
}

// How much of the room that is left lies in front: alignment 1 is the middle, 2 the end.
double lead(double room, int alignment)
{
    return alignment == 2 ? room : alignment == 1 ? room / 2 : 0;
}

} // namespace

LetterEffects::Labels placeLetters(plat::View &view, const QString &text, const ObjectFont &font,
                                   const ShapeText &layout)
{
    // Style and pixel size come from the record, the face from the system. Measuring and showing
    // must use the same font, or the letters would overlap or stand apart.
    const QFont face = Font::systemFont(font.getFont().style(), font.getFont().getPixelSize());
    const QList<Letter> letters = measured(text, face);
    const QSizeF room = view.bounds().size();
    const QList<LetterLine> lines = breakIntoLines(letters, room.width());
    double height = 0; // without the gaps
    for (const LetterLine &line : lines)
        height += line.height;

    LetterEffects::Labels labels;
    // Two lines of 20 in a room of 100, set in the middle, start at 30 and, with the gap, at 55. A
    // text higher than the room starts at 0, so that its beginning stays in sight.
    double top = std::max(0.0, lead(room.height() - height, layout.lineAlignment));
    for (const LetterLine &line : lines) {
        double left = lead(room.width() - line.width, layout.alignment);
        // The lines hold indexes into `letters`, so that list must not change before the labels
        // are made.
        for (const int index : line.letters) {
            const Letter &letter = letters[index];
            // Letters stand on the bottom edge of their line.
            const QPointF corner(left, top + line.height - letter.size.height());
            auto *label = view.add<plat::Label>(QRectF(corner, letter.size), letter.text);
            label->setFont(face);
            label->setColour(font.getColor().getColor());
            labels << label;
            left += letter.size.width();
        }
        top += line.height + lineGap;
    }
    return labels;
}
