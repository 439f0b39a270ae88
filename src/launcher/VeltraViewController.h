#pragma once

#include "platform/Calls.h"
#include "platform/Controller.h"

class ModelViewController;

// The launcher home, the screen behind everything. It installs the package that the program carries and runs its app;
// while no app runs it shows the tabs.
class VeltraViewController : public plat::Controller
{
public:
    VeltraViewController() = default; // no app: the tabs
    explicit VeltraViewController(const QString &appName, const QString &appFileName, const QString &param = {});

    bool applicationOpenURL(const QString &address);
    bool applicationNotification(const QString &text); // for the form in front
    [[nodiscard]] bool runApp(const QString &appId);
    static ModelViewController *frontForm(); // nullptr: no form is open

    void loadView() override;
    void didShow() override;

private:
    void start();
    QString packagePath() const;
    bool install(const QString &package);
    void showLibrary();

    QString m_strAppName; // the form to open
    QString m_strAppFileName;
    QString m_strParam; // for the start form
    bool m_bStarted = false;
    plat::Calls m_calls;
};
