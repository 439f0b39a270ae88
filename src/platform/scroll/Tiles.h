#pragma once

#include "platform/scroll/Cell.h"
#include "platform/scroll/ScrollView.h"
#include "platform/scroll/TilesOwner.h"

namespace plat {

// Cells of any width, side by side without gaps: on lines that wrap, or on one line that scrolls across.
class Tiles : public ScrollView
{
public:
    explicit Tiles(const QRectF &frame = {}, bool oneLine = false);
    ~Tiles() override;
    void setOwner(TilesOwner *owner);
    void setAlign(Qt::Alignment align);   // of each line
    Cell *used(const QString &kind);      // a cell that left the screen, or nullptr
    void reload();                        // the owner is asked again in the next layout
    void newSizes(bool animated = false); // asks for the sizes again, keeps the cells
    Cell *cellAt(int item) const;         // nullptr when off the screen
    QList<int> visibleItems() const;
    double contentHeight() const; // of all lines, up to date at once
    void layout() override;

private:
    struct Items;
    void arrange() const;
    void placeCells();

    std::unique_ptr<Items> m_pItems;
};

} // namespace plat
