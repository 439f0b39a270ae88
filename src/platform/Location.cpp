/*
 * Both functions log their name; metres() answers 0 for any two fixes and make() a null pointer.
 */
#include "platform/Location.h"

#include "platform/NotBuilt.h"

namespace plat {

double Location::metres(const Fix &, const Fix &)
{
    notBuilt("Location::metres");
    return {};
}

std::unique_ptr<Location> Location::make()
{
    notBuilt("Location::make");
    return {};
}

} // namespace plat
