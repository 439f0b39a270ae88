/*
 * Climbs to the topmost ancestor, since only that one is looked up among the discarded views.
 */
#include "platform/Handler.h"

#include "platform/Turn.h"
#include "platform/View.h"

namespace plat {

bool isRemoved(const View &view)
{
    return view.parentView() ? isRemoved(*view.parentView()) : Turn::isDiscarded(&view);
}

} // namespace plat
