#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QImage>

namespace plat {
class Button;
class ImageView;
} // namespace plat

// A camera with a mark in the middle, to aim at a colour. The user checks the photo before it counts.
class FocusCameraViewController : public plat::Controller, public plat::BackKeyTaker
{
public:
    using Done = std::function<void(const QImage &photo)>; // when the screen has gone; not after a cancel

    explicit FocusCameraViewController(Done done) : m_done(std::move(done)) {}
    ~FocusCameraViewController() override;

    void viewLoaded() override;
    void willShow() override;
    void willHide() override;
    void backKeyPressed() override;

private:
    QRectF getCameraPreviewSize();
    plat::Button *addButton(plat::View &parent, double left, double width, void (FocusCameraViewController::*tapped)());
    void takePicture();
    void retakePicture();
    void useImage();
    void cancel();

    Done m_done;
    QImage m_seen, m_picture;
    bool m_bRunning = false;
    QPointer<plat::ImageView> m_previewView; // preview and check image belong to the view
    QPointer<plat::View> m_checkImageView;
};
