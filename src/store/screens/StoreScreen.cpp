/*
 * Gives the store's screens their ground, title bar and measures. A subclass calls loadView()
 * first, then makeTopMenuView(), and puts its content into contentArea(). All of them measure from
 * barTop(), so band, bar and content meet without a gap. The back button and the back key both end
 * in the virtual close().
 */
#include "store/screens/StoreScreen.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "store/market/MarketManager.h"
#include "store/screens/ScreenLook.h"

#include <cmath>

namespace {

constexpr double kBarHeight = 40;

} // namespace

void StoreScreen::close()
{
    dismiss(true);
}

void StoreScreen::loadView()
{
    Controller::loadView();
    view()->setBackground(ScreenLook::background);
    view()->add(QRectF(0, 0, view()->bounds().width(), barTop()))->setBackground(Qt::black);
    auto *besideInputs = view()->addGesture<plat::Tap>(); // closes the keyboard
    besideInputs->cancelsTouches = false;                 // the rows of lists and dialogs hear of it too
    besideInputs->onChange = [this](plat::Gesture &) { plat::TextBox::leaveAll(view()); };
}

void StoreScreen::makeTopMenuView(Logo logo)
{
    const double width = view()->bounds().width(), top = barTop();
    view()->add<plat::ImageView>(QRectF(0, top, width, kBarHeight), plat::Bundle::image("market_top_panel"));
    // Indexed by Logo, so the order must follow the enum. On a width of 320 the lone logo starts
    // at 105.
    const QRectF places[] = {
        {70, top + 7, 110, 18}, {width - 100, top + 7, 90, 16}, {width / 2 - 55, top + 6, 110, 18}};
    StoreLook::addImage(*view(), places[logo], plat::Bundle::image("store_top_logo"));
    if (logo == LogoAlone)
        return;
    auto *back = view()->add<plat::Button>(QRectF(10, top + 4, 47, 24));
    back->setBack(plat::Bundle::image("market_top_back"));
    back->onTap = [this](plat::Button &) { close(); };
}

StoreScreen::Logo StoreScreen::marketLogo() const
{
    return m_pMarket->isPremiumMarket() ? LogoRight : LogoLeft;
}

double StoreScreen::barTop()
{
    // The fraction is cut off, so a status bar of 44.7 puts the title bar at 44.
    return SystemLib::checkFixScreenSize() ? 20 : std::trunc(SystemLib::statusBarHeight());
}

QRectF StoreScreen::contentArea()
{
    return view()->bounds().adjusted(0, barTop() + kBarHeight, 0, 0);
}
