/*
 * The finger handler passes its name to notBuilt() and does not read the fingers.
 */
#include "platform/Swipe.h"

#include "platform/NotBuilt.h"

namespace plat {

void Swipe::fingersChanged(const Fingers &)
{
    notBuilt("Swipe::fingersChanged");
}

} // namespace plat
