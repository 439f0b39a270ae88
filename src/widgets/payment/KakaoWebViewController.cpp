#include "widgets/payment/KakaoWebViewController.h"

#include "platform/core/Device.h"
#include "platform/services/OtherApps.h"

void KakaoWebViewController::loadView()
{
    Controller::loadView();
    view()->setBackground(Qt::white);
    addPage(plat::Device::current().statusBar);
}

bool KakaoWebViewController::mayOpen(const QString &address)
{
    if (address.contains("kakaotalk://")) {
        plat::service<plat::OtherApps>().open(address);
        return false;
    }
    if (QUrl(address).fileName() == "QU_kakaopay_cancel.jsp") {
        m_calls.after(0, [this] { end(false); });
        return false;
    }
    return true;
}

void KakaoWebViewController::takeMessage(const QString &name, const QVariant &body)
{
    if (name == "approval" || name == "cancel" || name == "fail")
        end(name == "approval", body.toString());
}

void KakaoWebViewController::end(bool isApproved, const QString &message)
{
    if (!finish())
        return;
    dismiss(false, [weak = m_pWidget, isApproved, message] {
        KakaoPayAtom *widget = weak;
        if (widget && isApproved)
            widget->openApproval();
        else if (widget)
            widget->openFail(message);
    });
}
