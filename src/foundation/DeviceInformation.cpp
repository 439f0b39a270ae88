/*
 * Turns the hardware identifier of the current device into a model name and sorts the names into
 * three groups. getModel() looks the identifier up in the table; the other methods compare its
 * result with fixed lists of names. The lists share no name, so at most one of the three answers
 * is true. A model in no list, such as an iPad, gets false from all three.
 */
#include "foundation/DeviceInformation.h"

#include "foundation/DeviceModels.h"
#include "platform/Device.h"

namespace {

// One row for each name, with its identifiers parted by exactly one blank, since split() would
// turn a second blank into an empty identifier. If an identifier stood in two rows, the later row
// would win. The names are also keys for the lists below, so a change of spelling here must be
// made there too: "iPhone 11" has a blank, "iPhone12" has none.
const DeviceModels::Row s_models[] = {
    {"iPod Touch 5", "iPod5,1"},
    {"iPod Touch 6", "iPod7,1"},
    {"iPhone 4", "iPhone3,1 iPhone3,2"},
    {"iPhone 4s", "iPhone4,1"},
    {"iPhone 5", "iPhone5,1 iPhone5,2"},
    {"iPhone 5c", "iPhone5,3 iPhone5,4"},
    {"iPhone 5s", "iPhone6,1 iPhone6,2"},
    {"iPhone 6", "iPhone7,2"},
    {"iPhone 6 Plus", "iPhone7,1"},
    {"iPhone 6s", "iPhone8,1"},
    {"iPhone 6s Plus", "iPhone8,2"},
    {"iPhone SE", "iPhone8,4"},
    {"iPhone 7", "iPhone9,1 iPhone9,3"},
    {"iPhone 7 Plus", "iPhone9,2 iPhone9,4"},
    {"iPhone 8", "iPhone10,1 iPhone10,4"},
    {"iPhone 8 Plus", "iPhone10,2 iPhone10,5"},
    {"iPhone X", "iPhone10,3 iPhone10,6"},
    {"iPhone XS", "iPhone11,2"},
    {"iPhone XS Max", "iPhone11,4 iPhone11,6"},
    {"iPhone XR", "iPhone11,8"},
    {"iPhone 11", "iPhone12,1"},
    {"iPhone 11 Pro", "iPhone12,3"},
    {"iPhone 11 Pro Max", "iPhone12,5"},
    {"iPhone SE 2", "iPhone12,8"},
    {"iPhone12 Mini", "iPhone13,1"},
    {"iPhone12", "iPhone13,2"},
    {"iPhone12 Pro", "iPhone13,3"},
    {"iPhone12 Pro Max", "iPhone13,4"},
    {"iPhone13 Pro", "iPhone14,2"},
    {"iPhone13 Pro Max", "iPhone14,3"},
    {"iPhone13 Mini", "iPhone14,4"},
    {"iPhone13", "iPhone14,5"},
    {"iPad1", "iPad1,1"},
    {"iPad 2", "iPad2,1 iPad2,2 iPad2,3 iPad2,4"},
    {"iPad 3", "iPad3,1 iPad3,2 iPad3,3"},
    {"iPad 4", "iPad3,4 iPad3,5 iPad3,6"},
    {"iPad Air", "iPad4,1 iPad4,2 iPad4,3"},
    {"iPad Air 2", "iPad5,3 iPad5,4"},
    {"iPad 5", "iPad6,11 iPad6,12"},
    {"iPad Mini", "iPad2,5 iPad2,6 iPad2,7"},
    {"iPad Mini 2", "iPad4,4 iPad4,5 iPad4,6"},
    {"iPad Mini 3", "iPad4,7 iPad4,8 iPad4,9"},
    {"iPad Mini 4", "iPad5,1 iPad5,2"},
    {"iPad Pro 9.7 Inch", "iPad6,3 iPad6,4"},
    {"iPad Pro 12.9 Inch", "iPad6,7 iPad6,8"},
    {"iPad Pro 12.9 Inch 2. Generation", "iPad7,1 iPad7,2"},
    {"iPad Pro 10.5 Inch", "iPad7,3 iPad7,4"},
    {"Apple TV", "AppleTV5,3"},
    {"Apple TV 4K", "AppleTV6,2"},
    {"HomePod", "AudioAccessory1,1"},
    {"Simulator", "i386 x86_64"},
};

} // namespace

QString DeviceInformation::getModel() const
{
    // Static, so the table is turned into a map once, at the first call.
    static const DeviceModels models(s_models);
    const QString &identifier = plat::Device::current().model;
    // The identifier is also the fallback: "iPhone10,6" gives "iPhone X", while one that is not in
    // the table comes back unchanged and so matches none of the lists.
    return models.name(identifier, identifier);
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
    // Compares whole names: "iPhone 6s" is found because it is listed itself, not because "iPhone
    // 6" is.
    return models.contains(getModel());
}

bool DeviceInformation::getDefaultNoth2xModel() const
{
    static const QStringList models{"iPhone X",  "iPhone XS",     "iPhone XS Max",     "iPhone XR",
                                    "iPhone 11", "iPhone 11 Pro", "iPhone 11 Pro Max", "iPhone12 Mini",
                                    "iPhone12",  "iPhone12 Pro",  "iPhone12 Pro Max",  "iPhone13 Mini",
                                    "iPhone13",  "iPhone13 Pro",  "iPhone13 Pro Max"};
    // For "iPhone13,1" the name is "iPhone12 Mini", which is listed, so the answer is true.
    return models.contains(getModel());
}
