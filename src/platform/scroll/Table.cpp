#include "platform/scroll/Table.h"

#include "platform/core/Handler.h"
#include "platform/scroll/CellStore.h"

#include <algorithm>
#include <limits>
#include <optional>

namespace plat {

namespace {

constexpr double kMoveTime = 0.3; // seconds in which rows make room

} // namespace

struct Table::Rows
{
    explicit Rows(Table &table) : cells(table) {}

    TableOwner *owner = nullptr;
    CellStore cells;
    std::vector<double> tops{0};        // of all rows, and the end of the last one
    std::vector<QPointer<Cell>> doubts; // of rows that are to be asked for again
    bool isReloadDue = true, isLayingOut = false;

    struct Wish // of showRow(), until the rows are known
    {
        int row;
        Place place;
        bool animated;
    };
    std::optional<Wish> wish;

    // Rows that came or went since the last layout and are to do so visibly.
    bool isMoving = false;
    QList<int> added;
    double grown = 0;                                 // the height of them all
    int firstMoved = std::numeric_limits<int>::max(); // the rows before it stay where they are
    double beyond = 0;                                // how far below the edge rows are kept, until they have left
    Calls calls;

    int touched = -1;

    bool areKnown() const { return owner && !isReloadDue && !isLayingOut; } // single rows can change
    int count() const { return int(tops.size()) - 1; }
    double height(int row) const { return tops[row + 1] - tops[row]; }
    int at(double y) const { return int(std::upper_bound(tops.begin(), tops.end(), y) - tops.begin()) - 1; }
};

Table::Table(const QRectF &frame) : ScrollView(frame), m_pRows(new Rows(*this))
{
    alwaysVertical = true; // a drag at the end of the rows is told, too
    setBackground(Qt::white);
}

Table::~Table() = default;

void Table::setOwner(TableOwner *owner)
{
    this->owner = m_pRows->owner = owner;
    reload();
}

Cell *Table::used(const QString &kind)
{
    return m_pRows->cells.used(kind);
}

void Table::reload()
{
    m_pRows->isReloadDue = true;
    relayout();
}

void Table::reloadRow(int row)
{
    Rows &rows = *m_pRows;
    if (!rows.areKnown()) {
        reload();
        return;
    }
    if (row < 0 || row >= rows.count())
        return;
    changeHeight(row, std::max(0.0, rows.owner->rowHeight(*this, row)) - rows.height(row));
    rows.doubts.emplace_back(rows.cells.shown(row));
    relayout();
}

void Table::changeHeight(int row, double by)
{
    if (by != 0)
        std::for_each(m_pRows->tops.begin() + row + 1, m_pRows->tops.end(), [by](double &top) { top += by; });
}

void Table::rowAdded(int row, bool animated)
{
    Rows &rows = *m_pRows;
    if (!rows.areKnown()) {
        reload();
        return;
    }
    row = std::clamp(row, 0, rows.count());
    const double height = std::max(0.0, rows.owner->rowHeight(*this, row));
    rows.tops.insert(rows.tops.begin() + row, rows.tops[row]);
    changeHeight(row, height);
    rows.cells.rowAdded(row);
    for (int &added : rows.added)
        added += added >= row;
    rows.added << row;
    rows.firstMoved = std::min(rows.firstMoved, row);
    rows.grown += height;
    rows.isMoving |= animated;
    relayout();
}

void Table::rowRemoved(int row, bool animated)
{
    Rows &rows = *m_pRows;
    if (!rows.areKnown()) {
        reload();
        return;
    }
    if (row < 0 || row >= rows.count())
        return;
    const double height = rows.height(row);
    changeHeight(row, -height);
    rows.tops.erase(rows.tops.begin() + row);
    const QPointer<Cell> cell = rows.cells.rowRemoved(row);
    rows.firstMoved = std::min(rows.firstMoved, row);
    rows.added.removeAll(row);
    for (int &added : rows.added)
        added -= added > row;
    rows.grown -= height;
    rows.isMoving |= animated;
    relayout();
    if (!cell)
        return;
    if (!animated) {
        cell->remove();
        return;
    }
    cell->takesTouches = false;
    cell->toBack();
    const auto remove = [cell](bool) {
        if (cell)
            cell->remove();
    };
    plat::animate(
        {.duration = kMoveTime}, [&] { cell->setAlpha(0); }, remove);
}

int Table::rowCount() const
{
    TableOwner *owner = m_pRows->owner;
    return owner ? std::max(0, owner->rowCount(const_cast<Table &>(*this))) : 0;
}

Cell *Table::cellAt(int row) const
{
    return m_pRows->cells.shown(row);
}

QList<int> Table::visibleRows() const
{
    const Rows &rows = *m_pRows;
    QList<int> visible = rows.cells.rows();
    visible.removeIf([&](int row) { // rows on their way out
        return row >= rows.count() || rows.tops[row + 1] <= bounds().top() || rows.tops[row] >= bounds().bottom();
    });
    return visible;
}

int Table::rowAt(QPointF point) const
{
    const int row = m_pRows->at(point.y());
    return row < m_pRows->count() ? row : -1;
}

void Table::showRow(int row, Place place, bool animated)
{
    Rows &rows = *m_pRows;
    if (rows.isReloadDue || rows.isLayingOut) {
        rows.wish = {row, place, animated};
        relayout();
    } else {
        scrollToRow(row, place, animated);
    }
}

void Table::scrollToRow(int row, Place place, bool animated)
{
    const Rows &rows = *m_pRows;
    if (row < 0 || row >= rows.count())
        return;
    const double top = rows.tops[row] - inset().top();
    const double bottom = rows.tops[row + 1] + inset().bottom() - bounds().height();
    const double y = place == Top ? top : place == Bottom ? bottom : (top + bottom) / 2;
    setOffset(inside({offset().x(), y}), animated);
}

// Asks for the heights of all rows.
void Table::measure()
{
    Rows &rows = *m_pRows;
    rows.isReloadDue = false; // what the owner marks from here on waits for the next layout
    const int count = rowCount();
    rows.tops.assign(1, 0);
    rows.tops.reserve(count + 1);
    for (int row = 0; row < count; ++row)
        rows.tops.push_back(rows.tops.back() + std::max(0.0, rows.owner->rowHeight(*this, row)));
    rows.cells.freeOutside(0, -1);
    rows.isMoving = false;
}

void Table::layout()
{
    Rows &rows = *m_pRows;
    if (rows.isLayingOut || isRemoved(*this))
        return;
    rows.isLayingOut = true;
    if (rows.isReloadDue)
        measure();
    for (const QPointer<Cell> &cell : std::exchange(rows.doubts, {}))
        if (cell)
            rows.cells.free(cell->row);

    if (rows.isMoving) {
        rows.beyond = std::abs(rows.grown);
        plat::animate({.duration = kMoveTime}, [this] { placeRows(); });
        rows.calls.cancelAll();
        rows.calls.after(kMoveTime, [this] { // for rows that have left
            m_pRows->beyond = 0;
            relayout();
        });
    } else {
        placeRows();
    }
    rows.isMoving = false;
    rows.added.clear();
    rows.grown = 0;
    rows.firstMoved = std::numeric_limits<int>::max();
    rows.isLayingOut = false;
}

void Table::placeRows()
{
    Rows &rows = *m_pRows;
    const double width = bounds().width();
    setContent({width, rows.tops.back()});
    if (const auto wish = std::exchange(rows.wish, {}))
        scrollToRow(wish->row, wish->place, wish->animated);

    // While the rows move, rows on their way in and out count as seen.
    const QRectF seen = bounds() | shown().bounds;
    const int first = std::max(0, rows.at(seen.top()));
    int last = std::min(rows.count() - 1, rows.at(seen.bottom() + rows.beyond));
    if (last >= first && rows.tops[last] >= seen.bottom() + rows.beyond)
        --last; // that row only touches the edge
    rows.cells.freeOutside(first, last);

    for (int row = first; row <= last; ++row) {
        const QRectF place(0, rows.tops[row], width, rows.height(row));
        const bool comes = rows.isMoving && rows.added.contains(row);
        Cell *cell = rows.cells.shown(row);
        if (!cell) {
            withoutAnimation([&] {
                cell = fetch(row);
                if (cell)
                    cell->setFrame(rows.isMoving && !comes && row >= rows.firstMoved ? place.translated(0, -rows.grown)
                                                                                     : place);
                if (cell && comes)
                    cell->setAlpha(0);
            });
        }
        if (!cell)
            continue;
        cell->setFrame(place);
        if (comes)
            cell->setAlpha(1);
        cell->setLine(lines && row < rows.count() - 1 ? lineInset : -1);
    }
    rows.cells.tidy();
}

// The owner's cell for a row.
Cell *Table::fetch(int row)
{
    Rows &rows = *m_pRows;
    // When the owner's data have changed since the beginning of this layout, the row may be gone.
    if (!rows.owner || isRemoved(*this) || (rows.isReloadDue && row >= rowCount()))
        return nullptr;
    Cell *cell = rows.cells.fetch(row, [&] { return rows.owner->cell(*this, row); });
    if (cell)
        cell->relayout();
    return cell;
}

void Table::touchBegan(const Fingers &fingers)
{
    m_pRows->touched = -1;
    for (const View *view = fingers.first().view; view && view != this; view = view->parentView())
        if (view->parentView() == this)
            if (const auto *cell = dynamic_cast<const Cell *>(view))
                m_pRows->touched = cell->row;
    if (m_pRows->touched < 0)
        ScrollView::touchBegan(fingers);
}

void Table::touchMoved(const Fingers &fingers)
{
    if (m_pRows->touched < 0)
        ScrollView::touchMoved(fingers);
}

void Table::touchEnded(const Fingers &fingers)
{
    const int row = std::exchange(m_pRows->touched, -1);
    if (row < 0)
        ScrollView::touchEnded(fingers);
    else if (m_pRows->owner && row == rowAt(fingers.first().in(this)))
        m_pRows->owner->rowTapped(*this, row);
}

void Table::touchCancelled(const Fingers &fingers)
{
    if (std::exchange(m_pRows->touched, -1) < 0)
        ScrollView::touchCancelled(fingers);
}

} // namespace plat
