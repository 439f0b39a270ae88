/*
 * The setters and isOn() each pass their own name to notBuilt(), and the return in isOn() gives
 * false.
 */
#include "platform/Switch.h"

#include "platform/NotBuilt.h"

namespace plat {

void Switch::setOn(bool, bool)
{
    notBuilt("Switch::setOn");
}

bool Switch::isOn() const
{
    notBuilt("Switch::isOn");
    return {};
}

void Switch::setTint(const QColor &)
{
    notBuilt("Switch::setTint");
}

} // namespace plat
