#pragma once

#include "widgets/payment/PaymentButton.h"

// Registers a payment with the app's server, and shows the page that the server answers.
class IamportAtom : public PaymentButton
{
    STORED_CLASS(IamportAtom, PaymentButton)
public:
    void paymentSuccessedEvent() override;

private:
    void lazyOnAction() override;
    void onPayment() override;
};
