#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QImage>

namespace plat {

class Button;
class ImageView;
class Label;

// The screen on which the user takes one picture with the camera.
class CameraScreen : public Controller, public BackKeyTaker
{
public:
    explicit CameraScreen(std::function<void(const QImage &)> done); // a null picture: cancelled
    ~CameraScreen() override;
    void viewLoaded() override;
    void resized() override;
    void willShow() override;
    void willHide() override;
    void backKeyPressed() override { end({}); }

private:
    void end(const QImage &picture);

    std::function<void(const QImage &)> m_done;
    bool m_bRunning = false;
    QImage m_seen;
    ImageView *m_pPreview = nullptr; // the views belong to the controller's view
    Label *m_pMessage = nullptr;
    Button *m_pShutter = nullptr, *m_pCancel = nullptr;
};

} // namespace plat
