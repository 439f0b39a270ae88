#include "foundation/dialogs/VxWaitView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Spinner.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Screen.h"

VxWaitView *VxWaitView::sharedInstance()
{
    static VxWaitView s_view;
    plat::View &screen = plat::Screen::root();
    if (!s_view.m_pBackgroundView) {
        s_view.m_nCount = 0;
        s_view.m_dWidth = 0;
        s_view.m_pBackgroundView = screen.add(QRectF(0, 0, 50, 50));
        s_view.m_pBackgroundView->setHidden(true);
        s_view.setIsGif(false);
    }
    if (s_view.m_dWidth != screen.bounds().width()) { // new, or the device was turned
        s_view.m_pBackgroundView->setPosition(screen.bounds().center());
        s_view.m_dWidth = screen.bounds().width();
    }
    return &s_view;
}

void VxWaitView::showWaitView()
{
    if (!m_pBackgroundView)
        return;
    plat::Controller *screen = plat::Controller::top(); // a private one lies higher than others
    m_pBackgroundView->setDepth(screen && screen->isLoaded() ? screen->view()->state().depth : 0);
    m_pBackgroundView->toFront();
    ++m_nCount;
    m_pBackgroundView->setHidden(false);
    play(true);
}

void VxWaitView::hideWaitView()
{
    if (--m_nCount >= 1)
        return;
    m_nCount = 0;
    if (!m_pBackgroundView)
        return;
    m_pBackgroundView->setHidden(true);
    play(false);
}

void VxWaitView::setIsGif(bool isGIF)
{
    if (!m_pBackgroundView)
        return;
    for (plat::View *view : std::vector<plat::View *>(m_pBackgroundView->views()))
        view->remove();
    m_pWaitView = nullptr;
    m_pWaitImageView = nullptr;
    m_pBackgroundView->setBackground(isGIF ? Qt::white : Qt::transparent);
    m_pBackgroundView->setCorner(isGIF ? 25 : 0);
    if (isGIF)
        initWaitImageView();
    else
        initWaitView();
    play(m_nCount > 0);
}

void VxWaitView::initWaitView()
{
    m_pWaitView = m_pBackgroundView->add<plat::Spinner>();
    m_pWaitView->setFrame(QRectF(10, 10, 30, 30));
}

void VxWaitView::initWaitImageView()
{
    m_pWaitImageView = m_pBackgroundView->add<plat::ImageView>(QRectF(0, 0, 50, 50));
}

void VxWaitView::play(bool isShown)
{
    if (m_pWaitView) {
        if (isShown)
            m_pWaitView->start();
        else
            m_pWaitView->stop();
        return;
    }
    if (!isShown) {
        m_pWaitImageView->stopPlaying();
        return;
    }
    QList<QImage> images;
    for (int i = 1; i <= 7; ++i)
        images += plat::Bundle::image(QStringLiteral("quillon_progress_%1").arg(i));
    m_pWaitImageView->play(images, 1.5);
}
