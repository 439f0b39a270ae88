/*
 * Arranges a scroll's rows in a table whose lines hold a fixed number of items side by side. The
 * table scrolls up and down inside this view, which itself scrolls sideways when the lines are
 * wider than it. Rows are turned into lines and slots by dividing by the number of items in a
 * line. Counts, heights and reactions to scrolling come from the Scrollable, which is held weakly
 * and checked before use.
 */
#include "widgets/scroll/view/TableLayout.h"

#include "platform/scroll/Cell.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/RowItem.h"

namespace {

const QString LineKind = QStringLiteral("ScrollTableViewCell");

} // namespace

class TableLayout::Line : public plat::Cell
{
public:
    Line(Scrollable &scroll, double itemWidth, int itemCount) : Cell(LineKind), m_dItemWidth(itemWidth)
    {
        setBackground(Qt::transparent);
        setClips(true);
        for (int slot = 0; slot < itemCount; ++slot) {
            items << scroll.makeItem();
            content->insert(items.last());
        }
        // The last item is known only when all have been made, hence a second loop.
        for (RowItem *item : items)
            item->setLastInLine(items.last());
    }

    void layout() override
    {
        Cell::layout();
        for (int slot = 0; slot < items.size(); ++slot)
            items[slot]->setFrame({slot * m_dItemWidth, 0, m_dItemWidth, bounds().height()});
    }

    QList<RowItem *> items; // views inside this one

private:
    double m_dItemWidth;
};

TableLayout::TableLayout(Scrollable &scroll, double itemWidth, int itemsInLine)
    : m_pScroll(&scroll), m_dItemWidth(itemWidth), m_nItemsInLine(itemsInLine), m_pTable(add<plat::Table>())
{
    // Both this view and the table report here, so the scrolling methods below hear of both
    // directions.
    owner = this;
    verticalBar = false;
    m_pTable->setBackground(Qt::transparent);
    m_pTable->setOwner(this);
}

void TableLayout::setContentWidth(double width)
{
    setContent({width, frame().height()});
    scrolls = width > frame().width();
}

void TableLayout::reloadLine(int line)
{
    relayout();
    m_pTable->reloadRow(line);
}

void TableLayout::setFrame(const QRectF &frame)
{
    ScrollView::setFrame(frame);
    // Three items of 120 make the table 360 wide; in a frame of 320 that scrolls sideways. A width
    // set earlier by setContentWidth() is replaced.
    const QSizeF size(m_dItemWidth * m_nItemsInLine, frame.height());
    m_pTable->setFrame({{0, 0}, size});
    setContentWidth(size.width());
}

void TableLayout::layout()
{
    if (m_pScroll)
        m_pScroll->layoutBegins();
}

void TableLayout::reload()
{
    relayout();
    m_pTable->reload();
}

RowItem *TableLayout::shownItem(int row) const
{
    if (row < 0 || m_nItemsInLine == 0)
        return nullptr;
    const auto *line = static_cast<Line *>(m_pTable->cellAt(row / m_nItemsInLine));
    return line ? line->items[row % m_nItemsInLine] : nullptr;
}

QList<RowItem *> TableLayout::shownItems() const
{
    QList<RowItem *> items;
    for (const int line : visibleLines())
        items += static_cast<Line *>(m_pTable->cellAt(line))->items;
    return items;
}

void TableLayout::showRow(int row)
{
    if (row >= 0 && m_nItemsInLine > 0)
        m_pTable->showRow(row / m_nItemsInLine, plat::Table::Top, false);
}

int TableLayout::rowCount(plat::Table &)
{
    // Without items in a line there are no lines, which also avoids a division by zero for whoever
    // counts them.
    return m_pScroll && m_nItemsInLine > 0 ? m_pScroll->lineCount() : 0;
}

double TableLayout::rowHeight(plat::Table &, int line)
{
    return m_pScroll ? m_pScroll->lineHeight(line) : 0;
}

plat::Cell *TableLayout::cell(plat::Table &table, int line)
{
    Scrollable *scroll = m_pScroll;
    if (!scroll)
        return nullptr;
    // A used line brings its items along. Their number fits, since m_nItemsInLine is set only in
    // the constructor.
    auto *cell = static_cast<Line *>(table.used(LineKind));
    if (!cell)
        cell = new Line(*scroll, m_dItemWidth, m_nItemsInLine);
    for (int slot = 0; slot < m_nItemsInLine; ++slot)
        cell->items[slot]->setRowIndex(line * m_nItemsInLine + slot);
    return cell;
}

void TableLayout::dragBegan(plat::ScrollView &view)
{
    if (m_pScroll)
        m_pScroll->dragBegan(view);
}

void TableLayout::scrolled(plat::ScrollView &view)
{
    // Input is finished before the scroll reacts to the new position.
    endEditOutOfSight(*m_pTable);
    if (m_pScroll)
        m_pScroll->scrolled(view);
}

void TableLayout::dragEnded(plat::ScrollView &view, bool rollsOn)
{
    if (m_pScroll)
        m_pScroll->dragEnded(view, rollsOn);
}

void TableLayout::rollingEnded(plat::ScrollView &view)
{
    if (m_pScroll)
        m_pScroll->rollingEnded(view);
}
