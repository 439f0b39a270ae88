/*
 * Both methods log their name and leave the phase as it is.
 */
#include "platform/LongPress.h"

#include "platform/NotBuilt.h"

namespace plat {

void LongPress::fingersChanged(const Fingers &)
{
    notBuilt("LongPress::fingersChanged");
}

void LongPress::timeOut()
{
    notBuilt("LongPress::timeOut");
}

} // namespace plat
