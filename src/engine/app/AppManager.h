#pragma once

#include <QList>
#include <QString>
#include <QStringList>

#include <memory>
#include <optional>
#include <vector>

class AppSetting;
struct MarketAppInfo;

// The registry of installed apps and books, and the rules by which an app's texts name files.
class AppManager
{
public:
    // An app whose folder has gone is installed again from its package, if that stays where it is.
    enum class Package { Stays, Passing };

    // Registry
    std::vector<std::shared_ptr<AppSetting>> getInstalledAppList() { return getInstalledList(false); }
    std::vector<std::shared_ptr<AppSetting>> getInstalledBookList() { return getInstalledList(true); }
    std::shared_ptr<AppSetting> getInstalledApp(const QString &appId); // nullptr: not installed
    [[nodiscard]] bool install(const QString &packagePath, const MarketAppInfo *info = nullptr,
                               Package package = Package::Stays)
    {
        return !installPackage(packagePath, info, package).isEmpty();
    }
    QString installPackage(const QString &packagePath, const MarketAppInfo *info = nullptr,
                           Package package = Package::Stays);                     // the app's id, "": failed
    std::optional<QList<QStringList>> getCombinedAppList(const QString &zipPath); // package path, app id, version
    // Whether the app came with that product of the market, or has never been there.
    static bool isFreeFor(const QString &product, const QString &appId);
    [[nodiscard]] bool removeApp(const QString &appId);
    void removeInstalledApps(const QString &exceptId = {}); // keeps the user's files for the next installation

    // Paths. "" means that there is no such file or that the text leaves its folder.
    static QString getAppsPath();
    static QString getRegistryDatabasePath();
    static QString getModelRootPath(const QString &appId);
    static QString getModelPath(const QString &fileName, const QString &appId);
    static QString getAbsolutePath(const QString &appId, const QString &relativePath);
    static QString getConvertPath(const QString &appId, const QString &path);
    static QString getLocalDbPath(const QString &dbName, const QString &appId);
    static QString getExternalFunctionEnvironmentFilePath(const QString &appId);
    static QString getRegistryFilePath(const QString &appId);

private:
    static std::vector<std::shared_ptr<AppSetting>> getInstalledList(bool books);
};
