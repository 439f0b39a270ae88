#pragma once

#include "platform/Cell.h"
#include "platform/ScrollView.h"
#include "platform/TilesOwner.h"

namespace plat {

// Cells of any width, side by side without gaps: on lines that wrap, or on one line that scrolls across.
class Tiles : public ScrollView
{
public:
    explicit Tiles(const QRectF &frame = {}, bool oneLine = false);
    void setOwner(TilesOwner *owner);
    void setAlign(Qt::Alignment align); // of each line
    Cell *used(const QString &kind);
    void reload();
    void newSizes(bool animated = false); // asks for the sizes again, keeps the cells
    Cell *cellAt(int item) const;
    QList<int> visibleItems() const;
    double contentHeight() const; // of all lines, up to date at once
    void layout() override;
};

} // namespace plat
