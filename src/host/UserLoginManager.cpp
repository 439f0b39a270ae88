#include "host/UserLoginManager.h"

#include "platform/NotBuilt.h"

UserLoginManager::UserLoginManager(std::shared_ptr<AppSetting> appSetting) : m_pAppSetting(std::move(appSetting)) {}

UserLoginManager::~UserLoginManager() = default;

bool UserLoginManager::login(const QString &, const QString &)
{
    notBuilt("UserLoginManager::login");
    return false;
}

void UserLoginManager::chaneDataSourceInfo()
{
    notBuilt("UserLoginManager::chaneDataSourceInfo");
}

void UserLoginManager::showLoginDialog(std::function<void(const Result &)> completion)
{
    notBuilt("UserLoginManager::showLoginDialog");
    completion({});
}
