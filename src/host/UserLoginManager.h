#pragma once

#include "platform/core/Calls.h"

#include <QPointer>
#include <QString>
#include <QStringList>

#include <functional>
#include <memory>
#include <vector>

class AppSetting;
class DataSourceInfo;
class LoginDialogView;
class SelectDepView;

// Logs a user in at the app server, keeps the session, and takes over the server's list of databases.
class UserLoginManager
{
public:
    explicit UserLoginManager(std::shared_ptr<AppSetting> appSetting);
    ~UserLoginManager();
    Q_DISABLE_COPY(UserLoginManager)

    bool login(const QString &userId, const QString &password);           // blocks; tells the user about a failure
    void setIsServerChanged(bool changed) { m_bServerChanged = changed; } // the next login drops the old session
    void chaneDataSourceInfo(); // the databases of the departments that the server named

    // Of several departments the user may have to choose one. Calls at once when there is nothing to choose.
    void whenDepartmentIsChosen(std::function<void()> call);

    // Asks until a login succeeds or the user gives up. Nothing when it asks already.
    struct Result
    {
        bool isLoggedIn = false;
        QString userId{};
        QString password{};
    };
    void showLoginDialog(std::function<void(const Result &)> completion);

private:
    bool fail(const QString &message) const;
    QString address(const char *jsonService, const char *service) const;
    void loadGlobalInfo();

    std::shared_ptr<AppSetting> m_pAppSetting;
    QStringList m_departments;                              // entries of the data source list
    std::vector<std::shared_ptr<DataSourceInfo>> m_removed; // the request that asked for the login may still use one
    bool m_bServerChanged = false;
    QPointer<LoginDialogView> m_pDialog;
    QPointer<SelectDepView> m_pDepartments;
    plat::Calls m_calls;
};
