#include "foundation/dialogs/VxModalView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/screen/Controller.h"

VxModalView::VxModalView(const QRectF &frame) : View(frame)
{
    plat::TextBox::leaveAll(nullptr); // an edit below the dialog would go on unseen
    double top = frame.top();
    const plat::Controller *controller = plat::Controller::top();
    if (!controller || !controller->hidesStatusBar())
        top = SystemLib::checkFixScreenSize() ? 20 : top + SystemLib::statusBarHeight();
    m_pDimmingView = add(QRectF({frame.left(), top}, frame.size()));
    m_pDimmingView->setBackground(Qt::black);
    m_pDimmingView->setAlpha(0.4);
    m_pDimmingView->takesTouches = false;
}

// A page of a book fills the screen itself, and takes its dialogs along when it is turned.
plat::View *VxModalView::placeFor(plat::Controller &form)
{
    plat::View *place = form.view();
    const QSizeF screen = plat::Device::current().shownScreen();
    while (place->bounds().size() != screen && place->parentView() && place->parentView()->controller())
        place = place->parentView()->controller()->view();
    return place;
}

// Where the status bar shows, the dimmed part reaches further down than the frame, and takes touches there as well.
plat::View *VxModalView::hit(QPointF point)
{
    if (plat::View *view = View::hit(point))
        return view;
    const bool isDimmed = m_pDimmingView->frame().translated(frame().topLeft()).contains(point);
    return isDimmed && takesTouches && !isHidden() ? this : nullptr;
}
