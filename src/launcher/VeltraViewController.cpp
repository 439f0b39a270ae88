#include "launcher/VeltraViewController.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/roles/PaymentScreen.h"
#include "foundation/device/SystemLib.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/VxLog.h"
#include "host/AppViewController.h"
#include "host/ModelViewController.h"
#include "launcher/LauncherParts.h"
#include "launcher/TabButton.h"
#include "launcher/VeltraLibraryView.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/screen/Screen.h"

#include <QDateTime>
#include <QFileInfo>
#include <QUrl>

#include <sys/file.h>

namespace {

constexpr double tabHeight = 50;
constexpr QColor barColour(248, 248, 248);

// The settings tab: one row that leads to the settings of books.
class SettingsView : public VeltraToolbarView
{
public:
    SettingsView(const QRectF &frame, VeltraViewController &home) : VeltraToolbarView(frame)
    {
        setToolbarTitle(plat::Bundle::text("Settings"));
        m_backButton->setHidden(true);
        static constexpr int rowHeight = 44;
        auto *row = add<plat::Button>(QRectF(0, m_nYPos, frame.width(), rowHeight), plat::Bundle::text("Books"));
        row->setAlign(Qt::AlignLeft | Qt::AlignVCenter);
        row->setInsets({16, 0, 0, 0}, {});
        row->onTap = [&home](plat::Button &) { home.present(LauncherParts::instance().makeBookSettings(), true); };
        addLine(*this, m_nYPos + rowHeight, 1);
    }
};

// A package from the command line is a path; the one that the program carries is named alone.
bool isPath(const QString &appFileName)
{
    return appFileName.contains('/');
}

// Each app keeps the mark of its package, and is installed again only when that differs. Whoever tries out packages of
// his own may have changed a letter only. Answers the app's id, "": failed.
QString installGiven(const QString &package)
{
    const char *const marksKey = "platform.packageMarks"; // no script can write there
    const QFileInfo file(package);
    const QString mark =
        QString::number(file.size()) + ' ' + file.lastModified().toString(Qt::ISODateWithMs) + ' ' + package;
    QVariantMap marks = plat::Defaults::value(marksKey).toMap();
    AppManager apps;
    if (const QString known = marks.key(mark); apps.getInstalledApp(known))
        return known;
    const QString appId = apps.installPackage(package);
    if (!appId.isEmpty()) {
        marks[appId] = mark;
        plat::Defaults::set(marksKey, marks);
    }
    return appId;
}

// The page to which a card company sends the user back. It stands in the address as "?url=...".
QString returnPage(const QString &address)
{
    QString page = address.section('?', 1);
    if (page.startsWith("url="))
        page.remove(0, 4);
    if (!page.contains("://"))
        page = QUrl::fromPercentEncoding(page.toUtf8());
    const QUrl url(page, QUrl::StrictMode);
    return url.scheme() == "https" && PaymentScreen::isPaymentHost(url) ? QString::fromLatin1(url.toEncoded())
                                                                        : QString();
}

} // namespace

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
    plat::Screen::setTitle("");
    if (!std::exchange(m_bStarted, true))
        start();
    else if (!m_pMain) // the program was started for one app or book
        openLibrary(m_strAppId);
    else if (auto *library = dynamic_cast<VeltraLibraryView *>(m_pMain.data()))
        library->readList(); // an app can open the store
}

void VeltraViewController::start()
{
    if (!plat::Defaults::value("PageScreenAlign").isValid())
        plat::Defaults::set("PageScreenAlign", 1);
    if (m_strAppFileName.isEmpty()) {
        openView(Library);
        return;
    }
    // A second window that starts together with this one waits, and then finds the app installed.
    QFile lock(AppManager::getAppsPath() + "/.starting");
    if (lock.open(QIODevice::ReadWrite))
        flock(lock.handle(), LOCK_EX); // until the file is closed, or the program is killed
    m_strAppId = isPath(m_strAppFileName) ? installGiven(m_strAppFileName) : installCarried();
    lock.close();
    if (m_strAppId.isEmpty()) {
        VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Fail to Install"), plat::Bundle::text("OK"));
        openView(Library);
        return;
    }
    static constexpr double startDelay = 0.5;
    m_calls.after(startDelay, [this] {
        if (!runApp(m_strAppId, m_strAppName, m_strParam))
            openView(Library);
    });
}

// A new package takes the place of all that was installed, but only once its own app is there: a damaged package costs
// nobody his apps. Its size is stored last, so that an update that was interrupted runs again.
QString VeltraViewController::installCarried() const
{
    const QString package = plat::Bundle::path(m_strAppFileName.section('.', 0, 0), "apk");
    const QString sizeFile = plat::Bundle::path("ios_temp", "apk");
    const QString size = QString::number(QFileInfo(sizeFile.isEmpty() ? package : sizeFile).size());
    const bool isNew = plat::Defaults::value("ApkFileSize").toString() != size;
    if (isNew)
        plat::Defaults::remove("Installed_AppID");
    QString appId = plat::Defaults::value("Installed_AppID").toString();
    if (AppManager apps; !apps.getInstalledApp(appId)) {
        if (package.isEmpty())
            VxLog::error("The program does not carry this package: " + m_strAppFileName);
        appId = package.isEmpty() ? QString() : apps.installPackage(package);
        if (appId.isEmpty())
            return "";
        if (isNew)
            apps.removeInstalledApps(appId);
        plat::Defaults::set("Installed_AppID", appId);
    }
    if (isNew)
        plat::Defaults::set("ApkFileSize", size);
    return appId;
}

bool VeltraViewController::runApp(const QString &appId, const QString &form, const QString &param)
{
    const std::shared_ptr<AppSetting> app = AppManager().getInstalledApp(appId);
    if (!app)
        return false;
    const auto host = std::make_shared<AppViewController>(app, form, param);
    if (isPath(m_strAppFileName)) // the form too is from the command line
        host->preferGivenForm();
    present(host, false);
    return true;
}

void VeltraViewController::removeApp(const QString &appId)
{
    if (!AppManager().removeApp(appId))
        VxLog::error("The app is not installed: " + appId);
    if (plat::Defaults::value("Installed_AppID").toString() == appId)
        plat::Defaults::remove("Installed_AppID");
}

ModelViewController *VeltraViewController::frontForm()
{
    for (plat::Controller *screen = plat::Controller::top(); screen; screen = screen->presenter()) {
        if (ModelViewController *form = ModelViewController::formOf(screen))
            return form;
    }
    return nullptr;
}

bool VeltraViewController::applicationNotification(const QString &text) const
{
    if (ModelViewController *form = frontForm())
        form->setParameterToInputEndEvent(text);
    return false;
}

bool VeltraViewController::applicationOpenURL(const QString &address)
{
    auto *payment = dynamic_cast<PaymentScreen *>(plat::Controller::top());
    if (!payment) // any program can open such an address
        return false;
    if (address.contains("InipayMobile/mx_rreturn.jsp") && address.contains("url=")) {
        const QString page = returnPage(address);
        if (page.isEmpty()) {
            VxLog::error("No payment page: " + address.section('?', 0, 0));
            return false;
        }
        payment->reloadWebpageURL(page);
        return true;
    }
    static const QString mark = "ZorelResult=";
    const qsizetype start = address.indexOf(mark);
    if (start < 0)
        return false;
    QString result = address.mid(start + mark.size());
    if (result.startsWith("?bankpaycode"))
        result.remove(0, 1);
    else
        result = QUrl::fromPercentEncoding(result.toUtf8());
    if (!result.isEmpty())
        payment->didRecievedZorelResult(result);
    return false;
}

// Tabs

QRectF VeltraViewController::mainArea() const
{
    const QRectF screen = plat::Screen::root().bounds();
    const double bottom = tabHeight + SystemLib::getHomeIndicatorBottomHeight();
    return screen.adjusted(0, SystemLib::statusBarHeight(), 0, -bottom);
}

void VeltraViewController::addTabBar()
{
    const QRectF screen = view()->bounds();
    m_pTabBar = view()->add<plat::View>(QRectF(QPointF(0, mainArea().bottom()), screen.bottomRight()));
    m_pTabBar->tag = TabBar;
    m_pTabBar->setBackground(barColour);
    m_pTabBar->add<plat::View>(QRectF(0, 0, screen.width(), 1))->setBackground(QColor(230, 230, 230));

    const LauncherParts &parts = LauncherParts::instance();
    const struct
    {
        int tag;
        const char *title;
        const char *icon;
        bool exists;
    } tabs[] = {
        {Library, "Library", "ic_tab_library", true},
        {Store, "Store", "ic_tab_store", bool(parts.openStore)},
        {Membership, "Membership", "ic_tab_membership", bool(parts.openMembership)},
        {Settings, "Settings", "ic_tab_settings", bool(parts.makeBookSettings)},
    };
    const double width = screen.width() / std::size(tabs);
    double x = 0;
    for (const auto &tab : tabs) {
        auto *button = m_pTabBar->add<TabButton>(QRectF(x, 1, width, tabHeight - 1), plat::Bundle::text(tab.title),
                                                 plat::Bundle::image(tab.icon));
        button->tag = tab.tag;
        button->setEnabled(tab.exists);
        button->onTap = [this](plat::Button &tapped) { onActionForMenu(tapped); };
        x += width;
    }
}

void VeltraViewController::onActionForMenu(plat::Button &tab)
{
    if (!tab.isSelected())
        openView(tab.tag);
}

void VeltraViewController::openView(int tag)
{
    const LauncherParts &parts = LauncherParts::instance();
    if (tag == Library)
        showTab(tag, std::make_unique<VeltraLibraryView>(mainArea(), *this));
    else if (tag == Store && parts.openStore)
        parts.openStore(*this);
    else if (tag == Membership && parts.openMembership)
        parts.openMembership(*this);
    else if (tag == Settings && parts.makeBookSettings)
        showTab(tag, std::make_unique<SettingsView>(mainArea(), *this));
}

void VeltraViewController::openLibrary(const QString &appId)
{
    auto library = std::make_unique<VeltraLibraryView>(mainArea(), *this);
    library->showListWith(appId);
    showTab(Library, std::move(library));
}

void VeltraViewController::showTab(int tag, std::unique_ptr<plat::View> view)
{
    if (!m_pTabBar) {
        addTabBar();
        this->view()->setBackground(barColour); // goes on behind the status bar
    }
    for (plat::View *button : m_pTabBar->views()) {
        if (auto *tab = dynamic_cast<plat::Button *>(button))
            tab->setSelected(tab->tag == tag);
    }
    if (m_pMain)
        m_pMain->remove();
    m_pMain = view.get();
    this->view()->insert(view.release(), 0);
}
