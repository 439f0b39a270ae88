/*
 * Translates the hardware identifier that the platform reports into the two names of the model.
 * The rows of a constant table are spread into a hash with one entry for each identifier, and
 * current() looks the device up in it. An unknown identifier gives two empty names, for which the
 * callers have their own answers: SystemLib says "iP_unknown", and DeviceInformation returns the
 * identifier.
 */
#include "foundation/device/DeviceModels.h"

#include "platform/core/Device.h"

#include <QHash>
#include <QStringList>

namespace {

// Joins the identifiers that share both names. Plain C strings let the table stand as constant
// data; QStrings are made only when the hash is built.
struct Row
{
    // Exactly one blank between two identifiers, because split(' ') would make an empty identifier
    // out of a second one.
    const char *identifiers; // with blanks between
    // SystemLib compares this text letter by letter, so a changed spelling here also changes which
    // devices count as having a notch.
    const char *type;
    // May differ from the type in blanks and case, as "iPhone4S" and "iPhone 4s" do, so the two
    // cannot replace each other.
    const char *readable;
};

// The number in an identifier is not that of the model: "iPhone10,3" is an iPhone X and
// "iPhone13,2" an iPhone12, so each identifier has to be listed. Several rows may share a type, as
// the "iPad_Pro" rows do, while their readable names differ.
const Row s_rows[] = {
    {"i386 x86_64", "simulator", "Simulator"},
    {"iPhone1,1", "iPhone", ""},
    {"iPhone1,2", "iPhone3G", ""},
    {"iPhone2,1", "iPhone3GS", ""},
    {"iPhone3,1", "iPhone4", "iPhone 4"},
    {"iPhone3,2", "", "iPhone 4"},
    {"iPhone4,1", "iPhone4S", "iPhone 4s"},
    {"iPhone5,1 iPhone5,2", "iPhone5", "iPhone 5"},
    {"iPhone5,3 iPhone5,4", "iPhone5C", "iPhone 5c"},
    {"iPhone6,1 iPhone6,2", "iPhone5S", "iPhone 5s"},
    {"iPhone7,1", "iPhone6 Plus", "iPhone 6 Plus"},
    {"iPhone7,2", "iPhone6", "iPhone 6"},
    {"iPhone8,1", "iPhone6S", "iPhone 6s"},
    {"iPhone8,2", "iPhone6S Plus", "iPhone 6s Plus"},
    {"iPhone8,4", "iPhoneSE", "iPhone SE"},
    {"iPhone9,1 iPhone9,3", "iPhone7", "iPhone 7"},
    {"iPhone9,2 iPhone9,4", "iPhone7 Plus", "iPhone 7 Plus"},
    {"iPhone10,1 iPhone10,4", "iPhone8", "iPhone 8"},
    {"iPhone10,2 iPhone10,5", "iPhone8 Plus", "iPhone 8 Plus"},
    {"iPhone10,3 iPhone10,6", "iPhoneX", "iPhone X"},
    {"iPhone11,2", "iPhoneXS", "iPhone XS"},
    {"iPhone11,4 iPhone11,6", "iPhoneXS Max", "iPhone XS Max"},
    {"iPhone11,8", "iPhoneXR", "iPhone XR"},
    {"iPhone12,1", "iPhone11", "iPhone 11"},
    {"iPhone12,3", "iPhone11 Pro", "iPhone 11 Pro"},
    {"iPhone12,5", "iPhone11 Pro Max", "iPhone 11 Pro Max"},
    {"iPhone12,8", "iPhoneSE 2", "iPhone SE 2"},
    {"iPhone13,1", "iPhone12 Mini", "iPhone12 Mini"},
    {"iPhone13,2", "iPhone12", "iPhone12"},
    {"iPhone13,3", "iPhone12 Pro", "iPhone12 Pro"},
    {"iPhone13,4", "iPhone12 Pro Max", "iPhone12 Pro Max"},
    {"iPhone14,2", "iPhone13 Pro", "iPhone13 Pro"},
    {"iPhone14,3", "iPhone13 Pro Max", "iPhone13 Pro Max"},
    {"iPhone14,4", "iPhone13 Mini", "iPhone13 Mini"},
    {"iPhone14,5", "iPhone13", "iPhone13"},
    {"iPad1,1", "iPad1", "iPad1"},
    {"iPad2,1 iPad2,2 iPad2,3 iPad2,4", "iPad2", "iPad 2"},
    {"iPad2,5 iPad2,6 iPad2,7", "", "iPad Mini"},
    {"iPad3,1 iPad3,2 iPad3,3", "iPad3", "iPad 3"},
    {"iPad3,4 iPad3,5 iPad3,6", "iPad4", "iPad 4"},
    {"iPad4,1 iPad4,2 iPad4,3", "iPad_Air", "iPad Air"},
    {"iPad4,4 iPad4,5 iPad4,6", "iPad_Mini", "iPad Mini 2"},
    {"iPad4,7 iPad4,8 iPad4,9", "iPad_Mini", "iPad Mini 3"},
    {"iPad5,1 iPad5,2", "iPad_Mini", "iPad Mini 4"},
    {"iPad5,3 iPad5,4", "iPad_Air2", "iPad Air 2"},
    {"iPad6,3 iPad6,4", "iPad_Pro", "iPad Pro 9.7 Inch"},
    {"iPad6,7 iPad6,8", "iPad_Pro", "iPad Pro 12.9 Inch"},
    {"iPad6,11 iPad6,12", "iPad5", "iPad 5"},
    {"iPad7,1 iPad7,2", "iPad_Pro", "iPad Pro 12.9 Inch 2. Generation"},
    {"iPad7,3 iPad7,4", "iPad_Pro", "iPad Pro 10.5 Inch"},
    {"iPad7,5 iPad7,6", "iPad6", ""},
    {"iPad8,1 iPad8,2 iPad8,3 iPad8,4 iPad8,5 iPad8,6 iPad8,7 iPad8,8", "iPad_Pro", ""},
    {"iPad11,1 iPad11,2", "iPad_Mini", ""},
    {"iPad11,3 iPad11,4 iPad11,5 iPad13,1 iPad13,2", "iPad_Air", ""},
    {"iPad11,6 iPad11,7", "iPad", ""},
    {"iPod5,1", "", "iPod Touch 5"},
    {"iPod7,1", "", "iPod Touch 6"},
    {"AppleTV5,3", "", "Apple TV"},
    {"AppleTV6,2", "", "Apple TV 4K"},
    {"AudioAccessory1,1", "", "HomePod"},
};

// A row such as "iPhone9,1 iPhone9,3" becomes two entries with the same names. insert() replaces
// an entry that is already there, so an identifier listed in two rows would keep the names of the
// later one.
QHash<QString, DeviceModels::Names> namesByIdentifier()
{
    QHash<QString, DeviceModels::Names> names;
    for (const Row &row : s_rows) {
        // The list from split() owns its texts, so the loop does not depend on the temporary
        // QString.
        for (const QString &identifier : QString(row.identifiers).split(' '))
            names.insert(identifier, {row.type, row.readable});
    }
    return names;
}

} // namespace

DeviceModels::Names DeviceModels::current()
{
    // Built at the first call and kept; C++ runs this initialisation once even when several
    // threads arrive together.
    static const QHash<QString, Names> names = namesByIdentifier();
    // The whole identifier must match, comma included; otherwise value() gives a Names with both
    // texts empty.
    return names.value(plat::Device::current().model);
}
