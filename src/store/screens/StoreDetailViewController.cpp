/*
 * Shows one app's record as a scrolling page and drives its purchase and installation. loadView
 * starts a login and the request for the details on m_load, and the page is built in that load's
 * continuation. The builders work downwards, most of them taking the y where they begin and
 * returning the one where they end. makePurchaseButton sets the main button from the record's
 * status, the price and the login; it runs when the page is built, when the screen is shown and
 * after a login. Results of m_install come back through the two callbacks set in the constructor.
 */
#include "store/screens/StoreDetailViewController.h"

#include "foundation/device/SystemLib.h"
#include "foundation/text/StringLib.h"
#include "host/ScreenParts.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/ScrollView.h"
#include "platform/services/OtherApps.h"
#include "platform/touch/Tap.h"
#include "store/look/StoreFeedback.h"
#include "store/market/MarketManager.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreAppReviewViewController.h"
#include "store/screens/StoreCounselDialog.h"
#include "store/screens/StoreLoginDialog.h"
#include "store/screens/StoreReportDialog.h"
#include "store/screens/StoreScreenShotViewController.h"
#include "store/screens/StoreViewController.h"

namespace {

constexpr double kColumnLeft = 160; // of the facts, beside the sample
constexpr double kRowHeight = 20;

QString dayText(const QString &date)
{
    // Cuts the parts out by position, so the separators do not matter: a text like yyyy-MM-dd
    // gives its characters 0 to 3, 5 to 6 and 8 to 9. An empty date stays empty instead of leaving
    // a pattern with blanks in it.
    return date.isEmpty() ? date : plat::Bundle::text("Store day").arg(date.left(4), date.mid(5, 2), date.mid(8, 2));
}

void enable(plat::Button &button, bool on)
{
    button.setEnabled(on);
    button.setAlpha(on ? 1 : 0.5);
}

} // namespace

StoreDetailViewController::StoreDetailViewController(std::shared_ptr<MarketManager> market, const MarketAppInfo &app,
                                                     StoreViewController *store)
    : StoreScreen(std::move(market)),
      m_appinfo(app),
      m_pStore(store),
      m_install(StoreInstall::FirstGeneration, m_pMarket, m_appinfo)
{
    // m_install was built from m_appinfo, which is why the class must declare the record before
    // the installer: members are initialised in the order of their declaration.
    m_install.onNeedsLogin = [this] { askForLogin(); };
    m_install.onResult = [this](bool isInstalled) { showResult(isInstalled); };
}

void StoreDetailViewController::loadView()
{
    StoreScreen::loadView();
    makeTopMenuView(marketLogo());
    // Login and details both run on m_load, and the page waits for them in `then`. Its rows read
    // the details, and the purchase button reads the login state, so building the page earlier
    // would show what the caller's record held.
    m_pMarket->loginAutomatically(m_load);
    m_pMarket->getAppDetailInfo(m_load, m_appinfo, m_appinfo.marketID);
    m_load.then([this] { makeContentView(); });
}

void StoreDetailViewController::makeContentView()
{
    plat::ScrollView &page = *view()->add<plat::ScrollView>(contentArea());
    // An empty strip from the top edge of the screen down to barTop(). A tap on it scrolls the
    // page back to its start.
    view()->add(QRectF(0, 0, page.bounds().width(), barTop()))->addGesture<plat::Tap>()->onChange =
        [&page](plat::Gesture &) { page.setOffset({}, true); };
    addHeading(page);
    // Two columns start at y = 70. The sample ends at 260. For a rated app the seven facts end at
    // 240, so the purchase row covers 250 to 280 and the descriptions start from 290. Without the
    // rating the facts end at 220, the row ends at 260 and the descriptions start from 270.
    const double sampleEnd = addSample(page, 70), columnEnd = addPurchaseRow(page, addFacts(page, 70) + 10);
    double y = addDescriptions(page, qMax(sampleEnd, columnEnd) + 10);
    if (isRated())
        y = addFeedbackRows(page, y);
    // The added height lets the last row scroll clear of the home indicator.
    page.setContent({page.bounds().width(), y + SystemLib::getHomeIndicatorBottomHeight()});
}

void StoreDetailViewController::addHeading(plat::View &page)
{
    const double width = page.bounds().width();
    const bool isPremium = m_pMarket->isPremiumMarket();
    StoreLook::loadIcon(*StoreLook::addImage(page, {10, 10, 40, 40}), *m_pMarket, m_appinfo);
    StoreLook::addLabel(page, {60, 10, width - 160, isPremium ? 40.0 : 20.0}, m_appinfo.appName, 16, ScreenLook::text);
    page.add(QRectF(0, 60, width, 1))->setBackground(ScreenLook::line);
    // The heading of a premium market ends here. Its name label has had the full 40 points, and
    // price, seller and score are left out.
    if (isPremium)
        return;
    // The right edge of the price. On a page 320 wide it is 305; with the point icon it becomes
    // 290, the icon fills 290 to 305 and the price ends where the icon begins.
    double right = width - 15;
    if (m_appinfo.price > 0 && m_appinfo.canUsePoint) {
        right -= 15;
        StoreLook::addImage(page, {right, 12.5, 15, 15}, plat::Bundle::image("store_point_icon"));
    }
    ScreenLook::addCaption(page, {right - 85, 10, 85, 20}, ScreenLook::priceText(m_appinfo.price), 16, {255, 120, 33},
                           Qt::AlignRight);
    StoreLook::addLabel(page, {60, 30, width - 140, 20}, m_appinfo.sellerId, 12, ScreenLook::softText);
    ScreenLook::addScore(page, {width - 75, 30}, m_appinfo.userScore);
}

double StoreDetailViewController::addSample(plat::View &page, double y)
{
    const QRectF frame(10, y, 140, 190);
    // Shows only as a border one point wide, since the white picture view inside it covers the
    // rest, even before the picture has come.
    page.add(frame)->setBackground(Qt::black);
    plat::ImageView *sample = StoreLook::addImage(page, frame.adjusted(1, 1, -1, -1));
    sample->setBackground(Qt::white);
    m_pMarket->getAppSampleImage(m_load, m_appinfo, [sample](const QImage &image) { sample->setPicture(image); });
    // Added after the picture and with the same frame, so that it lies on top and takes the taps.
    page.add<plat::Button>(frame)->onTap = [this](plat::Button &) { doOpenScreenShot(); };
    return frame.bottom();
}

double StoreDetailViewController::addFacts(plat::View &page, double y)
{
    const MarketAppInfo &app = m_appinfo;
    // On a page 320 wide the column has 150 points: a key gets 48 of them from 160 on, and its
    // value gets 100 from 210 on.
    const double width = page.bounds().width() - kColumnLeft - 10, third = width / 3;
    StoreLook::addLabel(page, {kColumnLeft, y, width, kRowHeight}, app.categoryStr, 14, ScreenLook::text);
    page.add(QRectF(kColumnLeft, y + 25, width, 1))->setBackground(ScreenLook::line);
    y += 30;
    // Captures y by reference and moves it on by one row, so that a fact that is left out leaves
    // no gap and the end of the column comes out right.
    const auto addFact = [&](const QString &key, const QString &value) {
        ScreenLook::addCaption(page, {kColumnLeft, y, third - 2, kRowHeight}, key, 12, ScreenLook::faintText);
        ScreenLook::addCaption(page, {kColumnLeft + third, y, 2 * third, kRowHeight}, value, 12, ScreenLook::softText);
        y += kRowHeight;
    };
    addFact(plat::Bundle::text("Registered"), dayText(app.registerDay));
    addFact(plat::Bundle::text("Product version"), app.version);
    addFact(plat::Bundle::text("Update"), dayText(app.lastUpdateDay));
    if (isRated())
        addFact(plat::Bundle::text("User rating"),
                plat::Bundle::text("Rating and count").arg(app.userScore, StringLib::insertComma(app.reviewRate)));
    addFact(plat::Bundle::text("File size"), app.fileSize);
    addFact(plat::Bundle::text("Download"), StringLib::insertComma(app.downloadNum));
    addFact(plat::Bundle::text("Platform"), app.platform);
    return y;
}

double StoreDetailViewController::addPurchaseRow(plat::View &page, double y)
{
    // The empty title and action are placeholders. makePurchaseButton fills in both, and it needs
    // m_pPurchaseButton to be set first.
    m_pPurchaseButton = ScreenLook::addButton(page, {kColumnLeft, y, 90, 30}, "", ScreenLook::Orange, [] {});
    makePurchaseButton();
    plat::Button *video = ScreenLook::addButton(page, {260, y, 50, 30}, "", ScreenLook::Grey, [this] { doAVIView(); });
    video->setIcon(plat::Bundle::image("avi_play"));
    enable(*video, !m_appinfo.aviUrl.isEmpty());
    return video->frame().bottom();
}

double StoreDetailViewController::addDescriptions(plat::View &page, double y)
{
    // The height of a paragraph depends on its text, so y is read back from the frame it was
    // given. `gap` is the space above the text; it is larger before a section's title than between
    // the title and its text.
    const auto addText = [&](const QString &text, double fontSize, const QColor &colour, double gap) {
        y = StoreLook::addParagraph(page, {15, y + gap}, page.bounds().width() - 30, text, fontSize, colour)
                ->frame()
                .bottom();
    };
    const auto addSection = [&](const QString &title, const QString &text) {
        addText(title, 14, ScreenLook::text, 15);
        addText(text, 12, ScreenLook::softText, 5);
    };
    y = ScreenLook::addBand(page, y, plat::Bundle::text("Product details"), ScreenLook::faintText).bottom();
    addText(plat::Bundle::text("Main users").arg(m_appinfo.userMP), 12, ScreenLook::softText, 10);
    addText(plat::Bundle::text("Effect").arg(m_appinfo.efficacy), 12, ScreenLook::softText, 5);
    addSection(plat::Bundle::text("Main functions"), m_appinfo.function);
    addSection(plat::Bundle::text("Merits"), m_appinfo.merit);
    addSection(plat::Bundle::text("Details"), m_appinfo.detailAppInfo);
    return y + 15;
}

double StoreDetailViewController::addFeedbackRows(plat::View &page, double y)
{
    const ScreenLook::Choice choices[] = {
        {plat::Bundle::text("User reviews"), [this] { doReplyApp(); }},
        {plat::Bundle::text("Favourites"), [this] { doFavorite(); }},
        {plat::Bundle::text("To Inquire"), [this] { openDialog<StoreCounselDialog>(); }},
        {plat::Bundle::text("Report"), [this] { openDialog<StoreReportDialog>(); }},
    };
    // Four buttons with 10 points at either side and 5 between them take up 35 points of space: on
    // a page 320 wide each is 71.25 wide. Another entry in `choices` needs both numbers changed.
    QRectF frame(10, y, (page.bounds().width() - 35) / 4, 40);
    for (const auto &[title, onTap] : choices) {
        ScreenLook::addButton(page, frame, title, ScreenLook::BlueGrey, onTap);
        frame.translate(frame.width() + 5, 0);
    }
    const QRectF band = ScreenLook::addBand(page, frame.bottom() + 10, plat::Bundle::text("Other apps of the seller"),
                                            ScreenLook::faintText);
    StoreLook::addLabel(page, band.adjusted(0, 0, -10, 0), ">", 14, ScreenLook::faintText, Qt::AlignRight);
    // Covers the whole band, so a tap on the caption works as well as one on the arrow.
    page.add<plat::Button>(band)->onTap = [this](plat::Button &) { openSellerAppList(); };
    return band.bottom();
}

bool StoreDetailViewController::isRated() const
{
    // The rating among the facts and the feedback rows both depend on this, so they appear or stay
    // away together.
    return !m_appinfo.isTestApp() && !m_pMarket->isPremiumMarket();
}

void StoreDetailViewController::makePurchaseButton()
{
    // didShow can come before the details, when there is no button yet. Nothing is lost, as
    // addPurchaseRow makes this call again once it has added the button.
    if (!m_pPurchaseButton)
        return;
    const MarketAppInfo &app = m_appinfo;
    // A test app counts as free whatever its price says.
    const bool isNew = app.status == MarketAppInfo::NotInstalled, isFree = app.price == 0 || app.isTestApp();
    // An app that is not new may be downloaded without a login, and so may any app of a premium
    // market. Otherwise it takes a login and a free app. A new app with a price of 1000 thus
    // starts as "Purchase"; for a member who is logged in, checkPurchase then asks whether it was
    // bought before, and a yes turns the button into "Download".
    const bool mayDownload = !isNew || m_pMarket->isPremiumMarket() || (m_pMarket->isLogin() && isFree);
    showPurchaseButton(mayDownload);
    if (!mayDownload && m_pMarket->isLogin())
        m_install.checkPurchase([this](bool isPurchased) { showPurchaseButton(isPurchased); });
}

void StoreDetailViewController::showPurchaseButton(bool mayDownload)
{
    const bool isNew = m_appinfo.status == MarketAppInfo::NotInstalled;
    // Only a new app is offered by "Download" or "Purchase"; with any other status the button
    // names the state.
    m_pPurchaseButton->setTitle(isNew ? plat::Bundle::text(mayDownload ? "Download" : "Purchase")
                                      : StoreLook::stateText(m_appinfo));
    enable(*m_pPurchaseButton, m_appinfo.status != MarketAppInfo::Installed);
    // The handler keeps the answer it was made with. Each call replaces title and handler
    // together, so that what the button says and what it does agree.
    m_pPurchaseButton->onTap = [this, mayDownload](plat::Button &) {
        if (mayDownload)
            m_install.doDownloadApp();
        else
            m_install.doPurchaseApp(*this);
    };
}

void StoreDetailViewController::askForLogin()
{
    // A login changes what the purchase button may offer, so it is worked out again. Nothing here
    // repeats the action that asked for the login; a cancelled one leaves the button as it was.
    view()->add<StoreLoginDialog>(m_pMarket, [this](bool success) {
        if (!success)
            return;
        StoreLook::showNotice(plat::Bundle::text("Logged in"));
        makePurchaseButton();
    });
}

void StoreDetailViewController::showResult(bool isInstalled)
{
    m_busy.emplace();
    // The notice may outlast this screen. Its callback therefore holds only a weak pointer, and
    // touches `this` after the lock has succeeded; `alive` then keeps the screen until the
    // callback ends, even through close().
    StoreLook::showInstallResult(isInstalled, [this, self = weak_from_this(), isInstalled] {
        const auto alive = self.lock();
        if (!alive)
            return;
        m_busy.reset();
        // Without a presenter there is nothing to close, and the store's list is not marked
        // either.
        if (!presenter())
            return;
        // Only a successful installation makes the list out of date, but the screen closes after a
        // failed one too. The mark is set before closing, so that the store has it by the time it
        // is seen again.
        if (isInstalled && m_pStore)
            m_pStore->setNeedListRefresh(true);
        close();
    });
}

void StoreDetailViewController::doAVIView() const
{
    if (m_appinfo.aviUrl.isEmpty())
        StoreLook::showNotice(plat::Bundle::text("No video"));
    else
        plat::service<plat::OtherApps>().open(m_appinfo.aviUrl);
}

void StoreDetailViewController::doReplyApp()
{
    ScreenParts::flipAndPresent(*this, std::make_shared<StoreAppReviewViewController>(m_pMarket, m_appinfo));
}

void StoreDetailViewController::doFavorite()
{
    // Favourites have a PageLoad of their own, apart from the one that fetches the details and the
    // pictures.
    if (m_install.isLogin())
        StoreFeedback::addFavorite(m_favorite, *m_pMarket, m_appinfo);
}

// Fits any dialog whose constructor takes the market and the record. The definition can stay out
// of the header because the member is private and used only in this source file.
template <class Dialog> void StoreDetailViewController::openDialog()
{
    if (m_install.isLogin())
        view()->add<Dialog>(m_pMarket, m_appinfo);
}

void StoreDetailViewController::doOpenScreenShot()
{
    // Without a sample the frame and its button are still there, but a tap does nothing.
    if (!m_appinfo.sampleUrl.isEmpty())
        present(std::make_shared<StoreScreenShotViewController>(m_pMarket, m_appinfo), true);
}

void StoreDetailViewController::openSellerAppList()
{
    if (!m_pStore)
        return;
    // The store is told which seller to list before this screen closes. A screen without a store
    // has nowhere to show that list and stays open.
    m_pStore->loadSellerAppList(m_appinfo.sellerId);
    close();
}
