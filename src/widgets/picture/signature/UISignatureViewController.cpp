/*
 * Runs a full screen for signing: a drawing area with a panel of buttons over its top edge.
 * loadView() creates the draw view that the other methods work on, so it must run before them. The
 * pickers hand their width and colour to the draw view, which holds the drawing. Both ways of
 * saving, the button and the question asked by back(), end in save(), which sends out the cropped
 * image and closes the screen.
 */
#include "widgets/picture/signature/UISignatureViewController.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "widgets/picture/signature/UISignatureLinePicker.h"
#include "widgets/picture/signature/VxColorPicker.h"
#include "widgets/picture/signature/VxDrawView.h"

#include <cmath>
#include <numbers>

using plat::Bundle;

namespace {

// Used for the panel's image and for the place of the line picker, which so opens right below the
// panel.
constexpr double kPanelHeight = 40;

} // namespace

void UISignatureViewController::loadView()
{
    const QSizeF screen = plat::Device::current().screen;
    const bool isFixed = SystemLib::checkFixScreenSize();
    const double top = isFixed ? 20 : std::trunc(SystemLib::statusBarHeight());
    const double width = screen.width();
    // Without a fixed size, a screen height of 800, a status bar of 24.5 and a home indicator of
    // 34 give a top of 24 and a height of 742, so the drawing area ends at 766, above the
    // indicator.
    const double height = screen.height() - (isFixed ? 0 : top + SystemLib::getHomeIndicatorBottomHeight(m_bFolbry));

    setView(std::make_unique<plat::View>(QRectF({0, 0}, screen)));
    view()->setBackground(Qt::black);
    m_drawView = view()->add<VxDrawView>(QRectF(0, top, width, height));
    m_drawView->setBackground(Qt::white);
    view()->add<plat::ImageView>(QRectF(0, top, width, kPanelHeight), Bundle::image("zorel_top_panel_nonText"));

    using Self = UISignatureViewController;
    addButton({10, top + 4, 47, 24}, "market_top_back", &Self::back);
    // The three icons are 23 wide with gaps of 12, centred as a group: on a width of 320 they
    // start at 113.5, 148.5 and 183.5.
    addButton({width / 2 - 46.5, top + 6, 23, 23}, "zorel_ico35_thickness", &Self::toggleLinePicker);
    addButton({width / 2 - 11.5, top + 6, 23, 23}, "zorel_ico35_color", &Self::showColorPicker);
    addButton({width / 2 + 23.5, top + 6, 23, 23}, "zorel_ico35_del", &Self::clear);
    plat::Button *save = addButton({width - 52, top + 6, 40, 23}, {}, &Self::save);
    save->setTitle(Bundle::text("Save"));
    save->setTitleColour(Qt::white);
    save->label().setFont(plat::systemFont(16));
}

plat::Button *UISignatureViewController::addButton(const QRectF &frame, const QString &icon,
                                                   void (UISignatureViewController::*tapped)())
{
    auto *button = view()->add<plat::Button>(frame);
    if (!icon.isEmpty())
        button->setIcon(Bundle::image(icon));
    button->onTap = [this, tapped](plat::Button &) { (this->*tapped)(); };
    return button;
}

void UISignatureViewController::back()
{
    // A null image means that nothing is drawn, so there is nothing to ask about.
    if (m_drawView->getImage().isNull()) {
        dismiss(true);
        return;
    }
    // The answer comes later, when the screen may be closed or the controller gone. The weak
    // pointer does not keep the controller alive while the question is open; the lock holds it for
    // as long as the answer is handled.
    const auto answered = [this, alive = weak_from_this()](int button, const QString &) {
        const auto self = alive.lock();
        if (!self || !presenter())
            return;
        // The number is the place in the list of buttons below: 0 saves, the other closes the
        // screen without saving.
        if (button == 0)
            save();
        else
            dismiss(true);
    };
    plat::show({.title = Bundle::text("Save Image Title"),
                .text = Bundle::text("Save Image Confirm"),
                .buttons = {Bundle::text("Save"), Bundle::text("Cancel")},
                .answered = answered});
}

void UISignatureViewController::toggleLinePicker()
{
    if (m_linePicker) {
        // The field is emptied before the picker is removed, so it does not point to a removed
        // view and the next tap opens a new picker.
        std::exchange(m_linePicker, nullptr)->remove();
        return;
    }
    // Below the panel, where the picker leaves its own button free.
    auto *picker = view()->add<UISignatureLinePicker>(QRectF(130, m_drawView->frame().top() + kPanelHeight, 180, 150));
    // The picker is open whenever this runs, so the toggle closes it: choosing a width also ends
    // the choice.
    picker->setLineWidth = [this](double width) {
        m_drawView->setLineWidth(width);
        toggleLinePicker();
    };
    // At minus a quarter turn the picker stands edge-on and cannot be seen; from there it swings
    // round to face the user.
    picker->animate("flip", {.key = plat::Key::TurnY,
                             .from = -std::numbers::pi / 2,
                             .to = 0.0,
                             .duration = 0.5,
                             .curve = plat::Curve::EaseOut});
    m_linePicker = picker;
}

void UISignatureViewController::showColorPicker()
{
    // The handler is set on the picker that open() returns, so the chosen colour reaches the draw
    // view without a field for the picker here.
    VxColorPicker::open(*this, m_drawView->lineColor()).setColor = [this](const QColor &colour) {
        m_drawView->setLineColor(colour);
    };
}

void UISignatureViewController::clear()
{
    m_drawView->deleteImage();
}

void UISignatureViewController::save()
{
    // The handler may close the screen and let go of the last other owner. This pointer keeps the
    // controller alive for the lines after the call.
    const auto self = shared_from_this();
    plat::notify(saveSignatureImage, m_drawView->getCropImage());
    if (presenter()) // the handler may have closed the screen
        dismiss(true);
}
