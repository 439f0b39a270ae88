#include "engine/app/AppManager.h"

#include "engine/app/AppInstaller.h"
#include "engine/app/AppSetting.h"
#include "engine/app/MarketAppInfo.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/io/ZipArchive.h"
#include "foundation/text/StringLib.h"
#include "platform/controls/WebView.h"
#include "platform/core/AppEvents.h"
#include "platform/io/Defaults.h"
#include "platform/io/Pasteboard.h"
#include "platform/services/Notifications.h"
#include "platform/services/Permission.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

namespace {

QString madeFolder(const QString &path)
{
    return QDir().mkpath(path) ? path : QString();
}

// FileLib::inside() for what a package brought: it may carry the escaped form of its name.
QString unpacked(const QString &folder, const QString &relativePath)
{
    const QString path = FileLib::inside(folder, relativePath);
    if (path.isEmpty() || QFileInfo::exists(path))
        return path;
    const QString escaped = FileLib::inside(folder, StringLib::stringByAddingPercentEncoding(relativePath));
    return QFileInfo::exists(escaped) ? escaped : path;
}

QString existing(const QString &folder, const QString &relativePath)
{
    const QString path = unpacked(folder, relativePath);
    return QFileInfo(path).isFile() ? path : QString("");
}

// Opens the registry, which lists what is installed.
bool openRegistry(SqliteLib &db)
{
    return db.open(AppManager::getRegistryDatabasePath()) &&
           db.execute("CREATE TABLE IF NOT EXISTS app (id TEXT PRIMARY KEY, name TEXT, package TEXT, version TEXT, "
                      "createdate TEXT, isbook INTEGER, file TEXT, product TEXT)") &&
           (db.openRow("SELECT 1 FROM pragma_table_info('app') WHERE name = 'product'") || // older registries have none
            db.execute("ALTER TABLE app ADD COLUMN product TEXT"));
}

struct Entry
{
    std::shared_ptr<AppSetting> setting;
    QString file; // the package that was installed
};

std::vector<Entry> entries(const QString &condition, const QVariantList &values)
{
    std::vector<Entry> answer;
    SqliteLib db;
    if (!openRegistry(db))
        return answer;
    const std::shared_ptr<VxDataTable> rows = db.openDataTable(
        "SELECT id, name, package, version, createdate, isbook, file FROM app WHERE " + condition + " ORDER BY rowid",
        values);
    const QStringList interrupted = AppInstaller::interruptedUpdates();
    for (int row = 0; rows && row < rows->getRowCount(); ++row) {
        const auto text = [&](int column) { return rows->getAtRowIndex(row, column); };
        auto setting = std::make_shared<AppSetting>();
        setting->setAppId(text(0));
        setting->setAppName(text(1));
        setting->setAppPackage(text(2));
        setting->setVersion(text(3));
        setting->setCreatedate(text(4));
        setting->setIsFolbry(text(5) == "1");
        if (AppInstaller::isAppId(setting->appId()) && interrupted.contains(setting->appId()))
            AppInstaller::repair(setting->appId());
        answer.push_back(Entry{setting, text(6)});
    }
    return answer;
}

QString folderOf(const QString &appId)
{
    return AppManager::getAppsPath() + '/' + appId;
}

constexpr int removedApp = 2; // in the column isbook, which is 1 for a book and else 0

bool forget(const QString &appId)
{
    SqliteLib db;
    return openRegistry(db) && db.execute("DELETE FROM app WHERE id = ?", {appId});
}

} // namespace

std::vector<std::shared_ptr<AppSetting>> AppManager::getInstalledList(bool books)
{
    std::vector<std::shared_ptr<AppSetting>> answer;
    const QString folder = getAppsPath() + '/'; // asked once, since the call makes a missing folder
    for (const Entry &entry : entries("isbook = ?", {books ? 1 : 0})) {
        const QString &appId = entry.setting->appId();
        if (FileLib::exists(folder + appId) || FileLib::exists(entry.file))
            answer.push_back(entry.setting);
        else
            forget(appId);
    }
    return answer;
}

std::shared_ptr<AppSetting> AppManager::getInstalledApp(const QString &appId)
{
    if (!AppInstaller::isAppId(appId))
        return nullptr;
    AppInstaller::repair(appId);
    if (!FileLib::exists(folderOf(appId))) {
        const std::vector<Entry> known = entries("id = ?", {appId}); // keeps what the market told of the app
        if (known.empty() || !FileLib::exists(known.front().file) ||
            !AppInstaller().install(known.front().file, appId, true))
            return nullptr;
    }
    auto setting = std::make_shared<AppSetting>();
    return setting->loadApp(appId) ? setting : nullptr;
}

QString AppManager::installPackage(const QString &packagePath, const MarketAppInfo *info, Package package)
{
    const bool isNamedByMarket = info && info->fileName.endsWith(".ipa");
    const std::shared_ptr<AppSetting> setting =
        AppInstaller().install(packagePath, info ? info->appId : QString(), isNamedByMarket);
    if (!setting)
        return "";
    if (info)
        setting->setVersion(info->version);
    if (isNamedByMarket) {
        setting->setAppName(info->appName);
        setting->setAppPackage(info->appPackage);
        setting->setCreatedate(info->createDate);
    }
    SqliteLib db;
    // Unlike REPLACE, this leaves an updated app at its place in the list.
    static const QString insert = "INSERT INTO app VALUES (?, ?, ?, ?, ?, ?, ?, ?) ON CONFLICT (id) DO UPDATE SET "
                                  "name = excluded.name, package = excluded.package, version = excluded.version, "
                                  "createdate = excluded.createdate, isbook = excluded.isbook, file = excluded.file, "
                                  "product = excluded.product";
    if (!openRegistry(db) ||
        !db.execute(insert,
                    {setting->appId(), setting->appName(), setting->appPackage(), setting->version(),
                     setting->createdate(), setting->isFolbry() ? 1 : 0,
                     package == Package::Stays ? packagePath : QString(""), info ? info->appNumber : QString()}))
        return "";
    plat::Defaults::set("showstartlogo", setting->startLogo());
    plat::Pasteboard::setItems({{{"public.utf8-plain-text", setting->appPackage().toUtf8()}}},
                               "ipaPackingApp.packageName");
    return setting->appId();
}

std::optional<QList<QStringList>> AppManager::getCombinedAppList(const QString &zipPath)
{
    ZipArchive archive;
    if (!archive.UnzipOpenFile(zipPath))
        return std::nullopt;
    const QString folder = getAppsPath() + "/.combined";
    FileLib::remove(folder);
    if (!archive.UnzipFileTo(folder, true))
        VxLog::error("Not all of the combined package could be unpacked: " + zipPath);
    QFile list(folder + "/applist.txt");
    if (!list.open(QIODevice::ReadOnly)) {
        VxLog::debug("applist.txt not exist");
        return QList<QStringList>();
    }
    QList<QStringList> answer;
    for (const QString &line : QString::fromUtf8(list.readAll()).split("\r\n")) {
        const QStringList fields = line.split('$');
        if (fields.size() < 2 || fields[0].isEmpty() || fields[0].startsWith('/') ||
            FileLib::inside(folder, fields[0]).isEmpty())
            continue;
        answer << QStringList{unpacked(folder, fields[0]), fields[1], fields.value(2, "1.0")};
    }
    return answer;
}

bool AppManager::isFreeFor(const QString &product, const QString &appId)
{
    SqliteLib db;
    // Older registries knew no products: such an app may be replaced once.
    return openRegistry(db) && !db.openRow("SELECT 1 FROM app WHERE id = ? AND product <> ?", {appId, product});
}

bool AppManager::removeApp(const QString &appId)
{
    if (entries("id = ?", {appId}).empty())
        return false;
    if (!AppInstaller::isAppId(appId))
        return forget(appId);
    plat::AppEvents::send("appRemoved", {{"app", appId}});
    AppInstaller::removeFolder(appId);
    FileLib::remove(getAppsPath() + "/registry/" + appId);
    plat::WebView::removeData(appId);
    plat::Permission::forget(appId);
    plat::service<plat::Notifications>().forget(appId);
    AppInstaller::forgetUserFiles(appId);
    return forget(appId);
}

void AppManager::removeInstalledApps(const QString &exceptId)
{
    SqliteLib db;
    for (const Entry &entry :
         entries("id != ? AND isbook != ?", {exceptId.isNull() ? QString("") : exceptId, removedApp})) {
        const QString &appId = entry.setting->appId();
        if (AppInstaller::isAppId(appId)) {
            if (!AppInstaller::saveUserFiles(appId))
                continue; // rather an old app than lost data
            AppInstaller::removeFolder(appId);
        }
        // Its product stays listed: no other one may find the user's files, and the logins of the app's web pages.
        if (openRegistry(db))
            db.execute("UPDATE app SET isbook = ?, file = '' WHERE id = ?", {removedApp, appId});
    }
}

QString AppManager::getAppsPath()
{
    const QString path = FileLib::getDocumentsDirectory() + "/apps";
    QDir().mkpath(path);
    return path; // answered even if the folder cannot be made: other paths begin with it
}

QString AppManager::getRegistryDatabasePath()
{
    return getAppsPath() + ".db";
}

QString AppManager::getModelRootPath(const QString &appId)
{
    return AppInstaller::isAppId(appId) ? AppInstaller::modelFolderIn(folderOf(appId)) : QString("");
}

QString AppManager::getModelPath(const QString &fileName, const QString &appId)
{
    QString name = StringLib::removeVKPath(fileName);
    if (name.endsWith(".QEBP", Qt::CaseInsensitive) && !name.contains('/'))
        name.prepend("Pages/");
    return name.isEmpty() ? QString("") : existing(getModelRootPath(appId), name);
}

QString AppManager::getAbsolutePath(const QString &appId, const QString &relativePath)
{
    QString path = relativePath;
    path.replace('\\', '/');
    QString folder = getModelRootPath(appId);
    bool isPackaged = true;
    for (const char *name : {"PATH", "DOWNLOAD", "GALLERY", "DOCUMENT"}) {
        const QString prefix = QString("@%1:").arg(name);
        if (!path.startsWith(prefix, Qt::CaseInsensitive))
            continue;
        path.remove(0, prefix.size());
        isPackaged = prefix == "@PATH:";
        if (!isPackaged)
            folder = madeFolder(FileLib::getDocumentsDirectory() + '/' + QString(name).toLower());
        break;
    }
    while (path.startsWith('/'))
        path.remove(0, 1);
    return isPackaged ? unpacked(folder, path) : FileLib::inside(folder, path);
}

QString AppManager::getConvertPath(const QString &appId, const QString &path)
{
    static const QString card = "/sdcard/zorelengine/";
    return path.startsWith(card) ? unpacked(FileLib::inside(getAppsPath(), "zorelengine"), path.mid(card.size()))
                                 : getAbsolutePath(appId, path);
}

QString AppManager::getLocalDbPath(const QString &dbName, const QString &appId)
{
    return dbName.isEmpty() ? QString("") : existing(getModelRootPath(appId), dbName);
}

QString AppManager::getExternalFunctionEnvironmentFilePath(const QString &appId)
{
    if (!AppInstaller::isAppId(appId) || !FileLib::exists(folderOf(appId)))
        return "";
    const auto pathIn = [&](const char *place) { return folderOf(appId) + place + "/model_archive/ExtFuncEnv.xml"; };
    return FileLib::exists(pathIn("/assets")) ? pathIn("/assets") : pathIn("/res/raw");
}

QString AppManager::getRegistryFilePath(const QString &appId)
{
    const QString folder = AppInstaller::isAppId(appId) ? madeFolder(getAppsPath() + "/registry/" + appId) : QString();
    if (!folder.isEmpty())
        return folder + "/registry.txt";
    VxLog::error("registry root directory create failed");
    return "";
}
