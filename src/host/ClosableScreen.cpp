#include "host/ClosableScreen.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/screen/Screen.h"

namespace {

constexpr double side = 44; // of the button

// The part of the screen that neither the notch nor the home indicator covers.
QRectF safeArea()
{
    const QRectF screen = plat::Screen::root().bounds();
    const double notch = SystemLib::getNotchTopHeight();
    return plat::Device::current().landscape ? screen.adjusted(notch, 0, -notch, 0)
                                             : screen.marginsRemoved(plat::Device::current().insets);
}

} // namespace

void ClosableScreen::loadView()
{
    Controller::loadView();
    m_pRoom = view()->add<plat::View>();
    auto *close = view()->add<plat::Button>(QRectF(), QStringLiteral("✕"));
    close->onTap = [this](plat::Button &) { dismiss(true); };
    m_pClose = close;
    resized();
    fill(*m_pRoom);
}

void ClosableScreen::resized()
{
    if (!m_pRoom || !m_pClose)
        return;
    const QRectF area = safeArea();
    m_pClose->setFrame({area.right() - side, area.top(), side, side});
    m_pRoom->setFrame(area.adjusted(0, side, 0, 0));
    for (plat::View *view : m_pRoom->views())
        view->setFrame(m_pRoom->bounds());
}
