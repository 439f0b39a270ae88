/*
 * Stacks the optional bands from the top down and gives the rest of the frame to a table of apps.
 * A refresh stores its request and passes it to the pages, whose answer comes back through
 * didGetAppList() and reloads the table. The table in turn asks this view for rows, counted by the
 * pages' cursor, and each cell reports its row to the pages. The paid filter repeats the stored
 * request with another value, while a swipe on a test app's row brings up a delete button that
 * ends in a fresh list of test apps.
 */
#include "store/screens/StoreAppListView.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/touch/Swipe.h"
#include "store/market/MarketManager.h"
#include "store/screens/ScreenLook.h"
#include "store/screens/StoreDetailViewController.h"
#include "store/screens/StoreViewController.h"

#include <cmath>

namespace {

constexpr double kSubTitleHeight = 35, kMarketInfoHeight = 65, kBottomHeight = 60;
constexpr double kFilterWidth = 160;
constexpr double kStateWidth = 85; // the right column of a row

} // namespace

StoreAppListView::StoreAppListView(const QRectF &frame, std::shared_ptr<MarketManager> market,
                                   StoreViewController &store, int accessory, const QString &subTitle)
    : View(frame), m_pMarket(std::move(market)), m_store(store), m_pages(m_pMarket)
{
    setBackground(ScreenLook::background);
    const double width = frame.width();
    // The top of the next band, moved down by each one that is present: on a phone, banner,
    // subtitle and market info end at 140, 175 and 240, where the table begins.
    double y = accessory & Banner ? makeBanner() : 0;
    if (accessory & SubTitle) {
        // The caption gives way to the radio buttons: at a width of 320 it has 290, or 130 beside
        // the filter.
        const double room = width - 30 - (accessory & PaidFilter ? kFilterWidth : 0);
        ScreenLook::addCaption(*this, {15, y, room, kSubTitleHeight}, subTitle, 18);
        if (accessory & PaidFilter)
            makePaidRadioView(y + (kSubTitleHeight - 20) / 2);
        y += kSubTitleHeight;
        // The line parts the subtitle from the table; the white market box would do so itself.
        if (!(accessory & MarketInfo))
            add(QRectF(0, y - 1, width, 1))->setBackground(ScreenLook::line);
    }
    if (accessory & MarketInfo) {
        m_pMarketInfo = add(QRectF(5, y, width - 10, kMarketInfoHeight));
        m_pMarketInfo->setBackground(Qt::white);
        m_pMarketInfo->setCorner(5);
        y += kMarketInfoHeight;
    }
    m_appTableView = add<plat::Table>(bounds().adjusted(0, y, 0, accessory & BottomButtons ? -kBottomHeight : 0));
    m_appTableView->setBackground(Qt::transparent);
    m_appTableView->lines = true;
    m_appTableView->lineInset = 0;
    m_appTableView->setOwner(this);
    m_pages.onAnswer = [this] { didGetAppList(); };
}

// Puts the chosen paid filter in place of whatever the caller's request holds. The request is kept
// because the radio buttons send it again and rowTapped() takes the market's number from it.
void StoreAppListView::refreshAppList(const AppPages::Request &request)
{
    // A radio button passes m_request itself, so this may be a self-assignment; what follows works
    // on the member alone.
    m_request = request;
    m_request.paid = m_strPaid;
    m_pages.refresh(m_request);
    m_appTableView->reload();
}

// Needs the MarketInfo accessory, since setMarketInfo() writes into that band without testing for
// it.
void StoreAppListView::refreshMarketAppList(const MemberMarket &market)
{
    setMarketInfo(market);
    refreshAppList({.source = AppPages::Request::MemberMarket, .market = market.id, .useCursor = true});
}

double StoreAppListView::makeBanner()
{
    const bool isTablet = plat::Device::current().tablet;
    const double height = isTablet ? 334 : 140, margin = isTablet ? 10 : 5;
    auto *banner = add<plat::ImageView>(QRectF(margin, margin, bounds().width() - 2 * margin, height - 2 * margin));
    m_pMarket->getMarketBannerImage(m_load, [banner](const QImage &image) { banner->setPicture(image); });
    return height;
}

// Lays out three choices of 50 each from the left end of the filter's room: at a width of 320 they
// begin at 160, 210 and 260.
void StoreAppListView::makePaidRadioView(double y)
{
    const QPair<QString, int> choices[] = {
        {plat::Bundle::text("All"), -1}, {plat::Bundle::text("Charged"), 1}, {plat::Bundle::text("Free"), 0}};
    double x = bounds().width() - kFilterWidth;
    for (const auto &[caption, paid] : choices) {
        auto *radio = add<plat::Button>(QRectF(x, y, 20, 20));
        radio->setBack(plat::Bundle::image("button_radio_off"));
        radio->setBack(plat::Bundle::image("button_radio_on"), plat::Button::Selected);
        radio->tag = paid;
        m_paidRadios << radio;
        ScreenLook::addCaption(*this, {x + 22, y, 28, 20}, caption, 13);
        // An empty button over both circle and caption, added after them, so that a tap on either
        // one counts. The choice must be made before the refresh, which reads m_strPaid.
        add<plat::Button>(QRectF(x, y, 50, 20))->onTap = [this, radio](plat::Button &) {
            paidSelect(*radio);
            refreshAppList(m_request);
        };
        x += 50;
    }
    // Sets "All", and with it m_strPaid to "-1", without asking for a list; the first refresh
    // sends it.
    paidSelect(*m_paidRadios.first());
}

void StoreAppListView::setMarketInfo(const MemberMarket &market)
{
    const auto addFigure = [this](double x, double y, const QString &caption, const QString &value, double width) {
        StoreLook::addLabel(*m_pMarketInfo, {x, y, 50, 20}, caption, 14, ScreenLook::softText);
        StoreLook::addLabel(*m_pMarketInfo, {x + 50, y, width, 20}, value, 14, ScreenLook::text);
    };
    const double right = m_pMarketInfo->bounds().width() - 120;
    addFigure(10, 10, plat::Bundle::text("Owner"), market.adminName, 130);
    addFigure(right, 10, plat::Bundle::text("Members"), market.userCount, 60);
    addFigure(10, 30, plat::Bundle::text("Opened on"), market.openDay, 130);
    addFigure(right, 30, plat::Bundle::text("Apps"), market.openApps, 60);
}

// Writes the price of an app that is not installed, and otherwise its state, against the right
// edge. Text appears only if dvTool is empty or begins with the prefix tested below.
void StoreAppListView::addState(plat::View &row, const MarketAppInfo &app) const
{
    const bool isOffered = app.status == MarketAppInfo::NotInstalled;
    double right = bounds().width() - 10;
    if (isOffered && app.price > 0 && app.canUsePoint) {
        // The icon takes the last 10 and the price moves left by as much: at a width of 320 the
        // icon stands from 300 to 310 and the price ends at 300.
        right -= 10;
        StoreLook::addImage(row, {right, 17.5, 10, 10}, plat::Bundle::image("store_point_icon"));
    }
    if (app.dvTool.isEmpty() || app.dvTool.startsWith("Zorel")) {
        StoreLook::addLabel(row, {right - kStateWidth, 15, kStateWidth, 15},
                            isOffered ? ScreenLook::priceText(app.price) : StoreLook::stateText(app), 12,
                            {255, 110, 33}, Qt::AlignRight);
    }
}

// Selects by address, so the argument must be one of m_paidRadios itself; a copy would match none.
// Its tag becomes the value to send.
void StoreAppListView::paidSelect(const plat::Button &chosen)
{
    for (plat::Button *radio : m_paidRadios)
        radio->setSelected(radio == &chosen);
    m_strPaid = QString::number(chosen.tag);
}

void StoreAppListView::didGetAppList()
{
    if (m_pages.apps().isEmpty())
        StoreLook::showNotice(m_pages.emptyText());
    m_appTableView->reload();
}

// One delete button exists at a time. Swiping the row that has it changes nothing, so repeated
// calls of one gesture don't restart the animation; swiping another row moves it there.
void StoreAppListView::swipeApp(plat::View &content, int row)
{
    if (m_deleteButton && m_deleteButton->tag == row)
        return;
    removeDeleteButton();
    const QRectF place(bounds().width() - 60, 10, 50, 30);
    m_deleteButton = ScreenLook::addButton(content, place, plat::Bundle::text("Delete"), ScreenLook::BlueGrey,
                                           [this, row] { deleteApp(row); });
    m_deleteButton->tag = row;
    m_deleteButton->setClips(true);
    // Starts with no width at its right edge and grows leftwards: at a width of 320, from 310 to
    // the full span of 260 to 310. Clipping hides the title while there is no room for it.
    m_deleteButton->setFrame(place.adjusted(place.width(), 0, 0, 0));
    plat::animate({.duration = 0.3}, [&] { m_deleteButton->setFrame(place); });
}

void StoreAppListView::deleteApp(int row)
{
    // The banner comes through the same m_load, so a tap has no effect while either request is
    // running.
    if (m_load.isRunning())
        return;
    // The list is fetched again only after a yes. A refusal shows the market's message and leaves
    // row and button as they are, so that the member can tap again.
    m_pMarket->deleteTestApp(m_load, m_pages.apps().value(row), [this](const MarketReply &reply) {
        if (!reply.isYes()) {
            StoreLook::showNotice(reply.message());
            return;
        }
        removeDeleteButton();
        refreshTestAppList();
    });
}

void StoreAppListView::removeDeleteButton()
{
    // The member is emptied before the button goes. It may be null already, since the button lives
    // in a cell and QPointer clears itself when that is destroyed.
    if (plat::Button *button = std::exchange(m_deleteButton, nullptr))
        button->remove();
}

plat::Cell *StoreAppListView::cell(plat::Table &, int row)
{
    const MarketAppInfo app = m_pages.apps().value(row);
    // What the icon on the left and the state column on the right leave: 320 - 50 - 85 = 185.
    const double width = bounds().width(), nameWidth = std::trunc(width - 50 - kStateWidth);
    auto *cell = new plat::Cell;
    plat::View &content = *cell->content;
    StoreLook::loadIcon(*StoreLook::addImage(content, {5, 5, 40, 40}), *m_pMarket, app);
    StoreLook::addLabel(content, {50, 0, nameWidth, 25}, app.appName, 17, ScreenLook::text);
    StoreLook::addLabel(content, {50, 25, nameWidth, 20}, app.description, 12, ScreenLook::softText);
    addState(content, app);
    if (!m_pMarket->isPremiumMarket()) {
        // Shows the seller's id up to the "@", or all of it if there is none.
        StoreLook::addLabel(content, {width - kStateWidth - 10, 0, kStateWidth, 15}, app.sellerId.section('@', 0, 0),
                            10, ScreenLook::faintText, Qt::AlignRight);
        ScreenLook::addScore(content, {width - 75, 30}, app.userScore);
    }
    if (app.isTestApp()) {
        auto *swipe = content.addGesture<plat::Swipe>();
        swipe->way = plat::Swipe::Left | plat::Swipe::Right;
        swipe->onChange = [this, &content, row](plat::Gesture &) { swipeApp(content, row); };
    }
    m_pages.rowShown(row);
    return cell;
}

void StoreAppListView::rowTapped(plat::Table &, int row)
{
    // A tap on the row with the delete button only takes the button away; the details need a
    // second tap.
    if (m_deleteButton && m_deleteButton->tag == row) {
        removeDeleteButton();
    } else if (row < m_pages.cursor()) {
        // A copy, so that the market's number goes to the detail screen and not into the list. The
        // test against the cursor above keeps the index within the rows shown.
        MarketAppInfo app = m_pages.apps()[row];
        app.marketID = m_request.market;
        m_store.present(std::make_shared<StoreDetailViewController>(m_pMarket, app, &m_store), true);
    }
}
