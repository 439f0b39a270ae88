#pragma once

#include "widgets/payment/PaymentButton.h"

// Stands for a SoftBank payment, which this device cannot make: a tap only raises the click event.
class SoftBankAtom : public PaymentButton
{
    STORED_CLASS(SoftBankAtom, PaymentButton)
private:
    ScriptResult raw_PG(const CVarArrayX &, VariantX &) override { return ScriptResult::NoRecord; }
    bool usesOpacity() const override { return true; }
};
