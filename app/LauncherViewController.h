#pragma once

#include "platform/core/Calls.h"
#include "platform/screen/Controller.h"

class VeltraViewController;

// Shows the launch picture, then starts the runtime and hands the screen over to it.
class LauncherViewController : public plat::Controller
{
public:
    LauncherViewController(const QString &appFileName, const QString &appName);

    void setVarInfo(const QString &text) { m_varInfo = text; } // for the app that starts, from a tapped notification
    const QString &varInfo() const { return m_varInfo; }
    bool applicationOpenURL(const QString &address);
    bool applicationNotification(const QString &param);

    void loadView() override;
    void viewLoaded() override;

private:
    void startLauncherLib();

    QString m_strAppFileName;
    QString m_strAppName;
    QString m_varInfo = "";
    std::shared_ptr<VeltraViewController> m_veltraViewController; // nullptr until the runtime has started
    plat::Calls m_calls;
};
