/*
 * Places cells of differing sizes in lines and fetches them for the stretch in sight. The setters
 * store what changed, raise flags in Items and ask for a layout. layout() frees the old cells if a
 * reload is due, then placeCells() has arrange() work out the places and fetches or moves the
 * cells. contentHeight() calls arrange() too, so the owner may be asked for its count and sizes
 * outside a layout.
 */
#include "platform/scroll/Tiles.h"

#include "platform/core/Handler.h"
#include "platform/scroll/CellStore.h"

#include <algorithm>

namespace plat {

struct Tiles::Items
{
    Items(Tiles &tiles, bool isOneLine) : cells(tiles), isOneLine(isOneLine) {}

    TilesOwner *owner = nullptr;
    CellStore cells;
    const bool isOneLine;
    Qt::Alignment align = Qt::AlignLeft;

    std::vector<QRectF> places;
    QSizeF content{0, 0};
    double width = -1; // the width for which the lines were broken
    bool areSizesDue = true, isReloadDue = true, isMoving = false, isLayingOut = false;

    void alignLine(size_t first, QSizeF size, double width);
};

// The items from `first` on make a line of that size.
void Tiles::Items::alignLine(size_t first, QSizeF size, double width)
{
    // On a width of 320, a line of 200 moves by 60 when centred and by 120 when on the right. An
    // item 30 high in a line of 50 moves down by 10. One long line has no room to share out, so it
    // moves across by 0.
    const double room = isOneLine ? 0 : width - size.width();
    const double shift = align & Qt::AlignRight ? room : align & Qt::AlignHCenter ? room / 2 : 0;
    for (size_t i = first; i < places.size(); ++i)
        places[i].translate(shift, (size.height() - places[i].height()) / 2);
}

Tiles::Tiles(const QRectF &frame, bool oneLine) : ScrollView(frame), m_pItems(new Items(*this, oneLine)) {}

// Stands here because unique_ptr needs the complete Items to delete it.
Tiles::~Tiles() = default;

void Tiles::setOwner(TilesOwner *owner)
{
    this->owner = m_pItems->owner = owner;
    reload();
}

void Tiles::setAlign(Qt::Alignment align)
{
    m_pItems->align = align;
    newSizes();
}

Cell *Tiles::used(const QString &kind)
{
    return m_pItems->cells.used(kind);
}

void Tiles::reload()
{
    m_pItems->isReloadDue = true;
    newSizes();
}

void Tiles::newSizes(bool animated)
{
    m_pItems->areSizesDue = true;
    m_pItems->isMoving |= animated;
    relayout();
}

Cell *Tiles::cellAt(int item) const
{
    return m_pItems->cells.shown(item);
}

QList<int> Tiles::visibleItems() const
{
    return m_pItems->cells.rows();
}

double Tiles::contentHeight() const
{
    arrange();
    return m_pItems->content.height();
}

// Breaks the items into lines, when their sizes or the width have changed.
void Tiles::arrange() const
{
    Items &items = *m_pItems;
    const double width = bounds().width();
    if (!items.areSizesDue && (items.isOneLine || width == items.width))
        return;
    // Cleared before the owner is asked, so that a newSizes() from within its answers stays due.
    items.areSizesDue = false;
    items.width = width;
    items.places.clear();
    items.content = {0, 0};
    auto &tiles = const_cast<Tiles &>(*this);
    const int count = items.owner ? items.owner->itemCount(tiles) : 0;
    size_t first = 0; // of the line
    QSizeF line(0, 0);
    const auto endLine = [&] {
        items.alignLine(first, line, width);
        items.content = {std::max(items.content.width(), line.width()), items.content.height() + line.height()};
        first = items.places.size();
        line = {0, 0};
    };
    for (int item = 0; item < count; ++item) {
        const QSizeF size = items.owner->itemSize(tiles, item).expandedTo({0, 0});
        // With a width of 300 and items of 120, 120 and 100, the third would reach 340 and begins
        // a new line. An item wider than the view gets no empty line before it, as the line must
        // have some width to be ended. The 0.01 forgives rounding, as with three items of a third
        // each.
        if (!items.isOneLine && line.width() > 0 && line.width() + size.width() > width + 0.01)
            endLine();
        items.places.emplace_back(QPointF(line.width(), items.content.height()), size);
        line = {line.width() + size.width(), std::max(line.height(), size.height())};
    }
    endLine();
}

void Tiles::layout()
{
    Items &items = *m_pItems;
    if (items.isLayingOut || isRemoved(*this))
        return;
    items.isLayingOut = true;
    // No item lies within 0 to -1, so this frees all cells.
    if (std::exchange(items.isReloadDue, false))
        items.cells.freeOutside(0, -1);
    if (std::exchange(items.isMoving, false))
        plat::animate({.duration = 0.3}, [this] { placeCells(); });
    else
        placeCells();
    items.isLayingOut = false;
}

void Tiles::placeCells()
{
    Items &items = *m_pItems;
    arrange();
    setContent(items.content);
    const QRectF seen = bounds() | shown().bounds;
    const auto isSeen = [&](const QRectF &place) { return place.intersects(seen); };
    const auto &places = items.places;
    // Between the first and the last one in sight, some may be hidden: low ones in a high line, or ones without a size.
    const auto begin = std::find_if(places.begin(), places.end(), isSeen);
    // With items 3 to 6 in sight, first is 3 and last is 6. With none in sight, the search from
    // the back ends at the beginning, and max() makes the range empty: last is first - 1.
    const auto end = std::max(begin, std::find_if(places.rbegin(), places.rend(), isSeen).base());
    const int first = int(begin - places.begin()), last = int(end - places.begin()) - 1;
    items.cells.freeOutside(first, last);

    // The owner may change the sizes or the number of items while it is asked: that counts from the next frame.
    const std::vector<QRectF> wanted(begin, end);
    for (int item = first; item <= last; ++item) {
        const QRectF place = wanted[item - first];
        Cell *cell = items.cells.shown(item);
        // Checked anew for each item, as the owner's answer to the one before may have removed the
        // view or the owner.
        const bool canAsk = items.owner && !isRemoved(*this);
        if (!cell && canAsk && (!items.areSizesDue || item < items.owner->itemCount(*this))) {
            withoutAnimation([&] {
                cell = items.cells.fetch(item, [&] { return items.owner->itemCell(*this, item); });
                if (!cell)
                    return;
                // A new cell appears at its place at once; one already shown may glide there in
                // the animation of layout().
                cell->setFrame(place);
                cell->relayout();
            });
        }
        if (cell)
            cell->setFrame(place);
    }
    items.cells.tidy();
}

} // namespace plat
