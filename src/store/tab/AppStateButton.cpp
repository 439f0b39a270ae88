/*
 * Runs the button that leads from a price or a state to the purchase or download of an app. A tap
 * goes to onActionForDownload(), which picks the step by the record's status, its price and
 * whether the verb shows already; callbacks of m_install then change the title. The app's record
 * is held by reference, so it must outlive the button.
 */
#include "store/tab/AppStateButton.h"

#include "engine/app/MarketAppInfo.h"
#include "launcher/VeltraToolbarView.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "store/look/StoreLook.h"

namespace {

void showResult(bool isInstalled, const QString &appId)
{
    // The id is copied, so the notice can open the library without needing the button.
    StoreLook::showInstallResult(isInstalled, [appId] {
        if (VeltraViewController *home = VeltraToolbarView::getViewController())
            home->openLibrary(appId);
    });
}

} // namespace

AppStateButton::AppStateButton(QPointF rightMiddle, std::shared_ptr<MarketManager> market, MarketAppInfo &app,
                               std::function<void()> onNeedsLogin)
    : m_rightMiddle(rightMiddle), m_app(app), m_install(StoreInstall::Launcher, std::move(market), app)
{
    m_install.onNeedsLogin = std::move(onNeedsLogin);
    m_install.onPaid = [this] { showVerb(true); };
    m_install.onResult = [this](bool isInstalled) {
        if (isInstalled)
            showInstalled();
        showResult(isInstalled, m_app.appId);
    };
    label().setFont(plat::systemFont(12));
    setTitleColour(StoreLook::pink);
    setBorder(1, StoreLook::pink);
    setCorner(5);
    if (app.status == MarketAppInfo::Installed)
        showInstalled();
    else
        setAppStateButtonTitle(StoreLook::stateText(app));
    onTap = [this](plat::Button &) { onActionForDownload(); };
}

void AppStateButton::setAppStateButtonTitle(const QString &title)
{
    // The text counts with 80 at most, plus 10 on either side: a text of 50 gives a width of 70,
    // one of 200 gives 100. The right edge stays in place and the left one moves.
    const double width = qMin(plat::textSize(title, label().font()).width(), 80.0) + 20;
    setFrame({m_rightMiddle.x() - width, m_rightMiddle.y() - 10, width, 20});
    setTitle(title);
}

void AppStateButton::showInstalled()
{
    setAppStateButtonTitle(plat::Bundle::text("Installed"));
    // An installed app leaves nothing to tap for.
    setEnabled(false);
}

void AppStateButton::showVerb(bool isPurchased)
{
    m_bShowsVerb = true;
    setAppStateButtonTitle(plat::Bundle::text(m_app.price == 0 || isPurchased ? "Download" : "Purchase"));
}

void AppStateButton::onActionForDownload()
{
    // An update starts with the first tap, since it has no price to turn into a verb.
    const bool isUpdate = m_app.status == MarketAppInfo::OtherVersion;
    if (!isUpdate && !m_bShowsVerb)
        showVerb(false);
    else if (isUpdate || m_app.price == 0)
        m_install.doDownloadApp();
    else
        m_install.doPurchaseApp(*controller());
}
