#pragma once

#include "engine/widget/bases/LabelAttrib.h"

// The records of the payment widgets. Their texts are typed values or names of widgets: see getValueWithProperty().

struct PGTexts
{
    QString price, consumerName, productName, email, phone, hppMethod;
    QString SID, signKey;     // the merchant, for the web payment
    QString PGPayment;        // the way to pay, such as "CARD"
    QString SID_R, signKey_R; // the merchant, for billing keys
    QString billingKey, apiKey, apiIv;
    QString cardNumber, cardExprieDate, cardPassword, regNo;
};

class PGAttrib : public LabelAttrib, public PGTexts
{
    STORED_CLASS(PGAttrib, LabelAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
};

class IamportAtomAttrib : public LabelAttrib
{
    STORED_CLASS(IamportAtomAttrib, LabelAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    QString body; // what registers the payment with the app's server
};

struct KakaoPayTexts
{
    QString CID, ADMINKEY; // the merchant
    QString KakaoProName, KakaoMoney, KakaoUID;
};

class KakaoPayAttrib : public LabelAttrib, public KakaoPayTexts
{
    STORED_CLASS(KakaoPayAttrib, LabelAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
};

// The next two records hold the settings of payments that only other devices make.

class InAppBillingAttrib : public LabelAttrib
{
    STORED_CLASS(InAppBillingAttrib, LabelAttrib)
public:
    void serialize(CArchiveX &archive) override;
};

class SoftBankAtrrib : public LabelAttrib
{
    STORED_CLASS(SoftBankAtrrib, LabelAttrib)
public:
    void serialize(CArchiveX &archive) override;
};
