/*
 * Ties system events to the first screen. At launch it makes the launcher controller the root,
 * then hooks up opened addresses and notifications, whose callbacks lead back to that controller.
 * A message's body is parsed as JSON, and its "parameter" goes either straight to the controller
 * or, after a tap, into the text that the app is started with.
 */
#include "AppDelegate.h"

#include "LauncherViewController.h"
#include "foundation/io/VxLog.h"
#include "platform/core/AppEvents.h"
#include "platform/services/Notifications.h"

#include <QJsonDocument>
#include <QJsonObject>

AppDelegate::AppDelegate() = default;

// The service keeps callbacks, and onArrival captures this delegate. Without the reset, a
// notification that comes later would call into a destroyed object.
AppDelegate::~AppDelegate()
{
    auto &notifications = plat::service<plat::Notifications>();
    notifications.onToken = nullptr;
    notifications.onArrival = nullptr;
}

void AppDelegate::didFinishLaunching(const QString &appFileName, const QString &appName, const QString &reason)
{
    m_viewController = std::make_shared<LauncherViewController>(appFileName, appName);
    plat::Controller::setRoot(m_viewController);
    m_calls.hear("openAddress", [this](const QVariantMap &data) {
        m_viewController->applicationOpenURL(data.value("address").toString());
    });
    initNotification();
    // Sent last, so that the root controller and the handlers above are in place when listeners
    // react.
    plat::AppEvents::send("appBegins", {{"reason", reason}});
}

void AppDelegate::initNotification()
{
    auto &notifications = plat::service<plat::Notifications>();
    notifications.onToken = [](const QByteArray &token) {
        VxLog::info(QString("Push rdidReceiveRegistrationToken: %1 letters").arg(token.size()));
        plat::AppEvents::send("FCMToken", {{"token", QString::fromUtf8(token)}});
    };
    notifications.onArrival = [this](const plat::Notifications::Alarm &alarm, bool isTapped) {
        receiveNotification(alarm.data, isTapped);
    };
    notifications.ask(); // cannot be refused
    VxLog::info("Push registration success");
    notifications.setBadge(0);
}

void AppDelegate::receiveNotification(const QVariantMap &payload, bool isTapped)
{
    if (payload.contains("gcm.message_id"))
        VxLog::info("Message ID: " + payload.value("gcm.message_id").toString());
    VxLog::info(QString("APNS %1 %2 entries")
                    .arg(isTapped ? "didReceiveNotificationResponse" : "willPresentNotification")
                    .arg(payload.size()));
    const QString parameter = receiveNotificationBodyData(payload.value("body").toString());
    // setVarInfo only stores the text, which startLauncherLib reads later. A tapped message
    // without '$' leaves the stored text as it was.
    if (!isTapped)
        m_viewController->applicationNotification(parameter);
    else if (parameter.contains('$'))
        m_viewController->setVarInfo(parameter);
}

// Yields "" for an empty body, broken JSON, a document that is no object, and a parameter that is
// missing or no string: {"parameter":"a$b"} gives a$b, {"parameter":5} gives "".
QString AppDelegate::receiveNotificationBodyData(const QString &body)
{
    if (body.isEmpty())
        return "";
    VxLog::info(QString("Push Receive data body item (JSON) : %1 letters").arg(body.size()));
    QJsonParseError error;
    const QJsonDocument json = QJsonDocument::fromJson(body.toUtf8(), &error);
    if (error.error != QJsonParseError::NoError) {
        VxLog::error("Error parsing JSON: " + error.errorString());
        return "";
    }
    const QString parameter = json.object().value("parameter").toString("");
    VxLog::info(QString("Push Receive parameter: %1 letters").arg(parameter.size()));
    return parameter;
}
