/*
 * make() passes its name to notBuilt(), and its return gives a null pointer.
 */
#include "platform/Sounds.h"

#include "platform/NotBuilt.h"

namespace plat {

std::unique_ptr<Sounds> Sounds::make()
{
    notBuilt("Sounds::make");
    return {};
}

} // namespace plat
