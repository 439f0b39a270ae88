/*
 * Runs one app from the first showing of its screen until it is dismissed. didShow() schedules
 * start(), which sets up the app's surroundings, logs in where the settings ask for it and opens
 * the first form or menu. The login dialog and the choice of a department answer through
 * callbacks, so what must follow them is passed in as a function. A lost session goes through the
 * same login again but opens no first form. m_forms lists the opened forms weakly, so that
 * createTopModelView() can close them from the newest down.
 */
#include "host/AppViewController.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/ModuleKeyManager.h"
#include "engine/document/VudirERer.h"
#include "engine/script/ScriptApp.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/HttpLib.h"
#include "host/BookViewController.h"
#include "host/MenuViewController.h"
#include "host/ModelViewController.h"
#include "host/UserLoginManager.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/io/Net.h"
#include "platform/screen/Screen.h"
#include "platform/services/Permission.h"

#include <QDir>
#include <QFileInfo>

namespace {

// The first file with that ending in the app's folder of forms.
QString firstFile(const QString &appId, const QString &ending)
{
    const QString folder = AppManager::getModelRootPath(appId);
    // QDir takes an empty path for the current directory and would list files that are not the
    // app's.
    if (folder.isEmpty())
        return {};
    const QStringList names = QDir(folder).entryList({"*." + ending}, QDir::Files, QDir::Name);
    return names.isEmpty() ? QString() : folder + '/' + names.first();
}

} // namespace

// The login manager is built from the member because the parameter has been moved from by then.
// m_pAppSetting must therefore be declared before m_pLogin.
AppViewController::AppViewController(std::shared_ptr<AppSetting> appSetting, const QString &appName,
                                     const QString &param)
    : m_pAppSetting(std::move(appSetting)),
      m_strAppName(appName),
      m_strParam(param),
      m_pLogin(std::make_unique<UserLoginManager>(m_pAppSetting))
{}

AppViewController::~AppViewController() = default;

// The search begins with the screen itself and goes up through its presenters; null means that
// none of them is a host.
AppViewController *AppViewController::hostOf(plat::Controller *screen)
{
    for (; screen; screen = screen->presenter()) {
        if (auto *host = dynamic_cast<AppViewController *>(screen))
            return host;
    }
    return nullptr;
}

void AppViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::white);
    m_calls.hear("needUserLogin", [this](const QVariantMap &) { loginAgain(); });
}

void AppViewController::didShow()
{
    // A second showing must not run start() again, which would repeat the login and open another
    // first form.
    if (m_bStarted)
        return;
    m_bStarted = true;
    plat::Screen::setTitle(m_pAppSetting->appName());
    m_calls.after(0, [this] { start(); }); // the screen shows first
}

void AppViewController::start()
{
    // The app's id, name and timeout are set before its global script loads and before a login is
    // tried, so that both run under them.
    plat::Defaults::set("ExecutedAppID", m_pAppSetting->appId());
    plat::Defaults::set("DBSettingInfo", QVariantMap{{"APPID", m_pAppSetting->appId()}});
    plat::Net::setApp(m_pAppSetting->appId());
    plat::Permission::nameApp(m_pAppSetting->appName());
    ModuleKeyManager::sharedInstance().clearModulKey();
    HttpLib::setTimeoutInterval(m_pAppSetting->timeout());
    m_pAppSetting->loadGlobalScript();
    if (!m_pAppSetting->isUseLogin()) {
        if (m_pAppSetting->isJSONServer())
            tellScript();
        openFindedModel();
        return;
    }
    const auto go = [this](bool isLoggedIn) {
        if (!isLoggedIn) {
            exitApp();
            return;
        }
        // A successful login is not enough: the script is told and the first form opened only once
        // the department is chosen.
        m_pLogin->whenDepartmentIsChosen([this] {
            tellScript();
            openFindedModel();
        });
    };
    // A failed automatic login falls back to the dialog, so the app ends only when the dialog
    // reports no login.
    if (m_pAppSetting->isAutoLogin() && login(m_pAppSetting->userId(), m_pAppSetting->password()))
        go(true);
    else
        askForLogin(go);
}

void AppViewController::tellScript()
{
    const int dbKind = m_pAppSetting->isMultiDb() ? 2 : 1;
    if (ScriptApp *scripts = m_pAppSetting->scriptApp())
        scripts->callServerConnMsg(m_strUserId, m_strPassword, dbKind, true);
}

// The server has forgotten the session.
void AppViewController::loginAgain()
{
    if (!m_pAppSetting->isUseLogin())
        return;
    setIsServerChanged();
    // The retry uses the user and password of the last login, which may come from the dialog and
    // not from the settings. The empty callback keeps the app and its forms open whatever the
    // answer.
    if (!m_pAppSetting->isAutoLogin() || !login(m_strUserId, m_strPassword))
        askForLogin({});
}

void AppViewController::askForLogin(const std::function<void(bool)> &answered)
{
    m_pLogin->showLoginDialog([this, answered](const UserLoginManager::Result &result) {
        m_bLoginSuccess = result.isLoggedIn;
        // A failed or cancelled dialog leaves the former user and password in place.
        if (result.isLoggedIn) {
            m_strUserId = result.userId;
            m_strPassword = result.password;
        }
        if (answered)
            answered(result.isLoggedIn);
    });
}

bool AppViewController::login(const QString &userId, const QString &password)
{
    const plat::Net::AppScope own(m_pAppSetting->appId()); // the script of an app that was left can bring us here
    // Both are kept even if the attempt fails, unlike in askForLogin().
    m_strUserId = userId;
    m_strPassword = password;
    m_bLoginSuccess = m_pLogin->login(userId, password);
    return m_bLoginSuccess;
}

void AppViewController::setIsServerChanged()
{
    m_pLogin->setIsServerChanged(true);
}

void AppViewController::openFindedModel()
{
    if (m_pAppSetting->isFolbry()) {
        firstFormOpened(BookViewController::openInstalled(*this));
        return;
    }
    // A named start form comes first, then the first QMU file by name, then the first QPM file. A
    // menu that does not open falls through to the QPM file as well.
    const QString form = findStartForm();
    if (form.isEmpty()) {
        const QString menu = firstFile(m_pAppSetting->appId(), "QMU");
        if (const auto screen = menu.isEmpty() ? nullptr : MenuViewController::open(menu, *this)) {
            present(screen, true); // as a form: so a double click on the app taps nothing in its menu
            return;
        }
    }
    const QString path = form.isEmpty() ? firstFile(m_pAppSetting->appId(), "QPM") : form;
    if (path.isEmpty()) {
        VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("No Form"), m_pAppSetting->appName(),
                                                  plat::Bundle::text("OK"));
        exitApp();
        return;
    }
    const FormRequest request{.model = path, .appSetting = m_pAppSetting, .fromController = this};
    firstFormOpened(ModelViewController::openModel(request));
}

void AppViewController::firstFormOpened(ModelViewController *opened)
{
    if (!opened)
        exitApp();
    else if (!m_strParam.isEmpty())
        opened->setStartParameter(std::exchange(m_strParam, {}));
}

// The form that the package or the caller names.
QString AppViewController::findStartForm() const
{
    const QString own = m_pAppSetting->startForm();
    // With "Main" in the settings and "Order" from the caller, "Main" wins unless
    // m_bPrefersGivenForm is set. An empty name from the caller never wins.
    const bool isGiven = !m_strAppName.isEmpty() && (m_bPrefersGivenForm || own.isEmpty());
    const QString name = isGiven ? m_strAppName : own;
    return name.isEmpty() ? QString() : AppManager::getModelPath(name + ".QPM", m_pAppSetting->appId());
}

void AppViewController::createTopModelView(const QString &formPath)
{
    const QString path = ModelViewController::findModel(formPath, m_pAppSetting->appId());
    // Checked before any form closes, so an unknown name leaves the screen as it is.
    if (path.isEmpty()) {
        ModelViewController::tellNoForm(formPath);
        return;
    }
    std::weak_ptr<Controller> below = weak_from_this(); // what stays on the screen
    bool isStaying = false;
    const auto forms = m_forms; // close handlers may open others
    for (auto i = forms.rbegin(); i != forms.rend() && !isStaying; ++i) {
        const auto form = i->lock();
        if (!form || !form->presenter()) // the form slides away already
            continue;
        below = form->presenter()->weak_from_this();
        // A form that already shows `path` is not asked to close. With A, B and C open, asking for
        // B closes C and stops; asking for D closes all three, if none refuses, and opens D on the
        // screen below A. A form that refuses also stops the loop, and then nothing new opens.
        isStaying = (form->isOpen() && form->ModelPath() == path) || !form->closeForHost();
        if (isStaying)
            below = form;
    }
    m_calls.after(ModelViewController::closingTime, [this, path, isStaying, below] {
        const auto screen = below.lock();
        // The screen may have gone during the wait, which is why it is held weakly and tested
        // again here.
        if (!screen || !screen->presenter())
            return;
        // Whatever is still presented over that screen must go before a new form can be opened on
        // it.
        if (screen->presented())
            screen->dismiss(isStaying);
        if (!isStaying)
            ModelViewController::openModel(
                {.model = path, .appSetting = m_pAppSetting, .fromController = screen.get()});
    });
}

void AppViewController::exitApp()
{
    // The host cannot leave by itself: the screen that presented it takes it down, and without one
    // nothing happens.
    if (presenter())
        presenter()->dismiss(true);
}

void AppViewController::formOpened(const std::shared_ptr<ModelViewController> &form)
{
    // Forms that no longer exist are dropped here, so the list does not grow without end. The rest
    // stay in the order of opening, which createTopModelView() reads backwards.
    std::erase_if(m_forms, [](const auto &other) { return other.expired(); });
    m_forms.push_back(form);
}
