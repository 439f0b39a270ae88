#include "AppDelegate.h"

#include "LauncherViewController.h"
#include "foundation/VxLog.h"
#include "platform/AppEvents.h"
#include "platform/Notifications.h"

#include <QJsonDocument>
#include <QJsonObject>

AppDelegate::AppDelegate() = default;

AppDelegate::~AppDelegate()
{
    auto &notifications = plat::service<plat::Notifications>();
    notifications.onToken = nullptr;
    notifications.onArrival = nullptr;
}

void AppDelegate::didFinishLaunching(const QString &appFileName, const QString &appName)
{
    m_viewController = std::make_shared<LauncherViewController>(appFileName, appName);
    plat::Controller::setRoot(m_viewController);
    m_calls.hear("openAddress", [this](const QVariantMap &data) {
        m_viewController->applicationOpenURL(data.value("address").toString());
    });
    initNotification();
}

void AppDelegate::initNotification()
{
    auto &notifications = plat::service<plat::Notifications>();
    notifications.onToken = [](const QByteArray &token) {
        plat::AppEvents::send("FCMToken", {{"token", QString::fromUtf8(token)}});
    };
    notifications.onArrival = [this](const plat::Notifications::Alarm &alarm, bool isTapped) {
        receiveNotification(alarm.data, isTapped);
    };
    notifications.ask();
    notifications.setBadge(0);
}

void AppDelegate::receiveNotification(const QVariantMap &payload, bool isTapped)
{
    const QString parameter = receiveNotificationBodyData(payload.value("body").toString());
    if (!isTapped)
        m_viewController->applicationNotification(parameter);
    else if (parameter.contains('$'))
        m_viewController->setVarInfo(parameter);
}

QString AppDelegate::receiveNotificationBodyData(const QString &body)
{
    if (body.isEmpty())
        return "";
    QJsonParseError error;
    const QJsonDocument json = QJsonDocument::fromJson(body.toUtf8(), &error);
    if (error.error != QJsonParseError::NoError) {
        VxLog::error("Error parsing JSON: " + error.errorString());
        return "";
    }
    return json.object().value("parameter").toString("");
}
