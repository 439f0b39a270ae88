/*
 * Shows the pages of a KakaoPay payment and brings the ways out of them together in end. The
 * page's messages, its cancel address, the button, the back key and a failed load all arrive
 * there; end closes the screen and has the widget show the receipt or the failure.
 */
#include "widgets/payment/KakaoWebViewController.h"

#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/drawing/Colours.h"
#include "platform/io/Bundle.h"
#include "platform/services/OtherApps.h"

void KakaoWebViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::white);
    addPage(plat::Device::current().statusBar);

    const QRectF screen = view()->bounds();
    m_pCancel = view()->add<plat::Button>(QRectF(0, 0, 120, 44), plat::Bundle::text("Cancel"));
    m_pCancel->setPosition({screen.center().x(), screen.height() * 7 / 8});
    m_pCancel->setBackground(Qt::white);
    m_pCancel->setBorder(1, plat::Colours::line);
    m_pCancel->setCorner(5);
    m_pCancel->setHidden(true);
    m_pCancel->onTap = [this](plat::Button &) { end(false); };
}

bool KakaoWebViewController::mayOpen(const QString &address)
{
    // The KakaoTalk app takes over here, while this screen stays open for the outcome.
    if (address.contains("kakaotalk://")) {
        plat::service<plat::OtherApps>().open(address);
        return false;
    }
    if (QUrl(address).fileName() == "QU_kakaopay_cancel.jsp") {
        // Put off so that the page gets its answer before the screen closes.
        m_calls.after(0, [this] { end(false); });
        return false;
    }
    return true;
}

void KakaoWebViewController::takeMessage(const QString &name, const QVariant &body)
{
    // Cancel and fail both lead to the failure screen, with the body as the reason.
    if (name == "approval" || name == "cancel" || name == "fail")
        end(name == "approval", body.toString());
}

void KakaoWebViewController::pageBegan()
{
    m_pCancel->setHidden(true);
}

void KakaoWebViewController::pageEnded(bool isLoaded)
{
    m_pCancel->setHidden(isLoaded);
}

void KakaoWebViewController::end(bool isApproved, const QString &message)
{
    if (!finish())
        return;
    // The outcome is shown after this screen has closed. The callback therefore holds copies and a
    // weak pointer instead of this, and does nothing if the widget is gone.
    dismiss(false, [weak = m_pWidget, isApproved, message] {
        KakaoPayAtom *widget = weak;
        if (widget && isApproved)
            widget->openApproval();
        else if (widget)
            widget->openFail(message);
    });
}
