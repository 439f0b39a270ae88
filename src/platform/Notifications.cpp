/*
 * make() logs its name and answers a null pointer.
 */
#include "platform/Notifications.h"

#include "platform/NotBuilt.h"

namespace plat {

std::unique_ptr<Notifications> Notifications::make()
{
    notBuilt("Notifications::make");
    return {};
}

} // namespace plat
