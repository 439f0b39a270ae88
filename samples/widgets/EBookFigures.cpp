/*
 * Writes the record of a book figure and the text area of its widget. After the base come the
 * kind, the angle and the text, then values that depend on the kind of figure, and last the
 * paragraph and the voice.
 */
#include "samples/widgets/EBookFigures.h"

namespace sample {

void EBookFigureAttrib::fields(Archive &archive) const
{
    EBookAtomExAttrib::fields(archive);
    const int version = bookVersion(archive);
    archive.int32(type).int32(angle).int32(verticalAlign);
    // From version 101 on a flag tells whether a text follows, and a null text is left out; before
    // that the data is written even when null.
    if (version >= 101)
        archive.boolean(!rtf.isNull());
    if (version < 101 || !rtf.isNull())
        archive.data(rtf);
    if (version >= 103)
        archive.data(""); // XAML

    if (type == RoundSquare) {
        archive.int32(cornerRadius);
    } else if (type == Star) {
        archive.float64(innerRadius);
    } else if (type >= SquareBalloon && type <= Cloud) {
        archive.int32(tip.x()).int32(tip.y());
    } else if (type >= ArrowRight && type <= ArrowUpAndDown) {
        // Unlike the tip of a balloon, an arrow goes out as 16-bit numbers with y before x.
        archive.int16(shaft.y()).int16(shaft.x()).int16(head.y()).int16(head.x());
    } else if (type == Free || type == Free + 1) {
        archive.boolean(isLine).int32(int(points.size()));
        for (const QPoint point : points)
            archive.int32(point.x()).int32(point.y());
    }
    if (version >= 110) {
        writeParagraphInfo(archive);
        voice.write(archive);
    }
}

void EBookFigure::fields(Archive &archive) const
{
    EBookWidget::fields(archive);
    // The area is relative to the widget: a size of 100 by 60 with margins of 5 gives a rectangle
    // of 90 by 50 at (5, 5).
    if (archive.version("__CAtom") >= 105)
        archive.rectangle(QRect({}, rect.size()) - textMargins);
}

} // namespace sample
