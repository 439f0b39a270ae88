#include "engine/widget/action/CodeScanner.h"

#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/services/Cameras.h"

CodeScanner::CodeScanner(const QStringList &kinds)
{
    m_saKinds = kinds;
    setZxingViewDelegate(this);
}

void CodeScanner::loadView()
{
    ZXingViewController::loadView();
    m_pSwitch = view()->add<plat::Button>();
    m_pSwitch->setIcon(plat::Bundle::image("camera_switch"));
    m_pSwitch->onTap = [this](plat::Button &) {
        stop();
        m_bFrontCamera = !m_bFrontCamera;
        m_pTorch->setSelected(false);
        start();
    };
    m_pTorch = view()->add<plat::Button>();
    m_pTorch->setIcon(plat::Bundle::image("camera_torch"));
    m_pTorch->onTap = [](plat::Button &torch) {
        torch.setSelected(!torch.isSelected());
        plat::service<plat::Cameras>().setTorch(torch.isSelected());
    };
    resized();
}

void CodeScanner::resized()
{
    ZXingViewController::resized();
    if (!m_pTorch)
        return;
    constexpr double Side = 50;
    const plat::Device &device = plat::Device::current();
    const QRectF free = QRectF({}, device.shownScreen()).marginsRemoved(device.insets);
    m_pSwitch->setFrame({free.right() - Side - 5, free.top() + 5, Side, Side});
    m_pTorch->setFrame({free.left() + 5, free.top() + 5, Side, Side});
}

void CodeScanner::zxingViewController(ZXingViewController &, const QString &result)
{
    dismiss(true, [result, found = onCode] {
        if (found)
            found(result);
    });
}
