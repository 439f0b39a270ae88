/*
 * Both setters log their name and keep nothing.
 */
#include "platform/Progress.h"

#include "platform/NotBuilt.h"

namespace plat {

void Progress::setValue(double)
{
    notBuilt("Progress::setValue");
}

void Progress::setTint(const QColor &)
{
    notBuilt("Progress::setTint");
}

} // namespace plat
