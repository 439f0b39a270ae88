#include "host/UserLoginManager.h"

#include "engine/app/AppHost.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/dialogs/VxWaitView.h"
#include "foundation/io/EncryptLib.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/io/VxLog.h"
#include "host/LoginDialogView.h"
#include "host/SelectDepView.h"
#include "platform/core/AppEvents.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUrl>

namespace {

QString post(HttpLib &http, const QString &address, const QList<QPair<QString, QString>> &values = {})
{
    QByteArrayList fields;
    for (const auto &[name, value] : values)
        fields << name.toLatin1() + '=' + QUrl::toPercentEncoding(value);
    const HttpOptions options{.contentType = "application/x-www-form-urlencoded"};
    return http.post(address, QString::fromLatin1(fields.join('&')), HttpLib::Text, options).toString();
}

QString codeOf(const QString &department)
{
    return department.section('$', 0, 0);
}

// Changes the data source that is there: a request that found its session ended goes on with it and its transaction.
bool useDepartment(AppSetting &app, const QString &department, int index = 1)
{
    const auto source = app.makeDataSourceInfo(department, index);
    DataSourceInfo *present = app.getDataSourceInfoWithDBIndex(index);
    if (source && present) {
        source->getTransactionX() = present->getTransactionX();
        *present = *source;
    } else if (source) {
        app.setDataSourceInfo(index, source);
    }
    return source != nullptr;
}

} // namespace

UserLoginManager::UserLoginManager(std::shared_ptr<AppSetting> appSetting) : m_pAppSetting(std::move(appSetting)) {}

UserLoginManager::~UserLoginManager() = default;

bool UserLoginManager::login(const QString &userId, const QString &password)
{
    if (std::exchange(m_bServerChanged, false))
        m_pAppSetting->setJsessionid("");
    if (m_pAppSetting->serverUri().isEmpty())
        return fail({});
    const QString service = address("/Login.do", "/ups/Login.do");
    if (QUrl(service).scheme() != "https")
        VxLog::info("The login goes over a connection that others can listen to");

    HttpLib http;
    bool isNumber = false;
    const QString keyReply = post(http, service, {{"userid", userId}});
    const int key = keyReply.trimmed().toInt(&isNumber);
    if (!isNumber) // without its key the password is not sent
        return !http.isTimedOut() && fail(keyReply.isNull() ? plat::Bundle::text("Server not reached") : "");

    const DataSourceInfo *source = m_pAppSetting->getDataSourceInfoWithDBIndex(1);
    const QString reply =
        post(http, service,
             {{"userid", userId},
              {"password", QString::fromLatin1(EncryptLib::xorEncrypt(password, key).toUtf8().toBase64())},
              {"depcode", source ? source->depCode() : QString()}});
    if (http.isTimedOut()) // the user has been told
        return false;
    const QJsonObject answer = QJsonDocument::fromJson(reply.toUtf8()).object();
    const QString code = answer["RESULT_CODE"].toVariant().toString();
    if (code.isEmpty() || code == "0000" || code == "2000") // the two failures
        return fail(answer["RESULT_MSG"].toString());

    m_pAppSetting->setJsessionid(http.jsessionid());
    const auto user = [&](const char *member) { return answer["USER"][QLatin1String(member)].toVariant().toString(); };
    m_pAppSetting->loggedinUserData() = {user("userId"),    user("userName"), user("groupCode"),
                                         user("groupName"), user("docLevel"), user("jobLevel")};
    m_departments.clear();
    for (const QJsonValue department : answer["DEPARTMENTS"].toArray())
        m_departments << department.toString();
    chaneDataSourceInfo();
    loadGlobalInfo();
    plat::AppEvents::send("userChanged");
    return true;
}

bool UserLoginManager::fail(const QString &message) const
{
    VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("Notice"),
                                              message.isEmpty() ? plat::Bundle::text("Login failed") : message,
                                              plat::Bundle::text("OK"));
    return false;
}

QString UserLoginManager::address(const char *jsonService, const char *service) const
{
    return m_pAppSetting->serverUri() + QLatin1String(m_pAppSetting->isJSONServer() ? jsonService : service);
}

void UserLoginManager::loadGlobalInfo()
{
    QString service = address("/GlobalInfoService.do", "/ups/PortalGlobalInfoService.do");
    if (!m_pAppSetting->isJSONServer()) // a JSON server knows the session by its cookie
        service += ";jsessionid=" + m_pAppSetting->getJsessionid();
    HttpLib http;
    PropertyLib values;
    values.initWithString(post(http, service));
    for (const QString &name : values.keys())
        m_pAppSetting->globalInfo()->addGlobalInfo(name, values.getString(name));
}

void UserLoginManager::chaneDataSourceInfo()
{
    if (m_departments.isEmpty())
        return;
    AppSetting &app = *m_pAppSetting;
    if (app.isMultiDb()) {
        const int count = qMax(int(m_departments.size()) + 1, int(app.getDataSourceInfoList().size()));
        for (int i = 1; i < count; ++i) {
            if (i <= m_departments.size() && useDepartment(app, m_departments[i - 1], i))
                continue;
            if (i < int(app.getDataSourceInfoList().size()))
                m_removed.push_back(app.getDataSourceInfoList()[size_t(i)]);
            app.setDataSourceInfo(i, nullptr);
        }
        return;
    }
    const DataSourceInfo *present = app.getDataSourceInfoWithDBIndex(1);
    for (const QString &department : std::as_const(m_departments)) {
        if (m_departments.size() == 1 || (present && codeOf(department) == present->depCode())) {
            useDepartment(app, department);
            return;
        }
    }
    plat::Controller *screen = AppHost::frontScreen(*m_pAppSetting);
    if (!screen)
        return;
    if (m_pDepartments)
        m_pDepartments->remove();
    m_pDepartments = screen->view()->add<SelectDepView>(m_departments);
    m_pDepartments->onChosen = [app = m_pAppSetting](const QString &department) { useDepartment(*app, department); };
}

void UserLoginManager::whenDepartmentIsChosen(std::function<void()> call)
{
    if (!m_pDepartments) {
        call();
        return;
    }
    m_pDepartments->onChosen = [app = m_pAppSetting, call = std::move(call)](const QString &department) {
        useDepartment(*app, department);
        call();
    };
}

void UserLoginManager::showLoginDialog(std::function<void(const Result &)> completion)
{
    plat::Controller *screen = AppHost::frontScreen(*m_pAppSetting);
    if (m_pDialog || !screen)
        return;
    m_pDialog = screen->view()->add<LoginDialogView>(m_pAppSetting->userId());
    m_pDialog->onCancel = [this, completion] {
        m_pDialog->remove();
        completion({});
    };
    m_pDialog->onLogin = [this, completion](const QString &userId, const QString &password) {
        VxWaitView::sharedInstance()->showWaitView();
        m_calls.after(0, [this, completion, userId, password] { // the indicator shows before all stands still
            const bool isLoggedIn = login(userId, password);
            VxWaitView::sharedInstance()->hideWaitView();
            if (isLoggedIn) {
                if (m_pDialog)
                    m_pDialog->remove();
                completion({true, userId, password});
            } else if (m_pDialog) {
                m_pDialog->clearPassword();
            }
        });
    };
    m_pDialog->begin();
}
