#pragma once

#include "widgets/payment/PaymentButton.h"

// Stands for a purchase in the device's store, which this device cannot make: a tap says so.
class InAppBillingAtom : public PaymentButton
{
    STORED_CLASS(InAppBillingAtom, PaymentButton)
public:
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override
    {
        return getProperty(id, args, value);
    }

private:
    void onAction() override;
};
