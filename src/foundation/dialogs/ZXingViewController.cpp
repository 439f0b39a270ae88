#include "foundation/dialogs/ZXingViewController.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Codes.h"
#include "platform/io/Bundle.h"
#include "platform/services/Cameras.h"
#include "platform/services/Sounds.h"

namespace {

constexpr int vibration = 4095; // a system sound
constexpr double pauseTime = 2; // seconds in which the user takes the code away

} // namespace

ZXingViewController::~ZXingViewController()
{
    stop();
}

QString ZXingViewController::barcodeFormatToString(int format)
{
    static const QStringList names{"Aztec",  "CODABAR",      "Code 39", "Code 93", "Code 128",         "Data Matrix",
                                   "EAN-8",  "EAN-13",       "ITF",     "Unknown", "PDF417",           "QR Code",
                                   "RSS 14", "RSS Expanded", "UPCA",    "UPCE",    "UPC/EAN extension"};
    return names.value(format, "Unknown");
}

void ZXingViewController::loadView()
{
    auto root = std::make_unique<plat::View>();
    root->setBackground(Qt::black);
    m_pPreview = root->add<plat::ImageView>();
    m_pPreview->setMode(plat::ImageView::Fill);
    m_pScanView = root->add();
    m_pScanView->setBackground(Qt::white);
    m_pScanView->setAlpha(0.3);
    m_pMessage = root->add<plat::Label>(QRectF(), plat::Bundle::text("No Camera Picture"));
    m_pMessage->setColour(Qt::white);
    m_pMessage->setAlign(Qt::AlignCenter);
    m_pMessage->setLines(0);
    m_pMessage->setHidden(true);
    m_pCancel = root->add<plat::Button>(QRectF(), plat::Bundle::text("Cancel"));
    m_pCancel->setBackground(Qt::black);
    m_pCancel->setTitleColour(Qt::white);
    m_pCancel->setTitleColour(Qt::gray, plat::Button::Highlighted);
    m_pCancel->onTap = [this](plat::Button &) { cancelAction(); };
    setView(std::move(root));
    resized();
}

void ZXingViewController::resized()
{
    if (!isLoaded())
        return;
    const QSizeF size = plat::Device::current().shownScreen();
    const double width = size.width(), height = size.height();
    view()->setFrame({{0, 0}, size});
    m_pPreview->setFrame(view()->bounds());
    m_pScanView->setFrame({width / 6, height / 4, 2 * width / 3, height / 2});
    m_pMessage->setFrame(m_pScanView->frame());
    m_pCancel->setFrame({0, height - 60, width, 60});
}

void ZXingViewController::willShow()
{
    start();
}

void ZXingViewController::willHide()
{
    stop();
}

void ZXingViewController::start()
{
    if (!m_bRunning)
        m_bRunning =
            plat::service<plat::Cameras>().start([this](const QImage &image) { captureResult(image); }, m_bFrontCamera);
    m_pMessage->setHidden(m_bRunning);
}

void ZXingViewController::stop()
{
    m_calls.cancelAll();
    if (std::exchange(m_bRunning, false))
        plat::service<plat::Cameras>().stop();
}

void ZXingViewController::captureResult(const QImage &image)
{
    if (!m_bRunning)
        return;
    m_pPreview->setPicture(image);
    const QString text = plat::readCode(image.copy(rectOfInterest(image.size())), m_saKinds);
    if (text.isEmpty())
        return;
    stop();
    m_calls.after(pauseTime, [this] { start(); });
    plat::service<plat::Sounds>().signal(vibration);
    if (m_pDelegate)
        m_pDelegate->zxingViewController(*this, text); // may close the screen
}

// The part of the camera's picture that lies under the scan view. The picture fills the screen, cut on two sides.
QRect ZXingViewController::rectOfInterest(QSizeF image) const
{
    const QSizeF shown = m_pPreview->bounds().size();
    const double scale = qMax(shown.width() / image.width(), shown.height() / image.height());
    const QSizeF cut = (image * scale - shown) / 2;
    const QRectF part = m_pScanView->frame().translated(cut.width(), cut.height());
    return QRectF(part.topLeft() / scale, part.size() / scale).toRect();
}

void ZXingViewController::cancelAction()
{
    plat::service<plat::Sounds>().signal(vibration);
    stop();
    dismiss(true);
}
