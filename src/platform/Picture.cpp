/*
 * paint() logs its name and draws nothing.
 */
#include "platform/Picture.h"

#include "platform/NotBuilt.h"

namespace plat {

void Picture::paint(QPainter &, const QRectF &) const
{
    notBuilt("Picture::paint");
}

} // namespace plat
