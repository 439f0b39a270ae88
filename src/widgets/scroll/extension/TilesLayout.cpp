#include "widgets/scroll/extension/TilesLayout.h"

#include "widgets/scroll/extension/ExtensionScroll.h"

namespace {

const QString TileKind = QStringLiteral("Tile");

} // namespace

class TilesLayout::Tile : public plat::Cell
{
public:
    explicit Tile(ExtensionScroll &scroll) : Cell(TileKind), item(scroll.makeItem())
    {
        setBackground(Qt::transparent);
        setClips(true);
        content->insert(item);
    }

    void layout() override
    {
        Cell::layout();
        item->setFrame(bounds());
    }

    RowItem *item; // a view inside this one
};

TilesLayout::TilesLayout(ExtensionScroll &scroll, bool isStrip) : Tiles({}, isStrip), m_pScroll(&scroll)
{
    scrolls = alwaysHorizontal = isStrip;
    setOwner(this);
}

void TilesLayout::layout()
{
    if (m_pScroll)
        m_pScroll->layoutBegins();
    Tiles::layout();
}

RowItem *TilesLayout::shownItem(int row) const
{
    const auto *tile = static_cast<Tile *>(cellAt(row));
    return tile ? tile->item : nullptr;
}

QList<RowItem *> TilesLayout::shownItems() const
{
    QList<RowItem *> items;
    for (const int row : visibleItems())
        items << shownItem(row);
    return items;
}

void TilesLayout::showRow(int row)
{
    double left = 0;
    for (int before = 0; m_pScroll && scrolls && before < row; ++before)
        left += m_pScroll->itemWidth(before);
    setOffset(inside({left, 0}));
}

int TilesLayout::itemCount(plat::Tiles &)
{
    return m_pScroll ? m_pScroll->lineCount() : 0;
}

QSizeF TilesLayout::itemSize(plat::Tiles &, int row)
{
    return m_pScroll ? QSizeF(m_pScroll->itemWidth(row), m_pScroll->getRectangle().Height()) : QSizeF();
}

plat::Cell *TilesLayout::itemCell(plat::Tiles &, int row)
{
    ExtensionScroll *scroll = m_pScroll;
    if (!scroll)
        return nullptr;
    auto *tile = static_cast<Tile *>(used(TileKind));
    if (!tile)
        tile = new Tile(*scroll);
    tile->item->setRowIndex(row);
    return tile;
}

void TilesLayout::scrolled(plat::ScrollView &)
{
    endEditOutOfSight(*this);
}

void TilesLayout::dragEnded(plat::ScrollView &, bool rollsOn)
{
    if (m_pScroll)
        m_pScroll->dragEnded(*this, rollsOn);
}

void TilesLayout::rollingEnded(plat::ScrollView &)
{
    if (m_pScroll)
        m_pScroll->rollingEnded(*this);
}
