#pragma once

#include "widgets/payment/KakaoPayAtom.h"
#include "widgets/payment/PaymentPage.h"

namespace plat {
class Button;
}

// The screen with the pages of a KakaoPay payment, until they lead to the receipt or to the failure screen.
class KakaoWebViewController : public PaymentPage
{
public:
    explicit KakaoWebViewController(KakaoPayAtom *widget) : m_pWidget(widget) {}

    void loadView() override;
    void backKeyPressed() override { end(false); }

private:
    bool mayOpen(const QString &address) override;
    void takeMessage(const QString &name, const QVariant &body) override;
    void showNoPage(const QString &reason) override { end(false, reason); }
    void pageBegan() override;
    void pageEnded(bool isLoaded) override;
    void end(bool isApproved, const QString &message = {});

    WeakPointer<KakaoPayAtom> m_pWidget;
    plat::Button *m_pCancel = nullptr; // the way out of a page that has failed; belongs to the view
};
