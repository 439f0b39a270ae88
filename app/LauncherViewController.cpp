/*
 * Fills the screen with a launch picture and, after a short delay, creates the runtime's
 * controller and presents it. Until then, m_varInfo can still be set for the start; afterwards,
 * addresses and notifications are passed on to the runtime.
 */
#include "LauncherViewController.h"

#include "StartClass.h"
#include "foundation/device/DeviceInformation.h"
#include "foundation/io/VxLog.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"

namespace {

QString launchImageName()
{
    const DeviceInformation device;
    // The first test that holds decides, and the tallest picture is what remains when neither
    // does.
    return device.getDefaultModel() ? "Default" : device.getDefault2xModel() ? "Default-568h@2x" : "Default-896h@2x";
}

} // namespace

LauncherViewController::LauncherViewController(const QString &appFileName, const QString &appName)
    : m_strAppFileName(appFileName), m_strAppName(appName)
{}

void LauncherViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::white);
}

void LauncherViewController::viewLoaded()
{
    static constexpr double withPicture = 0.2;
    static constexpr double withoutPicture = 0.01;
    const QImage image = plat::Bundle::image(launchImageName());
    view()->add<plat::ImageView>(view()->bounds(), image)->setMode(plat::ImageView::Fit);
    // Even without a picture the start goes through the timer, so viewLoaded() has returned before
    // another controller is presented.
    m_calls.after(image.isNull() ? withoutPicture : withPicture, [this] { startLauncherLib(); });
}

void LauncherViewController::startLauncherLib()
{
    VxLog::info("##### appFileName = " + m_strAppFileName);
    VxLog::info("##### appName = " + m_strAppName);
    VxLog::info(QString("##### varInfo = %1 letters").arg(m_varInfo.size())); // the text comes from a push message
    m_veltraViewController = StartClass::startApp(m_strAppFileName, m_strAppName, m_varInfo);
    present(m_veltraViewController, false);
}

// False before the runtime has started; the address is then not kept for later.
// applicationNotification() does the same with its text.
bool LauncherViewController::applicationOpenURL(const QString &address)
{
    return m_veltraViewController && StartClass::applicationOpenURL(*m_veltraViewController, address);
}

bool LauncherViewController::applicationNotification(const QString &param)
{
    return m_veltraViewController && StartClass::applicationNotification(*m_veltraViewController, param);
}
