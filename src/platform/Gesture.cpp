#include "platform/Gesture.h"

#include "platform/NotBuilt.h"

namespace plat {

QPointF Gesture::at(const View *) const
{
    notBuilt("Gesture::at");
    return {};
}

void Gesture::turn(Phase)
{
    notBuilt("Gesture::turn");
}

} // namespace plat
