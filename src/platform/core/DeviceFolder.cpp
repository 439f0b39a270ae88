/*
 * Chooses files over real devices: for everything while the clock is stopped, otherwise just for
 * those whose file exists. Both need a named folder.
 */
#include "platform/core/DeviceFolder.h"

#include "platform/core/Device.h"
#include "platform/core/Timeline.h"

#include <QFile>

namespace plat {

bool DeviceFolder::feedsAll()
{
    return !Device::folder().isEmpty() && Timeline::instance().isStopped();
}

bool DeviceFolder::feeds(const QString &file)
{
    return feedsAll() || (!Device::folder().isEmpty() && QFile::exists(Device::folder() + '/' + file));
}

} // namespace plat
