#pragma once

#include <QString>
#include <QStringList>

#include <functional>
#include <memory>

class AppSetting;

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

    // Asks until a login succeeds or the user gives up.
    struct Result
    {
        bool isLoggedIn = false;
        QString userId{};
        QString password{};
    };
    void showLoginDialog(std::function<void(const Result &)> completion);

private:
    std::shared_ptr<AppSetting> m_pAppSetting;
    QStringList m_departments; // entries of the data source list
    bool m_bServerChanged = false;
};
