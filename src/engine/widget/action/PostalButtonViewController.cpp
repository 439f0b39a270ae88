#include "engine/widget/action/PostalButtonViewController.h"

#include "engine/widget/action/PostalWebView.h"
#include "foundation/dialogs/TitleBar.h"
#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

void PostalButtonViewController::loadView()
{
    const QSizeF screen = plat::Device::current().shownScreen();
    setView(std::make_unique<plat::View>(QRectF({}, screen)));
    view()->setBackground(Qt::white);

    auto *bar = view()->add<TitleBar>(screen.width(), m_bHorizonalView, plat::Bundle::text("Postal code"), 5);
    bar->closeButton().onTap = [this](plat::Button &) { dismiss(true); };

    const double bottom = bar->frame().bottom();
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
