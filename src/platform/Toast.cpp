/*
 * toast() passes its name to notBuilt() and never calls the function it is given.
 */
#include "platform/Toast.h"

#include "platform/NotBuilt.h"

namespace plat {

void toast(const QString &, double, Spot, const QString &, std::function<void()>)
{
    notBuilt("toast");
}

} // namespace plat
