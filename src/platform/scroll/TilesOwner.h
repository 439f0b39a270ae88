/*
 * Tells Tiles how many items there are and how large, and gives it their cells.
 */
#pragma once

#include "platform/scroll/ScrollOwner.h"

#include <QSizeF>

namespace plat {

class Cell;
class Tiles;

class TilesOwner : public ScrollOwner
{
public:
    virtual int itemCount(Tiles &) = 0;
    virtual QSizeF itemSize(Tiles &, int item) = 0;
    virtual Cell *itemCell(Tiles &, int item) = 0;
};

} // namespace plat
