#include "widgets/device/DeviceClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerDeviceClasses()
{
    // In the order of their numbers.
}
