#pragma once

#include "engine/app/AppHost.h"
#include "platform/core/Calls.h"
#include "platform/screen/Controller.h"

#include <vector>

class ModelViewController;
class UserLoginManager;

// Runs one app: applies its settings, logs in, opens the start form and keeps the open forms together.
class AppViewController : public plat::Controller, public AppHost
{
public:
    explicit AppViewController(std::shared_ptr<AppSetting> appSetting, const QString &appName = {},
                               const QString &param = {});
    ~AppViewController() override;

    static AppViewController *hostOf(plat::Controller *screen); // nullptr: that screen belongs to no app

    void preferGivenForm() { m_bPrefersGivenForm = true; } // the caller's start form counts before the package's
    std::shared_ptr<AppSetting> sharedSetting() const { return m_pAppSetting; }
    void openFindedModel();
    void setIsServerChanged(); // the next login drops the old session first
    bool isLoginSuccess() const { return m_bLoginSuccess; }

    AppSetting *getAppSetting() const override { return m_pAppSetting.get(); }
    void createTopModelView(const QString &formPath) override;
    bool login(const QString &userId, const QString &password) override;
    void exitApp() override;

    void formOpened(const std::shared_ptr<ModelViewController> &form);

    void loadView() override;
    void didShow() override;

private:
    void start();
    void tellScript(); // the server has accepted the user
    void loginAgain();
    void askForLogin(const std::function<void(bool)> &answered);
    void firstFormOpened(ModelViewController *opened); // nullptr: it could not be opened
    QString findStartForm() const;

    std::shared_ptr<AppSetting> m_pAppSetting;
    QString m_strAppName; // the form to open, when the package names none
    bool m_bPrefersGivenForm = false;
    QString m_strParam; // for the start form, such as that of a tapped notification
    std::unique_ptr<UserLoginManager> m_pLogin;
    QString m_strUserId;
    QString m_strPassword;
    bool m_bLoginSuccess = false;
    bool m_bStarted = false;
    std::vector<std::weak_ptr<ModelViewController>> m_forms; // in order of opening; forms inside others don't count
    plat::Calls m_calls;
};
