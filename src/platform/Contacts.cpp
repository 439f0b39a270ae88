/*
 * make() logs its name and answers a null pointer.
 */
#include "platform/Contacts.h"

#include "platform/NotBuilt.h"

namespace plat {

std::unique_ptr<Contacts> Contacts::make()
{
    notBuilt("Contacts::make");
    return {};
}

} // namespace plat
