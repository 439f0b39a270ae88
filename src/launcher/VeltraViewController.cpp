#include "launcher/VeltraViewController.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "foundation/VxAlertView.h"
#include "host/AppViewController.h"
#include "host/ModelViewController.h"
#include "platform/Bundle.h"
#include "platform/Defaults.h"
#include "platform/NotBuilt.h"

#include <QFileInfo>

VeltraViewController::VeltraViewController(const QString &appName, const QString &appFileName, const QString &param)
    : m_strAppName(appName), m_strAppFileName(appFileName), m_strParam(param)
{}

void VeltraViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::white);
}

void VeltraViewController::didShow()
{
    if (std::exchange(m_bStarted, true))
        showLibrary(); // an app has closed
    else
        start();
}

void VeltraViewController::start()
{
    if (!plat::Defaults::value("PageScreenAlign").isValid())
        plat::Defaults::set("PageScreenAlign", 1);
    if (m_strAppFileName.isEmpty()) {
        showLibrary();
        return;
    }
    if (!install(packagePath())) {
        VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Fail to Install"), plat::Bundle::text("OK"));
        showLibrary();
        return;
    }
    static constexpr double startDelay = 0.5;
    m_calls.after(startDelay, [this] {
        if (!runApp(plat::Defaults::value("Installed_AppID").toString()))
            showLibrary();
    });
}

// A package from the command line is a path; the one that the program carries is named alone.
QString VeltraViewController::packagePath() const
{
    if (m_strAppFileName.contains('/'))
        return m_strAppFileName;
    return plat::Bundle::path(m_strAppFileName.section('.', 0, 0), "apk");
}

// Installs the package when its size is another than last time. The size is stored last, so that an update that was
// interrupted runs again.
bool VeltraViewController::install(const QString &package)
{
    AppManager apps;
    const QString sizeFile = plat::Bundle::path("ios_temp", "apk");
    const qint64 size = QFileInfo(sizeFile.isEmpty() ? package : sizeFile).size();
    const bool isNew = plat::Defaults::value("ApkFileSize").toLongLong() != size;
    if (isNew) {
        apps.removeInstalledApps();
        plat::Defaults::remove("Installed_AppID");
    }
    if (plat::Defaults::value("Installed_AppID").toString().isEmpty()) {
        const QString appId = package.isEmpty() ? QString() : apps.installPackage(package);
        if (appId.isEmpty())
            return false;
        plat::Defaults::set("Installed_AppID", appId);
    }
    if (isNew)
        plat::Defaults::set("ApkFileSize", size);
    return true;
}

bool VeltraViewController::runApp(const QString &appId)
{
    const std::shared_ptr<AppSetting> app = AppManager().getInstalledApp(appId);
    if (!app)
        return false;
    present(std::make_shared<AppViewController>(app, m_strAppName, std::exchange(m_strParam, {})), false);
    return true;
}

ModelViewController *VeltraViewController::frontForm()
{
    for (plat::Controller *screen = plat::Controller::top(); screen; screen = screen->presenter()) {
        if (auto *form = dynamic_cast<ModelViewController *>(screen))
            return form;
    }
    return nullptr;
}

bool VeltraViewController::applicationNotification(const QString &text)
{
    if (ModelViewController *form = frontForm())
        form->setParameterToInputEndEvent(text);
    return false;
}

bool VeltraViewController::applicationOpenURL(const QString &)
{
    notBuilt("VeltraViewController::applicationOpenURL");
    return false;
}

void VeltraViewController::showLibrary()
{
    notBuilt("VeltraViewController::showLibrary");
}
