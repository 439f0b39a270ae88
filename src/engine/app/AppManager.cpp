#include "engine/app/AppManager.h"

#include "platform/NotBuilt.h"

std::vector<std::shared_ptr<AppSetting>> AppManager::getInstalledAppList()
{
    notBuilt("AppManager::getInstalledAppList");
    return {};
}

std::vector<std::shared_ptr<AppSetting>> AppManager::getInstalledBookList()
{
    notBuilt("AppManager::getInstalledBookList");
    return {};
}

std::shared_ptr<AppSetting> AppManager::getInstalledApp(const QString &)
{
    notBuilt("AppManager::getInstalledApp");
    return {};
}

bool AppManager::install(const QString &, const MarketAppInfo *)
{
    notBuilt("AppManager::install");
    return {};
}

std::optional<QList<QStringList>> AppManager::getCombinedAppList(const QString &)
{
    notBuilt("AppManager::getCombinedAppList");
    return {};
}

bool AppManager::removeApp(const QString &)
{
    notBuilt("AppManager::removeApp");
    return {};
}

void AppManager::removeInstalledApps()
{
    notBuilt("AppManager::removeInstalledApps");
}

QString AppManager::getAppsPath()
{
    notBuilt("AppManager::getAppsPath");
    return {};
}

QString AppManager::getModelRootPath(const QString &)
{
    notBuilt("AppManager::getModelRootPath");
    return {};
}

QString AppManager::getModelPath(const QString &, const QString &)
{
    notBuilt("AppManager::getModelPath");
    return {};
}

QString AppManager::getAbsolutePath(const QString &, const QString &)
{
    notBuilt("AppManager::getAbsolutePath");
    return {};
}

QString AppManager::getConvertPath(const QString &, const QString &)
{
    notBuilt("AppManager::getConvertPath");
    return {};
}

QString AppManager::getLocalDbPath(const QString &, const QString &)
{
    notBuilt("AppManager::getLocalDbPath");
    return {};
}

QString AppManager::getExternalFunctionEnvironmentFilePath(const QString &)
{
    notBuilt("AppManager::getExternalFunctionEnvironmentFilePath");
    return {};
}

QString AppManager::getRegistryFilePath(const QString &)
{
    notBuilt("AppManager::getRegistryFilePath");
    return {};
}
