/*
 * make() passes its name to notBuilt(), and its return gives a null pointer.
 */
#include "platform/Speech.h"

#include "platform/NotBuilt.h"

namespace plat {

std::unique_ptr<Speech> Speech::make()
{
    notBuilt("Speech::make");
    return {};
}

} // namespace plat
