/*
 * Builds the base of the store's popups: a view as large as the device window, with the box, its
 * title and a line below it. Subclasses add their content to m_dialogView from m_nYPos down and
 * can correct the height afterwards with setDialogHeight().
 */
#include "store/look/DOZStorePopupView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/screen/Controller.h"
#include "store/look/StoreLook.h"

DOZStorePopupView::DOZStorePopupView(QSizeF size) : VxModalView(SystemLib::getDeviceWindowRect())
{
    // Width and height fall back separately: on a phone, {0, 170} gives a box of 250 by 170.
    const QSizeF usual = plat::Device::current().tablet ? QSizeF(384, 502) : QSizeF(250, 350);
    const double width = size.width() > 0 ? size.width() : usual.width();
    // The width has to be right from here on, because setDialogHeight() takes it from this frame.
    // The height follows below.
    m_dialogView = add(QRectF(0, 0, width, 0));
    m_dialogView->setBackground(Qt::white);
    m_dialogView->setCorner(10);
    setDialogHeight(size.height() > 0 ? size.height() : usual.height());
    m_titleLabel = StoreLook::addLabel(*m_dialogView, {20, 20, width - 40, 30}, "", 17, StoreLook::blue);
    m_dialogView->add(QRectF(20, 55, width - 40, 1))->setBackground(StoreLook::blue);
}

void DOZStorePopupView::setTitle(const QString &title, Qt::Alignment alignment)
{
    m_titleLabel->setText(title);
    m_titleLabel->setAlign(alignment | Qt::AlignVCenter);
}

void DOZStorePopupView::show()
{
    plat::Controller::top()->view()->insert(this);
}

void DOZStorePopupView::setDialogHeight(double height)
{
    QRectF frame(0, 0, m_dialogView->frame().width(), height);
    frame.moveCenter(bounds().center());
    m_dialogView->setFrame(frame);
}

// The box moves alone, so that the window stays dimmed up to its edges.
void DOZStorePopupView::avoidKeyboard(bool isShown)
{
    // Back to the centre first, so that the lift is measured from there and a second call does not
    // add to the first. With the keyboard gone, this is all that is needed.
    m_dialogView->setPosition(bounds().center());
    if (isShown)
        m_dialogView->setPosition(bounds().center() - QPointF(0, StoreLook::keyboardLift(*m_dialogView)));
}
