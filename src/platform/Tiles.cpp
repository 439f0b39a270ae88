/*
 * Each method passes its qualified name to notBuilt(), and the return in those with a result gives
 * null, zero or an empty list.
 */
#include "platform/Tiles.h"

#include "platform/NotBuilt.h"

namespace plat {

Tiles::Tiles(const QRectF &, bool) {}

void Tiles::setOwner(TilesOwner *)
{
    notBuilt("Tiles::setOwner");
}

void Tiles::setAlign(Qt::Alignment)
{
    notBuilt("Tiles::setAlign");
}

Cell *Tiles::used(const QString &)
{
    notBuilt("Tiles::used");
    // A caller must test for null and be ready to make a cell itself.
    return {};
}

void Tiles::reload()
{
    notBuilt("Tiles::reload");
}

void Tiles::newSizes(bool)
{
    notBuilt("Tiles::newSizes");
}

Cell *Tiles::cellAt(int) const
{
    notBuilt("Tiles::cellAt");
    return {};
}

QList<int> Tiles::visibleItems() const
{
    notBuilt("Tiles::visibleItems");
    return {};
}

double Tiles::contentHeight() const
{
    notBuilt("Tiles::contentHeight");
    return {};
}

// Overrides the inherited layout and does not call it.
void Tiles::layout()
{
    notBuilt("Tiles::layout");
}

} // namespace plat
