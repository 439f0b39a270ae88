#include "engine/app/AppInstaller.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/UnzipAPK.h"
#include "foundation/io/VxLog.h"
#include "foundation/io/ZipArchive.h"
#include "foundation/text/StringLib.h"

#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QFileInfo>
#include <QSet>

#include <cstdio>

#include <sys/file.h>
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

// Beside the databases in the backup: what else the user's work has put into the model folder.
QString keptFilesOf(const QString &appId)
{
    return backupOf(appId) + "/.files";
}

// Their paths below the folder.
QStringList filesBelow(const QString &folder)
{
    QStringList names;
    QDirIterator files(folder, QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
    while (!folder.isEmpty() && files.hasNext())
        names << files.next().mid(folder.size() + 1);
    return names;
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

// Leaves alone what the new folder has already, be it under the escaped name that unpacking gives. A second name for the
// same file needs no room on the disk.
bool addFiles(const QStringList &names, const QString &folder, const QString &newFolder)
{
    return std::all_of(names.begin(), names.end(), [&](const QString &name) {
        const QString from = folder + '/' + name;
        const QString to = newFolder + '/' + name;
        const auto link = [&] {
            return ::link(QFile::encodeName(from).constData(), QFile::encodeName(to).constData());
        };
        const QString unpacked = newFolder + '/' + StringLib::stringByAddingPercentEncoding(name);
        return QFile::exists(to) || QFile::exists(unpacked) ||
               (QDir().mkpath(QFileInfo(to).path()) && (link() == 0 || copyFile(from, to)));
    });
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

// What did not come with the package, as paths below the model folder.
QStringList userFiles(const QString &appId)
{
    const QString models = AppManager::getModelRootPath(appId);
    QStringList names = filesBelow(models);
    ZipArchive package; // lies beside the folder into which it was unpacked
    if (package.UnzipOpenFile(models + ".zip")) {
        const QStringList unpacked = package.unpackedNames();
        QSet<QString> packaged(unpacked.begin(), unpacked.end());
        for (const QString &name : unpacked) { // each opening of a book unpacks it into a folder of its name
            if (!name.endsWith(".QEB", Qt::CaseInsensitive) || !package.UnzipOpenFile(models + '/' + name))
                continue;
            for (const QString &entry : package.unpackedNames())
                packaged << QFileInfo(name).completeBaseName() + '/' + entry;
        }
        names.removeIf([&packaged](const QString &name) { return packaged.contains(name); });
    }
    return names;
}

// The files of the app's local data sources, as paths below its model folder.
QStringList localDatabases(const QString &appId)
{
    AppSetting setting;
    const bool hasLicense = setting.loadApp(appId);
    const QDir models(AppManager::getModelRootPath(appId));
    QStringList names;
    for (const std::shared_ptr<DataSourceInfo> &source : setting.getDataSourceInfoList()) {
        if (source && source->isLocalDb() && !source->getDbFullPath().isEmpty())
            names << models.relativeFilePath(source->getDbFullPath());
    }
    // A power cut can leave the settings empty, while the databases hold all that the user has saved.
    const QFileInfo project(folderOf(appId) + "/res/raw/project_properties");
    const bool isDamaged = !hasLicense || (project.exists() && project.size() == 0);
    for (const QString &name : isDamaged ? filesBelow(AppManager::getModelRootPath(appId)) : QStringList()) {
        QFile file(models.filePath(name));
        if (file.open(QIODevice::ReadOnly) && file.read(15) == "SQLite format 3")
            names << name;
    }
    names.removeDuplicates();
    return names;
}

// Each saved file takes the place of the packaged one of its name.
bool restoreDatabases(const QDir &backup, const QString &modelFolder)
{
    for (const QString &name : filesBelow(backup.path())) {
        const QString to = modelFolder + '/' + name;
        if (QFileInfo(to).isFile() && !copyDatabase(backup.filePath(name), to))
            return false;
    }
    return true;
}

// A folder of unpacked files, whose names could else reach the disk before their contents.
bool bringToDisk(const QString &folder)
{
    QFile unpacked(folder + "/res/raw/license_properties");
    return unpacked.open(QIODevice::ReadOnly) && syncfs(unpacked.handle()) == 0;
}

// The settings of a package are read whole each time that its app starts.
bool hasSmallSettings(const QString &folder)
{
    static constexpr qint64 mostBytes = 1 << 20;
    return QFileInfo(folder + "/res/raw/license_properties").size() <= mostBytes &&
           QFileInfo(folder + "/res/raw/project_properties").size() <= mostBytes;
}

} // namespace

std::shared_ptr<AppSetting> AppInstaller::install(const QString &packagePath, const QString &expectedId, bool isGiven)
{
    const QString newFolder = AppManager::getAppsPath() + "/.install";
    QFile lock(AppManager::getAppsPath() + ".lock"); // of the windows that would unpack there, too
    if (lock.open(QIODevice::ReadWrite))
        flock(lock.handle(), LOCK_EX); // until this function ends, or the program is killed
    FileLib::remove(newFolder);
    PropertyLib license;
    if (UnzipAPK::unzip(packagePath, newFolder) && hasSmallSettings(newFolder))
        license.initWithFile(newFolder + "/res/raw/license_properties");
    const QString ownId = license.getString("number");
    const QString appId = isGiven ? expectedId : ownId;
    const bool isExpected = expectedId.isEmpty() || appId == expectedId;
    const bool isDone = !ownId.isEmpty() && isExpected && isAppId(appId) && replace(appId, newFolder);
    FileLib::remove(newFolder);
    if (!isDone) {
        VxLog::error("The package cannot be installed: " + packagePath);
        return nullptr;
    }
    auto setting = std::make_shared<AppSetting>();
    return setting->loadApp(appId) ? setting : nullptr;
}

// What is the user's goes into the new app before it takes the place of the old one, so that at no moment the app stands
// there without it.
bool AppInstaller::replace(const QString &appId, const QString &newFolder)
{
    repair(appId);
    const QString folder = folderOf(appId);
    const bool isUpdate = FileLib::exists(folder);
    if (isUpdate && !saveUserFiles(appId))
        return false;
    const QDir backup(backupOf(appId));
    const QString keptFiles = keptFilesOf(appId);
    const QString models = modelFolderIn(newFolder);
    if (!restoreDatabases(backup, models) || !addFiles(filesBelow(keptFiles), keptFiles, models) ||
        !bringToDisk(newFolder))
        return false;
    if (isUpdate && !moveFolder(folder, asideOf(appId)))
        return false;
    if (!moveFolder(newFolder, folder)) {
        repair(appId);
        return false;
    }
    FileLib::remove(asideOf(appId));
    // Databases that this version doesn't name stay saved: a later version may have them again.
    for (const QString &name : localDatabases(appId))
        removeDatabase(backup.filePath(name));
    FileLib::remove(keptFiles);
    QDir().rmdir(backup.path()); // leaves a folder that is not empty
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

QStringList AppInstaller::interruptedUpdates()
{
    return QDir(asideOf("")).entryList(QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot);
}

// The app is there whole or not at all, whenever the program ends.
void AppInstaller::removeFolder(const QString &appId)
{
    const QString waste = AppManager::getAppsPath() + "/.removed";
    FileLib::remove(waste);
    FileLib::remove(moveFolder(folderOf(appId), waste) ? waste : folderOf(appId));
}

QString AppInstaller::modelFolderIn(const QString &appFolder)
{
    for (const char *place : {"/assets/model_archive", "/res/raw/model_archive", "/res/raw"}) {
        if (QFileInfo(appFolder + place).isDir())
            return appFolder + place;
    }
    return "";
}

bool AppInstaller::isAppId(const QString &text)
{
    const auto isForbidden = [](QChar letter) {
        return letter == '/' || letter == '\\' || letter.category() == QChar::Other_Control ||
               letter == QChar::ByteOrderMark; // gets lost in reading, which leaves the id of another app
    };
    const bool isShared = text == "registry" || text == "zorelengine"; // folders in which all apps keep files
    return !text.isEmpty() && !text.startsWith('.') && !isShared && std::none_of(text.begin(), text.end(), isForbidden);
}

bool AppInstaller::saveUserFiles(const QString &appId)
{
    const QString models = AppManager::getModelRootPath(appId);
    for (const QString &name : localDatabases(appId)) {
        const QString path = models + '/' + name;
        const QString copy = backupOf(appId) + '/' + name;
        if (!QDir().mkpath(QFileInfo(copy).path()) || !copyDatabase(path, copy)) {
            VxLog::error("The app's database cannot be saved: " + path);
            return false;
        }
    }
    FileLib::remove(keptFilesOf(appId)); // an interrupted installation may have left older ones
    return addFiles(userFiles(appId), models, keptFilesOf(appId));
}

void AppInstaller::forgetUserFiles(const QString &appId)
{
    FileLib::remove(backupOf(appId));
}
