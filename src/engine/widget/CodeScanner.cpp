#include "engine/widget/CodeScanner.h"

#include "platform/Bundle.h"
#include "platform/Button.h"
#include "platform/Cameras.h"
#include "platform/Codes.h"
#include "platform/Device.h"
#include "platform/ImageView.h"
#include "platform/Label.h"

CodeScanner::CodeScanner(const QStringList &kinds) : m_saKinds(kinds) {}

CodeScanner::~CodeScanner()
{
    stop();
}

void CodeScanner::loadView()
{
    setView(std::make_unique<plat::View>(QRectF({}, plat::Device::current().shownScreen())));
    view()->setBackground(Qt::black);
    m_pPicture = view()->add<plat::ImageView>();
    m_pPicture->setMode(plat::ImageView::Fill);
    m_pMessage = view()->add<plat::Label>(QRectF(), plat::Bundle::text("No camera"));
    m_pMessage->setColour(Qt::white);
    m_pMessage->setAlign(Qt::AlignCenter);
    m_pMessage->setLines(0);
    m_pMessage->setHidden(true);
    m_pCancel = addButton(plat::Bundle::text("Cancel"), {}, [this] { dismiss(true); });
    m_pSwitch = addButton({}, "camera_switch", [this] {
        stop();
        m_bFront = !m_bFront;
        start();
    });
    m_pTorch = addButton({}, "camera_torch", [this] {
        m_bTorch = !m_bTorch;
        plat::service<plat::Cameras>().setTorch(m_bTorch);
        m_pTorch->setSelected(m_bTorch);
    });
    resized();
}

plat::Button *CodeScanner::addButton(const QString &title, const QString &icon, const std::function<void()> &tapped)
{
    auto *button = view()->add<plat::Button>(QRectF(), title);
    button->setTitleColour(Qt::white);
    if (!icon.isEmpty())
        button->setIcon(plat::Bundle::image(icon));
    button->onTap = [tapped](plat::Button &) { tapped(); };
    return button;
}

void CodeScanner::resized()
{
    if (!isLoaded())
        return;
    constexpr double Side = 50;
    const QRectF screen({}, plat::Device::current().shownScreen());
    const QRectF free = screen.marginsRemoved(plat::Device::current().insets);
    view()->setFrame(screen);
    m_pPicture->setFrame(screen);
    m_pMessage->setFrame(free.adjusted(20, 0, -20, 0));
    m_pCancel->setFrame({free.left(), free.bottom() - Side, free.width(), Side});
    m_pSwitch->setFrame({free.right() - Side - 5, free.top() + 5, Side, Side});
    m_pTorch->setFrame({free.left() + 5, free.top() + 5, Side, Side});
}

void CodeScanner::didShow()
{
    start();
}

void CodeScanner::willHide()
{
    stop();
}

void CodeScanner::start()
{
    if (m_bRunning)
        return;
    m_bRunning = plat::service<plat::Cameras>().start([this](const QImage &image) { look(image); }, m_bFront);
    m_pMessage->setHidden(m_bRunning);
}

void CodeScanner::stop()
{
    if (!m_bRunning)
        return;
    m_bRunning = false;
    m_bTorch = false;
    plat::service<plat::Cameras>().stop();
}

void CodeScanner::look(const QImage &image)
{
    if (!m_bRunning)
        return;
    m_pPicture->setPicture(image);
    const QString text = plat::readCode(image, m_saKinds);
    if (text.isEmpty())
        return;
    stop();
    dismiss(true, [text, found = onCode] {
        if (found)
            found(text);
    });
}
