#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <QImage>
#include <QStringList>

class ZXingViewController;

namespace plat {
class Button;
class ImageView;
class Label;
} // namespace plat

// Gets the codes that a scanner screen reads, and closes the screen when it has enough.
class ZXingViewDelegate
{
public:
    virtual ~ZXingViewDelegate() = default;
    virtual void zxingViewController(ZXingViewController &controller, const QString &result) = 0;
};

// A full screen with the camera's picture that reads one bar or QR code after the other, until the user cancels.
class ZXingViewController : public plat::Controller, public plat::BackKeyTaker
{
public:
    ~ZXingViewController() override;

    void setZxingViewDelegate(ZXingViewDelegate *delegate) { m_pDelegate = delegate; } // lives longer than the screen
    static QString barcodeFormatToString(int format);                                  // the name of a kind of code

    void loadView() override;
    void willShow() override;
    void backKeyPressed() override { cancelAction(); }
    void willHide() override;
    void resized() override;
    int orientations() const override { return Portrait | Landscape; }

protected:
    void start();
    void stop();

    QStringList m_saKinds;       // kinds of codes, as plat::readCode() names them; none: all
    bool m_bFrontCamera = false; // at the user's side

private:
    void captureResult(const QImage &image);
    QRect rectOfInterest(QSizeF image) const;
    void cancelAction();

    ZXingViewDelegate *m_pDelegate = nullptr;
    bool m_bRunning = false;
    plat::ImageView *m_pPreview = nullptr; // belongs to the screen's view, as the next ones do
    plat::View *m_pScanView = nullptr;     // marks where codes are read
    plat::Label *m_pMessage = nullptr;
    plat::Button *m_pCancel = nullptr;
    plat::Calls m_calls;
};
