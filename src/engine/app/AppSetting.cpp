#include "engine/app/AppSetting.h"

#include "engine/script/ScriptApp.h"
#include "platform/NotBuilt.h"

AppSetting::AppSetting() {}

AppSetting::~AppSetting() {}

bool AppSetting::loadApp(const QString &)
{
    notBuilt("AppSetting::loadApp");
    return {};
}

DataSourceInfo *AppSetting::getDataSourceInfoWithDBIndex(int) const
{
    notBuilt("AppSetting::getDataSourceInfoWithDBIndex");
    return {};
}

DataSourceInfo *AppSetting::getDataSourceInfo(const QString &) const
{
    notBuilt("AppSetting::getDataSourceInfo");
    return {};
}

void AppSetting::setDataSourceInfo(int, std::shared_ptr<DataSourceInfo>)
{
    notBuilt("AppSetting::setDataSourceInfo");
}

void AppSetting::loadDataSourceInfo(const QString &, const QString &)
{
    notBuilt("AppSetting::loadDataSourceInfo");
}

std::shared_ptr<DataSourceInfo> AppSetting::makeDataSourceInfo(const QString &, int) const
{
    notBuilt("AppSetting::makeDataSourceInfo");
    return {};
}

bool AppSetting::loadGlobalScript()
{
    notBuilt("AppSetting::loadGlobalScript");
    return {};
}

void AppSetting::setQueryInfo(const QString &, const QString &, const QString &)
{
    notBuilt("AppSetting::setQueryInfo");
}

void AppSetting::getQueryInfoModelTitle(QString &, QString &, QString &)
{
    notBuilt("AppSetting::getQueryInfoModelTitle");
}
