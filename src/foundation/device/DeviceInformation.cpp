/*
 * Sorts the device into groups by comparing its readable name with fixed lists. The lists depend
 * on the exact spelling in DeviceModels, so both must change together. A model that stands in no
 * list, such as "iPad 2", answers false to all three tests.
 */
#include "foundation/device/DeviceInformation.h"

#include "foundation/device/DeviceModels.h"
#include "platform/core/Device.h"

QString DeviceInformation::getModel() const
{
    const QString name = DeviceModels::current().readable;
    // Covers a row without a readable name too: "iPad7,5" is in the table, but answers its
    // identifier.
    return name.isEmpty() ? plat::Device::current().model : name;
}

bool DeviceInformation::getDefaultModel() const
{
    return QStringList{"iPhone 4", "iPhone 4s"}.contains(getModel());
}

bool DeviceInformation::getDefault2xModel() const
{
    static const QStringList models{"iPhone 5",       "iPhone 5c", "iPhone 5s",     "iPhone 6", "iPhone 6s",
                                    "iPhone 6 Plus",  "iPhone 7",  "iPhone 7 Plus", "iPhone 8", "iPhone 8 Plus",
                                    "iPhone 6s Plus", "iPhone SE", "iPhone SE 2"};
    return models.contains(getModel());
}

bool DeviceInformation::getDefaultNoth2xModel() const
{
    // The 12 and 13 models have no blank after "iPhone", as in the readable column of
    // DeviceModels.
    static const QStringList models{"iPhone X",  "iPhone XS",     "iPhone XS Max",     "iPhone XR",
                                    "iPhone 11", "iPhone 11 Pro", "iPhone 11 Pro Max", "iPhone12 Mini",
                                    "iPhone12",  "iPhone12 Pro",  "iPhone12 Pro Max",  "iPhone13 Mini",
                                    "iPhone13",  "iPhone13 Pro",  "iPhone13 Pro Max"};
    return models.contains(getModel());
}
