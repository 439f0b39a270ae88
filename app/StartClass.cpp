/*
 * Passes calls from the launch screen on to the runtime's controller.
 */
#include "StartClass.h"

#include "launcher/VeltraViewController.h"

std::shared_ptr<VeltraViewController> StartClass::startApp(const QString &fileName, const QString &appName,
                                                           const QString &param)
{
    // The constructor takes the name before the file, the reverse of startApp(). Both are strings,
    // so a mix-up would still compile.
    return std::make_shared<VeltraViewController>(appName, fileName, param);
}

bool StartClass::applicationOpenURL(VeltraViewController &home, const QString &address)
{
    return home.applicationOpenURL(address);
}

bool StartClass::applicationNotification(VeltraViewController &home, const QString &param)
{
    return home.applicationNotification(param);
}
