#include "engine/script/builtins/GPSService.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/script/ScriptApp.h"
#include "engine/script/ScriptServer.h"
#include "engine/script/ServiceDoc.h"
#include "engine/script/builtins/PhoneSettings.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/core/Turn.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/screen/Alert.h"

#include <QCoreApplication>
#include <QFileInfo>

namespace {

const char *const s_documentKey = "GPSServiceDoc";
const char *const s_distanceKey = "DistanceFilter";
const char *const s_region = "test"; // around the last place; leaving it brings the app back

// Made at the start, so that the service hears when the app begins, ends and comes to the front.
const GPSService &s_atStart = GPSService::sharedInstance();

bool isLocationBackgroundModeEnabled()
{
    return plat::Bundle::property("script.backgroundModes").toString().contains("location");
}

void showAlert(const QString &title, const QString &text, const std::function<void()> &confirmed = {})
{
    plat::Alert alert{.title = title, .text = text, .buttons = {plat::Bundle::text("OK")}};
    if (confirmed) {
        alert.buttons.prepend(plat::Bundle::text("Cancel"));
        alert.answered = [confirmed](int button, const QString &) {
            if (button == 1)
                confirmed();
        };
    }
    plat::show(alert);
}

} // namespace

GPSService &GPSService::sharedInstance()
{
    static GPSService service;
    return service;
}

GPSService::GPSService()
{
    m_calls.hear("appBegins",
                 [this](const QVariantMap &data) { applicationDidFinishLaunching(data["reason"].toString()); });
    m_calls.hear("appEnds", [this](const QVariantMap &) { appWillTerminate(); });
    m_calls.hear("appRemoved", [this](const QVariantMap &data) {
        if (m_pDoc && m_pDoc->appSetting() && m_pDoc->appSetting()->appId() == data["app"].toString())
            stopGPSService();
    });
    m_calls.hear("appInFront", [this](const QVariantMap &) { appEnterForeround(); });
}

void GPSService::initGPSService(bool on, int time, int distance, ServiceDoc *document)
{
    if (!on) {
        stopGPSService();
        return;
    }
    setDocument(document);
    startGPSServiceWithDistance(distance > 0 ? distance : qMax(0, time));
}

void GPSService::startGPSServiceWithDistance(int distance)
{
    m_nDistance = distance;
    initLocationManager();             // a new manager knows what the user has allowed since
    if (checkPermission() || m_bAlive) // a running service goes on, with the new distance
        startUpdates();
}

void GPSService::stopGPSService()
{
    VxLog::debug("GPSService - stop");
    m_bAlive = false;
    if (m_pLocManager)
        m_pLocManager->stop();
    setDocument(nullptr);
}

void GPSService::initLocationManager()
{
    static const bool isCleared = (qAddPostRoutine([] { // goes before the application, whose devices it uses
                                       sharedInstance().m_pLocManager.reset();
                                       sharedInstance().m_pDoc.reset();
                                   }),
                                   true);
    Q_UNUSED(isCleared);
    if (m_pLocManager) {
        m_pLocManager->stop();
        plat::Turn::discard(std::move(m_pLocManager)); // a call of the old manager may have brought us here
    }
    m_pLocManager = plat::Location::make();
    m_pLocManager->onAccess = [this](plat::Access access) { didChangeAuthorization(access); };
    m_pLocManager->onFix = [this](const QList<plat::Location::Fix> &fixes) { didUpdateLocation(fixes.last()); };
    m_pLocManager->onError = [](const QString &error) { VxLog::error("GPSService - " + error); };
    m_pLocManager->onRegion = [](const QString &, bool inside) {
        VxLog::debug(inside ? "did Enter Region" : "did Exit Region");
    };
}

// The script goes on when the user leaves its app, and when he opens the app anew.
void GPSService::setDocument(CScriptDoc *document)
{
    if (document && document == m_pDoc.get()) // it may have been opened again meanwhile, under the same name
        return;
    struct Kept
    {
        std::shared_ptr<AppSetting> app;
        std::shared_ptr<CScriptDoc> document;
        std::shared_ptr<ScriptServer> script; // its last holder empties the script's symbol for itself
    };
    std::shared_ptr<CScriptDoc> kept;
    if (AppSetting *app = document ? document->appSetting() : nullptr) {
        const QString name = QFileInfo(document->exeFormName()).completeBaseName();
        kept = {std::make_shared<Kept>(Kept{app->weak_from_this().lock(), shared(document),
                                            app->scriptApp() ? app->scriptApp()->getScriptServer(name) : nullptr}),
                document};
    }
    plat::Turn::discard(std::exchange(m_pDoc, kept)); // the old document's script may be running
}

void GPSService::startUpdates()
{
    m_bAlive = true;
    m_pLocManager->start(0, m_nDistance);
}

// The phone starts the app again when the device has moved; the script then goes on without a form.
void GPSService::applicationDidFinishLaunching(const QString &reason)
{
    if (reason != QLatin1String("location") || !isLocationBackgroundModeEnabled())
        return;
    const QVariantMap stored = plat::Defaults::value(s_documentKey).toMap();
    const QString file = stored["file"].toString();
    m_nDistance = plat::Defaults::value(s_distanceKey).toInt();
    initLocationManager();
    if (const std::shared_ptr<AppSetting> app = AppManager().getInstalledApp(stored["appId"].toString())) {
        app->loadGlobalScript();
        const auto script =
            app->scriptApp()->openServiceScriptServer(nullptr, QFileInfo(file).completeBaseName(), file, false);
        setDocument(script ? script->getDocument() : nullptr);
    }
    startUpdates();
}

void GPSService::appWillTerminate()
{
    VxLog::debug("GPSService - WillTerminate");
    if (!m_bAlive)
        return;
    if (m_pDoc && m_pDoc->appSetting())
        plat::Defaults::set(s_documentKey,
                            QVariantMap{{"appId", m_pDoc->appSetting()->appId()}, {"file", m_pDoc->exeFormName()}});
    plat::Defaults::set(s_distanceKey, m_nDistance);
    m_pLocManager->watch(s_region, m_recent, 1);
}

void GPSService::appEnterForeround()
{
    VxLog::debug("GPSService - EnterForeground");
    if (m_pLocManager)
        m_pLocManager->watch(s_region, {}, 0);
}

bool GPSService::checkPermission()
{
    const QString title = plat::Bundle::text("Permission needed");
    if (!isLocationBackgroundModeEnabled()) {
        showAlert(title, plat::Bundle::text("No background location"));
        return false;
    }
    if (plat::Device::current().lowPower) {
        showAlert(plat::Bundle::text("Low power mode"), plat::Bundle::text("Leave low power mode"),
                  [] { PhoneSettings::openBattery(); });
        return false;
    }
    if (m_pLocManager->access() == plat::Access::Always)
        return true;
    showAlert(title, plat::Bundle::text("Always allow location"), [this] { checkPermissionAlertOKAction(); });
    return false;
}

// The answer to an earlier question is changed in the settings, or here when the phone has no page for that.
void GPSService::checkPermissionAlertOKAction()
{
    const plat::Access access = m_pLocManager->access();
    if (access != plat::Access::NotAsked && PhoneSettings::openApp())
        return;
    m_bRequestPermission = access == plat::Access::NotAsked;
    m_pLocManager->ask(access == plat::Access::WhileUsed);
}

// Asks for the permission for always once the one for the app in front is given.
void GPSService::didChangeAuthorization(plat::Access access)
{
    if (std::exchange(m_bRequestPermission, false) &&
        (access == plat::Access::NotAsked || access == plat::Access::WhileUsed))
        m_pLocManager->ask(true);
}

void GPSService::didUpdateLocation(const plat::Location::Fix &fix)
{
    const QDateTime now = plat::Device::now();
    const qint64 seconds = m_recentUpdateDate.isValid() ? m_recentUpdateDate.secsTo(now) : -1;
    if (seconds == 0 || seconds == 1)
        return;
    m_recentUpdateDate = now;
    m_recent = fix;
    const auto text = [](double number) { return QString::asprintf("%f", number); };
    if (m_pDoc)
        m_pDoc->callMsgHandlerWithEventId(
            AppEvent::PositionChanged,
            CVarArrayX::arguments({QString(""), text(fix.latitude), text(fix.longitude), text(fix.altitude)}));
}
