/*
 * Places a square picture button by its top right corner, and tells the viewers its size and
 * whether they must leave room for a status bar.
 */
#include "widgets/picture/viewer/ViewerButton.h"

#include "foundation/device/SystemLib.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"

ViewerButton::ViewerButton(Kind kind, QPointF topRight, const std::function<void()> &tapped)
    : Button(QRectF(topRight.x() - getButtonWidth(), topRight.y(), getButtonWidth(), getButtonWidth()))
{
    setBack(plat::Bundle::image(kind == Close ? "zorel_img_manager_icon_closed" : "zorel_img_manager_icon_delete"));
    onTap = [tapped](Button &) { tapped(); };
}

int ViewerButton::getButtonWidth()
{
    return SystemLib::getUIUserInterfaceIdiom() == 1 ? 50 : 35;
}

bool ViewerButton::isStatusBarShown()
{
    // Without a top controller the bar counts as shown, so the viewers leave room for it.
    const plat::Controller *top = plat::Controller::top();
    return !top || !top->hidesStatusBar();
}
