#include "engine/app/AppInstaller.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/DataSourceInfo.h"
#include "foundation/FileLib.h"
#include "foundation/PropertyLib.h"
#include "foundation/UnzipAPK.h"
#include "foundation/VxLog.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <cstdio>

#include <unistd.h>

namespace {

QString folderOf(const QString &appId)
{
    return AppManager::getAppsPath() + '/' + appId;
}

QString asideOf(const QString &appId)
{
    return AppManager::getAppsPath() + "/.old/" + appId;
}

QString backupOf(const QString &appId)
{
    return FileLib::getDocumentsDirectory() + "/dbbackup/" + appId;
}

// The copy is whole or not there at all, and on the disk: it holds what the user wrote.
bool copyFile(const QString &from, const QString &to)
{
    const QString part = to + ".part";
    QFile::remove(part);
    QFile copy(part);
    return QFile::copy(from, part) && copy.open(QIODevice::ReadOnly) && fsync(copy.handle()) == 0 &&
           std::rename(QFile::encodeName(part).constData(), QFile::encodeName(to).constData()) == 0;
}

// SQLite keeps an unfinished change in a file beside the database.
const char *const companions[] = {"-journal", "-wal", "-shm"};

bool copyDatabase(const QString &from, const QString &to)
{
    for (const char *companion : companions) {
        QFile::remove(to + companion);
        if (QFile::exists(from + companion) && !copyFile(from + companion, to + companion))
            return false;
    }
    return copyFile(from, to);
}

void removeDatabase(const QString &path)
{
    for (const char *companion : companions)
        QFile::remove(path + companion);
    QFile::remove(path);
}

bool moveFolder(const QString &from, const QString &to)
{
    return QDir().mkpath(QFileInfo(to).path()) && QDir().rename(from, to);
}

} // namespace

std::shared_ptr<AppSetting> AppInstaller::install(const QString &packagePath, const std::optional<QString> &givenId)
{
    const QString newFolder = AppManager::getAppsPath() + "/.install";
    FileLib::remove(newFolder);
    const bool isUnpacked = UnzipAPK::unzip(packagePath, newFolder);
    PropertyLib license;
    license.initWithFile(newFolder + "/res/raw/license_properties");
    const QString ownId = license.getString("number");
    const QString appId = givenId.value_or(ownId);
    const bool isDone = isUnpacked && !ownId.isEmpty() && isAppId(appId) && replace(appId, newFolder);
    FileLib::remove(newFolder);
    if (!isDone) {
        VxLog::error("The package cannot be installed: " + packagePath);
        return nullptr;
    }
    auto setting = std::make_shared<AppSetting>();
    return setting->loadApp(appId) ? setting : nullptr;
}

// The user's databases go into the new app before it takes the place of the old one, so that at no moment the app stands
// there without them.
bool AppInstaller::replace(const QString &appId, const QString &newFolder)
{
    repair(appId);
    const QString folder = folderOf(appId);
    const bool isUpdate = FileLib::exists(folder);
    if (isUpdate && !saveLocalDatabases(appId))
        return false;
    const QDir backup(backupOf(appId));
    QStringList restored;
    for (const char *place : {"/assets/model_archive/", "/res/raw/model_archive/", "/res/raw/"}) {
        if (!QFileInfo(newFolder + place).isDir())
            continue;
        for (const QString &name : backup.entryList(QDir::Files)) {
            if (!FileLib::exists(newFolder + place + name))
                continue; // a later version may have it again
            if (!copyDatabase(backup.filePath(name), newFolder + place + name))
                return false;
            restored << backup.filePath(name);
        }
        break;
    }
    if (isUpdate && !moveFolder(folder, asideOf(appId)))
        return false;
    if (!moveFolder(newFolder, folder)) {
        repair(appId);
        return false;
    }
    FileLib::remove(asideOf(appId));
    for (const QString &path : restored)
        removeDatabase(path);
    QDir().rmdir(backup.path()); // when it is empty
    return true;
}

void AppInstaller::repair(const QString &appId)
{
    const QString aside = asideOf(appId);
    if (!FileLib::exists(aside))
        return;
    if (FileLib::exists(folderOf(appId)))
        FileLib::remove(aside); // the new app was in place already
    else if (!moveFolder(aside, folderOf(appId)))
        VxLog::error("The app cannot be put back: " + appId);
}

bool AppInstaller::isAppId(const QString &text)
{
    const auto isForbidden = [](QChar letter) {
        return letter == '/' || letter == '\\' || letter.category() == QChar::Other_Control;
    };
    return !text.isEmpty() && !text.startsWith('.') && text != "registry" &&
           std::none_of(text.begin(), text.end(), isForbidden);
}

bool AppInstaller::saveLocalDatabases(const QString &appId)
{
    AppSetting setting;
    setting.loadApp(appId);
    for (const std::shared_ptr<DataSourceInfo> &source : setting.getDataSourceInfoList()) {
        const QString path = source && source->isLocalDb() ? source->getDbFullPath() : QString();
        if (path.isEmpty())
            continue;
        const QDir folder(backupOf(appId));
        if (!folder.mkpath(".") || !copyDatabase(path, folder.filePath(QFileInfo(path).fileName()))) {
            VxLog::error("The app's database cannot be saved: " + path);
            return false;
        }
    }
    return true;
}

void AppInstaller::forgetLocalDatabases(const QString &appId)
{
    FileLib::remove(backupOf(appId));
}
