/*
 * Shows the camera's frames and hands the last one, or a null picture, to the function given to
 * the constructor. willShow() starts the camera; each frame is kept in m_seen and shown, and
 * enables the shutter button. The shutter, Cancel and the back key all leave through end(), while
 * willHide() stops the camera.
 */
#include "platform/services/CameraScreen.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/services/Cameras.h"

#include <QPainter>

namespace plat {

namespace {

constexpr double kBar = 120; // below the picture
constexpr double kShutter = 70;

QImage shutter(const QColor &colour)
{
    return drawn({kShutter, kShutter}, [&](QPainter &painter) {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(Qt::white, 4));
        // The pen is 4 wide and centred on this line, so the ring covers 0 to 4 from the edge. The
        // disc begins at 7, which leaves a gap of 3 between them.
        painter.drawEllipse(QRectF(2, 2, kShutter - 4, kShutter - 4));
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour);
        painter.drawEllipse(QRectF(7, 7, kShutter - 14, kShutter - 14));
    });
}

} // namespace

CameraScreen::CameraScreen(std::function<void(const QImage &)> done) : m_done(std::move(done)) {}

CameraScreen::~CameraScreen()
{
    // The function given to the camera holds this screen, so no frame may come after its end.
    willHide();
}

void CameraScreen::viewLoaded()
{
    view()->setBackground(Qt::black);
    m_pPreview = view()->add<ImageView>();
    m_pPreview->setMode(ImageView::Fit);
    m_pMessage = view()->add<Label>(QRectF(), Bundle::text("No Camera Picture"));
    m_pMessage->setColour(Qt::white);
    m_pMessage->setAlign(Qt::AlignCenter);
    m_pMessage->setLines(0);
    m_pMessage->setHidden(true);
    m_pShutter = view()->add<Button>();
    m_pShutter->setBack(shutter(Qt::white));
    m_pShutter->setBack(shutter(Qt::lightGray), Button::Highlighted);
    m_pShutter->setBack(shutter(QColor(90, 90, 90)), Button::Disabled);
    m_pShutter->setEnabled(false);
    m_pShutter->onTap = [this](Button &) { end(m_seen); };
    m_pCancel = view()->add<Button>(QRectF(), Bundle::text("Cancel"));
    m_pCancel->setTitleColour(Qt::white);
    m_pCancel->onTap = [this](Button &) { end({}); };
    resized();
}

void CameraScreen::resized()
{
    const QRectF free = view()->bounds().marginsRemoved(Device::current().insets);
    const double bar = free.bottom() - kBar;
    m_pPreview->setFrame({free.left(), free.top(), free.width(), bar - free.top()});
    m_pMessage->setFrame(m_pPreview->frame().adjusted(20, 0, -20, 0));
    m_pShutter->setFrame({free.center().x() - kShutter / 2, bar + (kBar - kShutter) / 2, kShutter, kShutter});
    m_pCancel->setFrame({free.left(), bar, m_pCancel->label().textSize().width() + 40, kBar});
}

void CameraScreen::willShow()
{
    if (m_bRunning)
        return;
    m_bRunning = service<Cameras>().start([this](const QImage &frame) {
        m_seen = frame;
        m_pPreview->setPicture(frame);
        m_pShutter->setEnabled(true);
    });
    // Without a camera no frame comes, so the shutter stays disabled and the user can just cancel.
    m_pMessage->setHidden(m_bRunning);
}

void CameraScreen::willHide()
{
    // Stops only what this screen started, and once, though the destructor calls this again after
    // the screen was hidden.
    if (std::exchange(m_bRunning, false))
        service<Cameras>().stop();
}

void CameraScreen::end(const QImage &picture)
{
    // The picture is copied into the function because it may refer to m_seen, which further frames
    // replace until the screen is gone.
    if (m_done) // a second tap may come while the screen goes
        dismiss(true, [done = std::exchange(m_done, {}), picture] { done(picture); });
}

} // namespace plat
