/*
 * layout() logs its name and places nothing.
 */
#include "platform/Cell.h"

#include "platform/NotBuilt.h"

namespace plat {

Cell::Cell(const QString &) {}

void Cell::layout()
{
    notBuilt("Cell::layout");
}

} // namespace plat
