/*
 * Decides whether the device folder feeds a file: any file while the timeline is stopped,
 * otherwise one that exists there. Without a folder both answers are false.
 */
#include "platform/DeviceFolder.h"

#include "platform/Device.h"
#include "platform/Timeline.h"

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
