#include "engine/widget/action/PostalButtonViewController.h"

#include "engine/widget/action/PostalWebView.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"

void PostalButtonViewController::loadView()
{
    constexpr double BarHeight = 40;
    const plat::Device &device = plat::Device::current();
    const QSizeF screen = device.shownScreen();
    setView(std::make_unique<plat::View>(QRectF({}, screen)));
    view()->setBackground(Qt::white);

    const double top = m_bHorizonalView ? 0 : int(device.statusBar);
    auto *bar = view()->add<plat::View>(QRectF(0, top, screen.width(), BarHeight));
    auto *title = bar->add<plat::Label>(QRectF(15, 0, screen.width() / 2, BarHeight), QStringLiteral("우편번호"));
    QFont font = title->font();
    font.setPixelSize(14);
    title->setFont(font);

    const double side = device.tablet ? 50 : 35;
    auto *close = bar->add<plat::Button>(QRectF(screen.width() - side - 5, BarHeight / 2 - int(side) / 2, side, side),
                                         QStringLiteral("X"));
    close->setTitleColour(Qt::black);
    close->onTap = [this](plat::Button &) { dismiss(true); };

    const double bottom = top + BarHeight;
    auto *page = view()->add<PostalWebView>(QRectF(1, bottom, screen.width() - 2, screen.height() - bottom));
    page->completePostal = [this](const PostalAddress &found) {
        const auto self = shared_from_this(); // what follows may close the form below
        if (completePostal)
            completePostal(found);
        dismiss(true);
    };
}

int PostalButtonViewController::orientations() const
{
    return plat::Device::current().landscape ? Landscape : Portrait;
}
