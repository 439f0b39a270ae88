#include "foundation/dialogs/VxModalView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Controller.h"

VxModalView::VxModalView(const QRectF &frame) : View(frame)
{
    plat::TextBox::leaveAll(nullptr); // an edit below would go on unseen
    double top = frame.top();
    const plat::Controller *controller = plat::Controller::top();
    if (!controller || !controller->hidesStatusBar())
        top = SystemLib::checkFixScreenSize() ? 20 : top + SystemLib::statusBarHeight();
    m_pDimmingView = add(QRectF({frame.left(), top}, frame.size()));
    m_pDimmingView->setBackground(Qt::black);
    m_pDimmingView->setAlpha(0.4);
    m_pDimmingView->takesTouches = false;
}

// Where the status bar shows, the dimmed part reaches further down than the frame. It belongs to the cover all the same.
plat::View *VxModalView::hit(QPointF point)
{
    if (plat::View *view = View::hit(point))
        return view;
    const bool isDimmed = m_pDimmingView->frame().translated(frame().topLeft()).contains(point);
    return isDimmed && takesTouches && !isHidden() ? this : nullptr;
}
