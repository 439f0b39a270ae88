#pragma once

#include "engine/widget/CAtom.h"
#include "platform/scroll/Tiles.h"
#include "widgets/scroll/view/RowLayout.h"

class ExtensionScroll;

// Items side by side, each of its own width: on lines that wrap, or in a strip that scrolls sideways. Every item counts
// as a line.
class TilesLayout : public plat::Tiles, public RowLayout, private plat::TilesOwner
{
public:
    TilesLayout(ExtensionScroll &scroll, bool isStrip);

    void layout() override;

    void reload() override { Tiles::reload(); }
    RowItem *shownItem(int row) const override;
    QList<RowItem *> shownItems() const override;
    QList<int> visibleLines() const override { return visibleItems(); }
    void showRow(int row) override;

private:
    class Tile;

    int itemCount(plat::Tiles &) override;
    QSizeF itemSize(plat::Tiles &, int row) override;
    plat::Cell *itemCell(plat::Tiles &, int row) override;
    void scrolled(plat::ScrollView &) override;
    void dragEnded(plat::ScrollView &, bool rollsOn) override;
    void rollingEnded(plat::ScrollView &) override;

    WeakPointer<ExtensionScroll> m_pScroll;
};
