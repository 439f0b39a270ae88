#include "book/EBookSettingViewController.h"

#include "book/FolbryPageViewController.h"
#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

constexpr QColor lightGrey(170, 170, 170);
constexpr QColor darkGrey(85, 85, 85);

} // namespace

void EBookSettingViewController::loadView()
{
    setView(std::make_unique<plat::View>(QRectF({0, 0}, plat::Device::current().screen)));
    view()->setBackground(QColor(250, 250, 250));
    const double top = SystemLib::statusBarHeight();
    view()->add<plat::View>(QRectF(0, 0, view()->bounds().width(), top))->setBackground(Qt::black);
    addTitle(top);
    addChoices(top);
    select(FolbryPageViewController::loadPageScreenAlign());
}

void EBookSettingViewController::addTitle(double top)
{
    const double width = view()->bounds().width();
    view()->add<plat::ImageView>(QRectF(0, top, width, 40), plat::Bundle::image("zorel_top_panel"));
    auto *back = view()->add<plat::Button>(QRectF(10, top + 4, 47, 24));
    back->setBack(plat::Bundle::image("market_top_back"));
    back->onTap = [this](plat::Button &) { dismiss(true); };

    const QRectF bar(0, top + 38, width, 25);
    view()->add<plat::ImageView>(bar, plat::Bundle::image("titlebar_sub"));
    auto *title = view()->add<plat::Label>(bar, "  " + plat::Bundle::text("Folbry Setting"));
    title->setFont(plat::systemFont(14));
    title->setColour(QColor::fromRgbF(0.3F, 0.3F, 0.3F));
}

void EBookSettingViewController::addChoices(double top)
{
    auto *panel = view()->add<plat::View>(QRectF(20, top + 113, 270, 220));
    panel->setBorder(2, darkGrey);
    panel->add<plat::Label>(QRectF(0, 10, 240, 40), plat::Bundle::text("Select Alignment Type"))
        ->setAlign(Qt::AlignCenter);
    for (const char *title : {"Page Screen Align Top", "Page Screen Align Center", "Page Screen Align Full"}) {
        const int align = int(m_choices.size());
        auto *button = panel->add<plat::Button>(QRectF(10, 60 + 50 * align, 240, 40), plat::Bundle::text(title));
        button->tag = align;
        button->setTitleColour(lightGrey);
        button->setTitleColour(Qt::blue, plat::Button::Selected);
        button->setTitleColour(Qt::blue, plat::Button::Highlighted);
        button->onTap = [this, align](plat::Button &) {
            select(align);
            FolbryPageViewController::savePageScreenAlign(align);
        };
        m_choices << button;
    }
}

void EBookSettingViewController::select(int align)
{
    for (plat::Button *button : std::as_const(m_choices)) {
        button->setSelected(button->tag == align);
        button->setBorder(1, button->isSelected() ? QColor(Qt::blue) : lightGrey);
    }
}
