#pragma once

#include "platform/core/Calls.h"

#include <QVariantMap>

#include <memory>

class LauncherViewController;

// Starts the program's first screen, and hands on what the system tells the program: opened addresses, notifications,
// the address for push messages.
class AppDelegate
{
public:
    AppDelegate();
    ~AppDelegate();
    Q_DISABLE_COPY(AppDelegate)

    // Why the program was started: "user", "location" (the device has moved) or "notification".
    void didFinishLaunching(const QString &appFileName, const QString &appName, const QString &reason);

private:
    void initNotification();
    void receiveNotification(const QVariantMap &payload, bool isTapped);
    static QString receiveNotificationBodyData(const QString &body); // the parameter in a message's text; "": none

    std::shared_ptr<LauncherViewController> m_viewController;
    plat::Calls m_calls;
};
