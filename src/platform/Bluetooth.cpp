#include "platform/Bluetooth.h"

#include "platform/Device.h"
#include "platform/DeviceBluetooth.h"
#include "platform/Radio.h"

namespace plat {

std::unique_ptr<Bluetooth> Bluetooth::make()
{
    if (Device::folder().isEmpty())
        return std::make_unique<DeviceBluetooth>();
    return std::make_unique<Radio>(Device::folder() + "/bluetooth.json");
}

} // namespace plat
