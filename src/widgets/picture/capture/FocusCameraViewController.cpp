/*
 * Shows the live camera picture under a ring and a dot, lets the user freeze one frame and check
 * it, and hands that frame to the call-back once the screen is dismissed. While the camera runs,
 * between willShow and willHide, each frame goes to m_seen and the preview. takePicture copies the
 * newest one to m_picture and lays a check view over the preview, which retakePicture takes away
 * and useImage accepts. useImage and cancel both empty m_done, so whichever comes first closes the
 * screen and the other then does nothing.
 */
#include "widgets/picture/capture/FocusCameraViewController.h"

#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/services/Cameras.h"

namespace {

constexpr double kMargin = 10, kButton = 50, kCheckButton = 70;

plat::View *addCircle(plat::View &parent, QPointF centre, double size)
{
    // A corner of half the size turns the square into a circle: 50 gives a radius of 25.
    plat::View *circle = parent.add(QRectF(0, 0, size, size));
    circle->setPosition(centre);
    circle->setCorner(size / 2);
    circle->takesTouches = false;
    return circle;
}

} // namespace

FocusCameraViewController::~FocusCameraViewController()
{
    // The frame call-back holds `this`, so the camera must stop before the object goes. After an
    // ordinary hide this does nothing.
    FocusCameraViewController::willHide();
}

void FocusCameraViewController::viewLoaded()
{
    view()->setBackground(Qt::black);
    m_previewView = view()->add<plat::ImageView>(view()->bounds());
    m_previewView->setMode(plat::ImageView::Fit);
    const QPointF aim = view()->bounds().center(); // where the preview has its middle, whose colour is read
    addCircle(*view(), aim, 50)->setBorder(1, Qt::white);
    addCircle(*view(), aim, 2)->setBackground(Qt::white);
    addButton(*view(), kMargin, kButton, &FocusCameraViewController::takePicture)
        ->setBack(plat::Bundle::image("camera"));
    addButton(*view(), 2 * kMargin + kButton, kButton, &FocusCameraViewController::cancel)
        ->setBack(plat::Bundle::image("zorel_img_manager_icon_closed"));
}

void FocusCameraViewController::willShow()
{
    if (m_bRunning)
        return;
    // The result is kept as the running state: after a failed start the next willShow tries again,
    // and willHide has nothing to stop.
    m_bRunning = plat::service<plat::Cameras>().start([this](const QImage &frame) {
        m_seen = frame;
        if (m_previewView)
            m_previewView->setPicture(frame);
    });
    if (!m_bRunning)
        VxLog::error("Unable to access back camera!");
}

void FocusCameraViewController::willHide()
{
    if (std::exchange(m_bRunning, false))
        plat::service<plat::Cameras>().stop();
}

void FocusCameraViewController::backKeyPressed()
{
    // The back key leaves the check view first; only from the live preview does it close the
    // screen.
    if (m_checkImageView)
        retakePicture();
    else
        cancel();
}

QRectF FocusCameraViewController::getCameraPreviewSize()
{
    const QSizeF screen = view()->bounds().size();
    // Height of a 3:4 upright picture. A screen of 390 by 844 gives 520 high with 324 free, so the
    // top is at 162; with 54 or less free the picture starts at the top edge.
    const double height = screen.width() * 4 / 3, free = screen.height() - height;
    return {0, free > 54 ? free / 2 : 0, screen.width(), height};
}

plat::Button *FocusCameraViewController::addButton(plat::View &parent, double left, double width,
                                                   void (FocusCameraViewController::*tapped)())
{
    auto *button = parent.add<plat::Button>(QRectF(left, parent.bounds().height() - kMargin - kButton, width, kButton));
    button->setTitleColour(Qt::white);
    button->label().setFont(plat::systemFont(15));
    button->onTap = [this, tapped](plat::Button &) { (this->*tapped)(); };
    return button;
}

void FocusCameraViewController::takePicture()
{
    // Before the first frame there is nothing to check, so the tap has no effect.
    if (m_seen.isNull())
        return;
    // The camera runs on behind the check view and keeps replacing m_seen, so the photo being
    // checked needs its own copy.
    m_picture = m_seen;
    m_checkImageView = view()->add(view()->bounds());
    m_checkImageView->setBackground(Qt::black);
    m_checkImageView->add<plat::ImageView>(getCameraPreviewSize(), m_picture)->setMode(plat::ImageView::Fit);
    addButton(*m_checkImageView, kMargin, kCheckButton, &FocusCameraViewController::retakePicture)
        ->setTitle(plat::Bundle::text("Take again"));
    addButton(*m_checkImageView, view()->bounds().width() - kMargin - kCheckButton, kCheckButton,
              &FocusCameraViewController::useImage)
        ->setTitle(plat::Bundle::text("Use photo"));
}

void FocusCameraViewController::retakePicture()
{
    if (m_checkImageView)
        m_checkImageView->remove();
    // backKeyPressed reads this pointer to choose between retaking and cancelling.
    m_checkImageView = nullptr;
}

void FocusCameraViewController::useImage()
{
    // The closure owns copies of the call-back and the photo, so it does not need this controller
    // once the screen has gone.
    if (m_done) // a second tap may come while the screen goes
        dismiss(true, [done = std::exchange(m_done, {}), photo = m_picture] { done(photo); });
}

void FocusCameraViewController::cancel()
{
    if (std::exchange(m_done, {}))
        dismiss(true);
}
