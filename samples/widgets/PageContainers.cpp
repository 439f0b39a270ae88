/*
 * Writes the records of the containers, each after the fields of its base. Most are plain runs of
 * values, but the grid table packs its lengths, cell positions and border lines four to a 64-bit
 * word through packed(), and writeCell() derives the lines from each cell's rectangle. The quick
 * link keeps its members in the widget, not in the record.
 */
#include "samples/widgets/PageContainers.h"

namespace sample {

namespace {

// Four numbers from that position on, the first in the highest 16 bits.
qint64 packed(const QList<int> &numbers, int first = 0)
{
    quint64 word = 0;
    // value() answers 0 past the end, so five lengths leave three zeros in their second word. The
    // cast keeps the low 16 bits: -1 becomes 0xFFFF. The numbers 2, 3, 1, 1 give
    // 0x0002000300010001.
    for (int i = first; i < first + 4; ++i)
        word = word << 16 | quint16(numbers.value(i));
    return qint64(word);
}

void writeCell(Archive &archive, const GridTableAttrib::Cell &cell)
{
    // The flag says whether a name follows; an unnamed cell stores just the 0.
    archive.int32(cell.name.isEmpty() ? 0 : 1);
    if (!cell.name.isEmpty())
        archive.text(cell.name);
    archive.int64(packed({cell.row, cell.column, 1, 1})).rectangle(cell.rect);
    // Not QRect::right(), which is one less: x 10 and width 50 give 60 here.
    const int left = cell.rect.x(), right = left + cell.rect.width();
    const int top = cell.rect.y(), bottom = top + cell.rect.height();
    // Left, right, top and bottom, each as a start point and an end point.
    const QList<QList<int>> sides{
        {left, top, left, bottom}, {right, top, right, bottom}, {left, top, right, top}, {left, bottom, right, bottom}};
    // All four sides take the one style of the cell.
    for (const QList<int> &points : sides)
        archive.int32(1).int32(cell.style).int32(0).int32(1).int64(packed(points));
}

} // namespace

void ScrollViewAtomAttrib::fields(Archive &archive) const
{
    TabViewAttrib::fields(archive);
    archive.boolean(scrollsDown).boolean(scrollsAcross).int32(0).int32(0).int32(0);
}

void ExpandViewAttrib::fields(Archive &archive) const
{
    TabViewAttrib::fields(archive);
    // The followers come last and are written even when there are none.
    archive.int32(type).int32(headHeight).int32(0).int32(0).int32(0).objects(boundsStatus);
}

void AccordionViewAttrib::fields(Archive &archive) const
{
    TabViewAttrib::fields(archive);
    archive.int32(margin).boolean(autoSize).boolean(autoCollapsed).boolean(hasArrows);
    archive.int32(0).int32(0).int32(0).objects(boundsStatus);
}

void SlidingViewAttrib::fields(Archive &archive) const
{
    TabViewAttrib::fields(archive);
    archive.int32(edge).int32(state).int32(anchorSize).int32(shadowSize);
    archive.boolean(scrollsDown).boolean(scrollsAcross).boolean(hasCover);
    archive.int32(0).int32(0).int32(0).objects(boundsStatus);
}

void GridTableAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    for (const QList<int> &lengths : {rowHeights, columnWidths}) {
        // The true count goes first, since the packed words are padded: five rows are stored as 5
        // and then two words, from positions 0 and 4.
        archive.int32(int(lengths.size()));
        for (int first = 0; first < rowHeights.size(); first += 4) // the rows count for both
            archive.int64(packed(lengths, first));
    }
    archive.int32(int(styles.size()));
    // QMap runs through its keys in ascending order, however the styles were added.
    for (auto style = styles.begin(); style != styles.end(); ++style)
        archive.int32(style.key()).int32(style->thickness).int32(style->dash).int32(style->color);
    archive.int32(int(cells.size()));
    for (const Cell &cell : cells)
        writeCell(archive, cell);
}

void WebQuickLinkAtrib::fields(Archive &archive) const
{
    LookAttrib::fields(archive);
    archive.int32(0).int32(0).boolean(false); // two positions, and a smooth move
    archive.int32(0).int32(0).int32(0).text("").text("").text("").boolean(false).boolean(false).boolean(false);
}

// The names follow the fields of the drawn widget, with their count in front.
void WebQuickLink::fields(Archive &archive) const
{
    DrawnWidget::fields(archive);
    archive.int32(int(members.size()));
    for (const QString &name : members)
        archive.text(name);
}

} // namespace sample
