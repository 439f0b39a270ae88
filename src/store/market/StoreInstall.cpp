/*
 * Takes an app of the market from the tap to its installation. Platform, login and tool are
 * checked first, then the market is asked about the purchase where that is needed, and
 * installAction() chooses between a link for the system and a package. A package passes through
 * startDownload(), callLazy() and finish(), which reports to onResult. m_load keeps questions from
 * overlapping and m_busy does so for downloads, while g_rules holds what differs between the two
 * generations of screens.
 */
#include "store/market/StoreInstall.h"

#include "engine/app/AppManager.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/VxLog.h"
#include "launcher/UpdateManager.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/services/OtherApps.h"
#include "store/look/DownloadPopup.h"
#include "store/market/MarketManager.h"
#include "store/market/MarketQuery.h"
#include "store/market/PaymentViewController.h"

namespace {

struct Rules
{
    // Compared with the platform in capitals, so entries must be in capitals too.
    QStringList platforms;   // accepted platforms
    QString packagePlatform; // apps of all others are installed by the system, from a link
    bool downloadsAfterLink;
    // If false, a payment only calls onPaid, and the download is left to whoever listens there.
    bool downloadsAfterPurchase;
};

const Rules g_rules[] = {
    // by StoreInstall::Generation
    {{"ALL", "IOS"}, "ALL", false, true},
    {{"ALL", "IOS", "ANDIOS", "ANDIOSWIN"}, "ANDIOS", true, false},
};

void tell(const QString &message)
{
    VxAlertView::showSimpleAlertViewWithTitle("", message, plat::Bundle::text("OK"));
}

void open(const QString &address)
{
    plat::service<plat::OtherApps>().open(address);
}

QString toolOf(const MarketAppInfo &app)
{
    return QString(app.dvTool).remove(' ');
}

bool installPackage(const QString &path, const MarketAppInfo &app)
{
    if (!AppManager().install(path, &app, AppManager::Package::Passing))
        return false;
    std::ignore = UpdateManager::updateAppUpdateCheckDate(app.appId); // without it the app is checked once more
    return true;
}

} // namespace

StoreInstall::StoreInstall(Generation generation, std::shared_ptr<MarketManager> market, MarketAppInfo &app)
    : m_generation(generation), m_pMarket(std::move(market)), m_app(app)
{}

// More than a test: without a login it also calls onNeedsLogin. It does not wait for the outcome,
// so the caller gives up its action.
bool StoreInstall::isLogin()
{
    if (m_pMarket->isLogin())
        return true;
    if (onNeedsLogin)
        onNeedsLogin();
    return false;
}

bool StoreInstall::checkDVTool() const
{
    // The match is exact but for blanks: "zip" passes and "ZIP" does not.
    return QStringList{"Zorel", "IPA", "zip"}.contains(toolOf(m_app));
}

void StoreInstall::checkPurchase(const std::function<void(bool isPurchased)> &answer)
{
    ask(&MarketManager::payCheck, [this, answer](const MarketReply &purchase) {
        answer(purchase.isYes());
        // The flag is spent by this answer, whatever it says, so one payment starts at most one
        // download. A "N" passes without a message here; only a failed request is told.
        const bool isBuying = std::exchange(m_bBuyingApp, false);
        if (isBuying && purchase.isYes())
            startDownload();
        else if (isBuying && purchase.text.isNull()) // the member has paid, and waits for the app
            tell(MarketReply::noConnection());
    });
}

void StoreInstall::doPurchaseApp(plat::Controller &presenter)
{
    if (!checkPlatform() || !isLogin())
        return;
    if (!checkDVTool()) {
        tell(plat::Bundle::text("Android only"));
        return;
    }
    // The presenter is held by reference and must still exist when the market answers.
    checkPurchase([this, &presenter](bool isPurchased) {
        if (isPurchased)
            installAction();
        else
            openPaymentPage(presenter);
    });
}

void StoreInstall::openPaymentPage(plat::Controller &presenter)
{
    const auto page = std::make_shared<PaymentViewController>();
    page->setUrl(m_pMarket->getPurchaseUrl(m_app));
    page->setCalbackView([self = QPointer(this)] {
        if (self && g_rules[self->m_generation].downloadsAfterPurchase)
            self->setBuyingApp(true);
        else if (self)
            plat::notify(self->onPaid);
    });
    presenter.present(page, true);
}

void StoreInstall::doDownloadApp()
{
    const bool isPremium = m_pMarket->isPremiumMarket();
    if (!checkPlatform() || (!isPremium && !isLogin()))
        return;
    if (!m_app.isTestApp() && !checkDVTool()) {
        tell(plat::Bundle::text("Android only"));
        return;
    }
    // Only a free app of the default market, neither premium nor a test app, is first entered as a
    // purchase. A price of 5 goes straight to the installation.
    if (m_app.price != 0 || m_app.isTestApp() || isPremium || !m_pMarket->isDefaultMarket()) {
        installAction();
        return;
    }
    ask(&MarketManager::purchasedFreeApp, [this](const MarketReply &purchase) {
        if (purchase.isYes())
            installAction();
        else
            tell(purchase.message());
    });
}

void StoreInstall::installAction()
{
    if (m_busy) // a further tap before the download shows
        return;
    const Rules &rules = g_rules[m_generation];
    // In the first row of the rules "IOS" opens the link and that is all; in the second it opens
    // the link and starts the download too. "ANDIOS" in the second row goes on to the cases below.
    if (m_app.platform.toUpper() != rules.packagePlatform) {
        const QString link = MarketQuery::manifestLink(m_app);
        VxLog::info("##### downUrl : " + HttpLib::loggedAddress(link));
        open(link);
        if (rules.downloadsAfterLink)
            startDownload();
    } else if (toolOf(m_app) == "IPA") {
        open(MarketQuery::downloadPage(m_pMarket->marketUrl(), m_app));
    } else if (m_app.fileName.contains(".plist")) {
        open(MarketQuery::marketManifestLink(m_pMarket->marketUrl(), m_app));
    } else {
        confirm();
    }
}

void StoreInstall::ask(Question question, const MarketManager::Answer &answer)
{
    // A question that is dropped here never calls its answer.
    if (!m_load.isRunning()) // a further tap asks nothing new
        (*m_pMarket.*question)(m_load, m_app, answer);
}

bool StoreInstall::checkPlatform() const
{
    const bool isAccepted = g_rules[m_generation].platforms.contains(m_app.platform.toUpper());
    if (!isAccepted) // nothing at all: the details have not come
        tell(m_app.platform.isNull() ? MarketReply::noConnection() : plat::Bundle::text("Wrong platform"));
    return isAccepted;
}

void StoreInstall::confirm()
{
    plat::show({.title = m_app.appName,
                .text = plat::Bundle::text("Install App"),
                .buttons = {plat::Bundle::text("Cancel"), plat::Bundle::text("Install")},
                .answered = [self = QPointer(this)](int button, const QString &) {
                    if (self && button == 1)
                        self->startDownload();
                }});
}

void StoreInstall::startDownload()
{
    // Checked again because checkPurchase() and the confirmation come here without
    // installAction().
    if (m_busy)
        return;
    m_busy.emplace();
    m_calls.after(0.1, [this] { callLazy(); });
}

void StoreInstall::callLazy()
{
    if (m_app.appId.isEmpty()) // a script knows the product alone
        m_pMarket->getListedInfo(m_load, m_app);
    // With the number known nothing has been asked, and then() goes on at once.
    m_load.then([this] {
        m_busy.reset();
        DownloadPopup::fetch(*this, m_pMarket, m_app, [this](const QString &path) {
            m_busy.emplace();
            m_calls.after(0.1, [this, path] { finish(path); }); // the indicator shows before the installation blocks
        });
    });
}

void StoreInstall::finish(const QString &path)
{
    const bool isInstalled = installApp(path);
    m_busy.reset();
    // Called through a copy, which survives if the call destroys this object.
    if (const auto report = onResult) // the call may close the screen
        report(isInstalled);
}

bool StoreInstall::installApp(const QString &path) const
{
    if (!path.endsWith(".zip")) // without the number that the market names, a package could replace any app
        return !path.isEmpty() && !m_app.appId.isEmpty() && installPackage(path, m_app);
    // An archive that can't be read gives no entries, and that counts as a failure.
    const QList<QStringList> entries = AppManager().getCombinedAppList(path).value_or(QList<QStringList>());
    bool areAllInstalled = !entries.isEmpty();
    for (const QStringList &entry : entries) { // the seller has chosen these numbers
        const MarketAppInfo app{.appId = entry[1], .version = entry[2], .appNumber = m_app.appNumber};
        // The &= goes on after a failure: if the second of three numbers is refused, the first and
        // third are still tried, and the result is false. Each entry must hold a path, a number
        // and a version, in that order.
        areAllInstalled &= AppManager::isFreeFor(app.appNumber, app.appId) && installPackage(entry[0], app);
    }
    return areAllInstalled;
}
