/*
 * Reads a table from an archive and paints it cell by cell. drawItem() walks the rows downwards
 * and hands the cells that are not covered to drawTextWithRect(), which has measure() work out the
 * text's height before it places anything. measure() also leaves its sizes in the runs and
 * paragraphs, although the methods are const, and the drawing reads them there. A cell must
 * therefore be measured before its runs are drawn.
 */
#include "widgets/web/table/TableCore.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/Draw.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

#include <cmath>

namespace {

QSizeF getTextSize(const QString &text, int maxWidth, const Font &font)
{
    constexpr double maxHeight = 2000;
    return plat::textSize(text, font.toQFont(), {double(maxWidth), maxHeight});
}

// How far an alignment moves something that leaves `room` free.
double shift(int alignment, double room)
{
    // With 30 free the results are 0, 15 and 30 for the alignments 0, 1 and 2. Content larger than
    // its room is not moved, so it starts at the near edge.
    return alignment == 0 || room <= 0 ? 0 : alignment == 2 ? room : room / 2;
}

int drawnHeight(const TableCell &cell, const std::vector<TableRow *> &rows, size_t row)
{
    if (cell.m_nRowSpan <= 1)
        return cell.m_nHeight;
    // The stored height wins. Without one, the drawn heights of the spanned rows are added up, and
    // a span that reaches past the last row ends there.
    if (cell.m_nMergeHeight > 0)
        return cell.m_nMergeHeight;
    int height = 0;
    for (size_t i = row; i < rows.size() && i < row + size_t(cell.m_nRowSpan); ++i)
        height += rows[i]->drawnHeight();
    return height;
}

} // namespace

void TableCore::serialize(CArchiveX &archive)
{
    m_bTableTextBox = archive.toBoolean();
    m_pFontTable.serialize(archive);
    m_oaGridColumn.serialize(archive);
    m_oaTableRow.serialize(archive);
}

void TableCore::drawItem(QPainter &painter, QPointF origin) const
{
    const auto line = [&](QPointF from, QPointF to) { Draw::drawLine(&painter, {}, from, to); };
    QPointF at = origin;
    const std::vector<TableRow *> rows = m_oaTableRow.all<TableRow>();
    for (size_t row = 0; row < rows.size(); ++row) {
        at.setX(origin.x());
        const std::vector<TableCell *> cells = rows[row]->m_oaTableCell.all<TableCell>();
        for (size_t i = 0; i < cells.size(); ++i) {
            const TableCell &cell = *cells[i];
            const QRectF rect(at, QSizeF(cell.m_nWidth, drawnHeight(cell, rows, row)));
            // This comes before the test for covered cells, so that a covered cell still takes up
            // its width and the next one lands in its own column.
            at.rx() += cell.m_nWidth;
            if (cell.isCovered())
                continue;
            if (cell.m_bBrushFill)
                painter.fillRect(rect.adjusted(0.5, 0.5, -0.5, -0.5), cell.m_nBackColor.getColor());
            drawTextWithRect(painter, rect, cell);
            line(rect.topLeft(), rect.bottomLeft());
            line(rect.topLeft(), rect.topRight());
            // Cells draw their left and top lines, and the next cell's left line closes this one.
            // The last cell has no neighbour and draws its right line itself.
            if (i + 1 == cells.size())
                line(rect.topRight(), rect.bottomRight());
        }
        at.ry() += rows[row]->drawnHeight();
    }
    // Here at holds the right end of the last row and the bottom of the table, so one line closes
    // it below. A table without cells gets none.
    if (at.x() != origin.x())
        line({origin.x(), at.y()}, at);
}

void TableCore::drawTextWithRect(QPainter &painter, const QRectF &rect, const TableCell &cell) const
{
    double y = rect.y() + shift(cell.m_nVertAlign, rect.height() - measure(cell));
    for (const ParagraghData *paragraph : cell.m_oaParagraphData.all<ParagraghData>()) {
        const QSizeF size = paragraph->m_dataSize;
        double x = rect.x() + shift(paragraph->m_nHorzAlign, rect.width() - size.width());
        for (const RunElement *run : paragraph->m_oaRunElement.all<RunElement>()) {
            // A run without a font is skipped, and x stays where it is, because measure() gave
            // that run a width of 0.
            if (const std::optional<Font> font = fontOf(*run))
                Draw::drawText(&painter, {x, y, run->m_textSize.width(), size.height()}, run->m_strText, *font,
                               run->m_nForeColor.getColor(), paragraph->m_nHorzAlign, Draw::Bottom);
            x += run->m_textSize.width();
        }
        y += size.height();
    }
}

double TableCore::measure(const TableCell &cell) const
{
    double height = 0, before = 0;
    for (ParagraghData *paragraph : cell.m_oaParagraphData.all<ParagraghData>()) {
        // A paragraph without runs is as high as the one before it, rounded down: after 14.6 it
        // takes 14. At the start of a cell it takes 0.
        QSizeF size(0, paragraph->m_oaRunElement.isEmpty() ? std::trunc(before) : 0);
        for (RunElement *run : paragraph->m_oaRunElement.all<RunElement>()) {
            // Measured in the style that is drawn: bold letters would not fit into the width of plain ones.
            const std::optional<Font> font = fontOf(*run);
            run->m_textSize = font ? getTextSize(run->m_strText, cell.m_nWidth, *font) : QSizeF(0, 0);
            // Runs stand side by side, so their widths add up while the highest one sets the
            // height.
            size = {size.width() + run->m_textSize.width(), qMax(size.height(), run->m_textSize.height())};
        }
        paragraph->m_dataSize = size;
        before = size.height();
        height += before;
    }
    return height;
}

// The font of a run, always in the system's face.
std::optional<Font> TableCore::fontOf(const RunElement &run) const
{
    const Font *font = m_pFontTable.getFont(run.m_nFontKey);
    if (!font || font->getPixelSize() <= 0)
        return {};
    return Font("", font->style(), font->size());
}
