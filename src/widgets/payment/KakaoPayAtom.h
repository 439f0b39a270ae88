#pragma once

#include "widgets/payment/PaymentButton.h"

// Pays with KakaoPay. The user sees the outcome on a screen; the script hears nothing of it.
class KakaoPayAtom : public PaymentButton
{
    STORED_CLASS(KakaoPayAtom, PaymentButton)
public:
    void openApproval();
    void openFail(const QString &message = {}); // none: the user has cancelled

private:
    void onPayment() override;
    bool usesOpacity() const override { return true; }

    QString m_strOrderID; // of the last payment
};
