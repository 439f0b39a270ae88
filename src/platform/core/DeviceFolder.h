#pragma once

#include <QString>

namespace plat {

// Decides between a real device and its stand-in, a file in the folder that Device::folder() names.
class DeviceFolder
{
public:
    // A folder is named and the clock moves by hand, as in tests and in the driver. No real device takes part then:
    // nothing sounds, and what has no file is absent.
    static bool feedsAll();
    static bool feeds(const QString &file); // all, or the folder holds this file or folder
};

} // namespace plat
