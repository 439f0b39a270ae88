#include "engine/data/structured/AuthorizationDialog.h"

#include "foundation/dialogs/VxWaitView.h"
#include "platform/controls/Button.h"
#include "platform/controls/WebView.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"

namespace {

constexpr double kButton = 30;
constexpr double kBar = 44; // above the page

} // namespace

AuthorizationDialog::AuthorizationDialog(const QString &address, const QString &approval)
    : m_strAddress(address), m_strApproval(approval)
{}

AuthorizationDialog::~AuthorizationDialog()
{
    showWaitView(false);
}

void AuthorizationDialog::viewLoaded()
{
    view()->setBackground(Qt::white);
    m_pClose = view()->add<plat::Button>();
    m_pClose->setBack(plat::Bundle::image("zorel_img_manager_icon_closed"));
    m_pClose->onTap = [this](plat::Button &) { backKeyPressed(); };
    m_pPage = plat::WebView::makeForLogin({});
    if (m_pPage) {
        view()->insert(m_pPage);
        m_pPage->onEnd = [this] { pageLoaded(); };
        m_pPage->onFail = [this](const QString &) {
            showWaitView(false);
            plat::toast(plat::Bundle::text("Please Retry"), 1, plat::Spot::Middle);
        };
        showWaitView(true);
        m_pPage->open(QUrl(m_strAddress));
    } else {
        plat::toast(plat::Bundle::text("No web pages"), 1, plat::Spot::Middle);
    }
    resized();
}

void AuthorizationDialog::backKeyPressed()
{
    requestFinished = {};
    dismiss(true);
}

void AuthorizationDialog::resized()
{
    const QRectF free = view()->bounds().marginsRemoved(plat::Device::current().insets);
    const double margin = (kBar - kButton) / 2;
    m_pClose->setFrame({free.left() + margin, free.top() + margin, kButton, kButton});
    if (m_pPage)
        m_pPage->setFrame(free.adjusted(0, kBar, 0, 0));
}

void AuthorizationDialog::showWaitView(bool on)
{
    if (std::exchange(m_bWaiting, on) == on)
        return;
    if (on)
        VxWaitView::sharedInstance()->showWaitView();
    else
        VxWaitView::sharedInstance()->hideWaitView();
}

void AuthorizationDialog::pageLoaded()
{
    showWaitView(false);
    m_pPage->run("location.href", [this](const QVariant &address, const QString &) {
        if (address.toString().startsWith(m_strApproval))
            readCode();
    });
}

void AuthorizationDialog::readCode()
{
    m_pPage->run("document.getElementById('code').getAttribute('value')",
                 [this](const QVariant &code, const QString &) {
                     const auto finished = std::exchange(requestFinished, {});
                     if (!finished)
                         return;
                     dismiss(true);
                     finished(code.toString());
                 });
}
