/*
 * Logs each call and tracks no finger: moved() and speed() answer 0, 0, and wants() answers false,
 * which leaves the movement to others.
 */
#include "platform/Pan.h"

#include "platform/NotBuilt.h"

namespace plat {

QPointF Pan::moved(const View *) const
{
    notBuilt("Pan::moved");
    return {};
}

void Pan::setMoved(QPointF, const View *)
{
    notBuilt("Pan::setMoved");
}

QPointF Pan::speed(const View *) const
{
    notBuilt("Pan::speed");
    return {};
}

bool Pan::wants(QPointF)
{
    notBuilt("Pan::wants");
    return {};
}

void Pan::fingersChanged(const Fingers &)
{
    notBuilt("Pan::fingersChanged");
}

} // namespace plat
