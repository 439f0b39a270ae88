/*
 * Logs each call; now() answers an invalid time and the folders are empty strings.
 */
#include "platform/Device.h"

#include "platform/NotBuilt.h"

namespace plat {

Device &Device::current()
{
    notBuilt("Device::current");
    // Static, so that the reference stays valid after the return.
    static Device nothing;
    return nothing;
}

void Device::changed()
{
    notBuilt("Device::changed");
}

QDateTime Device::now()
{
    notBuilt("Device::now");
    return {};
}

QString Device::documents()
{
    notBuilt("Device::documents");
    return {};
}

QString Device::temporary()
{
    notBuilt("Device::temporary");
    return {};
}

} // namespace plat
