#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/payment/. Each text is a value in double quotes, or the name of a widget.
namespace sample {

// A form that doesn't name a version of "__PGAtom" stores nothing from the merchant on.
struct PGAttrib : LabelAttrib
{
    static constexpr int NewestVersion = 106;
    PGAttrib() { id = 402; }

    QString price, consumerName, productName, email, phone, hppMethod;
    QString merchant, signKey, payMethod;
    QString billingKey, apiKey, apiIv, cardNumber, cardExpiry, cardPassword, regNo;
    QString billingMerchant, billingSignKey;

protected:
    void fields(Archive &archive) const override;
};
using PGAtom = PlainWidget<PGAttrib, 401>;

struct IamportAttrib : LabelAttrib
{
    IamportAttrib() { id = 717; }

    QString body;

protected:
    void fields(Archive &archive) const override;
};
using IamportAtom = PlainWidget<IamportAttrib, 716>;

struct KakaoPayAttrib : LabelAttrib
{
    KakaoPayAttrib() { id = 628; }

    QString merchant, adminKey, productName, amount, buyer;

protected:
    void fields(Archive &archive) const override;
};
using KakaoPayAtom = PlainWidget<KakaoPayAttrib, 627>;

struct InAppBillingAttrib : LabelAttrib
{
    InAppBillingAttrib() { id = 626; }

protected:
    void fields(Archive &archive) const override;
};
using InAppBillingAtom = PlainWidget<InAppBillingAttrib, 625>;

struct SoftBankAttrib : LabelAttrib
{
    SoftBankAttrib() { id = 657; }

protected:
    void fields(Archive &archive) const override;
};
using SoftBankAtom = PlainWidget<SoftBankAttrib, 656>;

WidgetList paymentWidgets(); // one of each kind

} // namespace sample
