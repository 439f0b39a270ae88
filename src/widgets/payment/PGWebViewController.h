#pragma once

#include "engine/roles/PaymentScreen.h"
#include "foundation/dialogs/BusyIndicator.h"
#include "widgets/payment/PaymentButton.h"
#include "widgets/payment/PaymentPage.h"

#include <optional>

namespace plat {
class Button;
class Label;
} // namespace plat

// The screen of a card payment: it shows the gateway's pages, hands over to card apps and tells the widget the outcome.
class PGWebViewController : public PaymentPage, public PaymentScreen
{
public:
    PGWebViewController(PaymentButton *widget, bool hasBar, bool isHorizontal);

    void completePayment(bool isApproved);

    void loadView() override;
    void backKeyPressed() override { completePayment(false); }
    void reloadWebpageURL(const QString &address) override;
    void didRecievedZorelResult(const QString &result) override;

private:
    bool mayOpen(const QString &address) override;
    bool isResult(const QString &address) const override;
    void takeMessage(const QString &name, const QVariant &body) override;
    void showNoPage(const QString &reason) override;
    void pageBegan() override;
    void pageEnded(bool isLoaded) override;

    WeakPointer<PaymentButton> m_pWidget;
    bool m_bHasBar;
    bool m_bHorizontal;
    std::optional<BusyIndicator> m_busy;
    plat::Button *m_pClose = nullptr; // belongs to the bar
    plat::Label *m_pNote = nullptr;   // belongs to the view
};
