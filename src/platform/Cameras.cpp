/*
 * make() logs its name and answers a null pointer.
 */
#include "platform/Cameras.h"

#include "platform/NotBuilt.h"

namespace plat {

std::unique_ptr<Cameras> Cameras::make()
{
    notBuilt("Cameras::make");
    return {};
}

} // namespace plat
