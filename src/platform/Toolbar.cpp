/*
 * setItems() passes its name to notBuilt() and does not read the items.
 */
#include "platform/Toolbar.h"

#include "platform/NotBuilt.h"

namespace plat {

Toolbar::Toolbar(const QRectF &, bool) {}

void Toolbar::setItems(const QList<Item> &)
{
    notBuilt("Toolbar::setItems");
}

} // namespace plat
