#include "engine/app/FolbryPath.h"

#include "engine/app/AppManager.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"

QString FolbryPath::getPath(const QString &appId, const QString &entry)
{
    const QString path = AppManager::getAbsolutePath(appId, "@PATH:/" + entry);
    VxLog::debug(path);
    return FileLib::exists(path) ? path : QString("");
}

QString FolbryPath::getPageMasterFilePathQPM(const QString &appId, const QString &name)
{
    return getPath(appId, name + "/PageMaster/pagemaster.QEBPM");
}

QString FolbryPath::getMediaPathQPM(const QString &appId, const QString &name)
{
    return getPath(appId, name + "/Media");
}

QString FolbryPath::getFontsPathQPM(const QString &appId, const QString &name)
{
    return getPath(appId, name + "/__Fonts");
}
