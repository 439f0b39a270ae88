/*
 * make() logs its name and answers a null pointer.
 */
#include "platform/OtherApps.h"

#include "platform/NotBuilt.h"

namespace plat {

std::unique_ptr<OtherApps> OtherApps::make()
{
    notBuilt("OtherApps::make");
    return {};
}

} // namespace plat
