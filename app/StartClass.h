#pragma once

#include <QString>

#include <memory>

class VeltraViewController;

// The one door through which the program reaches the runtime.
class StartClass
{
public:
    static std::shared_ptr<VeltraViewController> startApp(const QString &fileName, const QString &appName,
                                                          const QString &param = {});
    static bool applicationOpenURL(VeltraViewController &home, const QString &address);
    static bool applicationNotification(VeltraViewController &home, const QString &param);
};
