/*
 * Climbs to the outermost view and asks Turn about that one alone.
 */
#include "platform/core/Handler.h"

#include "platform/core/Turn.h"
#include "platform/view/View.h"

namespace plat {

bool isRemoved(const View &view)
{
    return view.parentView() ? isRemoved(*view.parentView()) : Turn::isDiscarded(&view);
}

} // namespace plat
