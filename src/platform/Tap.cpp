/*
 * The finger handler passes its name to notBuilt() and does not read the fingers.
 */
#include "platform/Tap.h"

#include "platform/NotBuilt.h"

namespace plat {

void Tap::fingersChanged(const Fingers &)
{
    notBuilt("Tap::fingersChanged");
}

} // namespace plat
