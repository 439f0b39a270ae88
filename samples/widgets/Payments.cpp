/*
 * Writes the records of the payment widgets, each after the fields of its label base, and builds
 * one widget of each kind. Values that a caller may set come from the record; the rest are
 * constants that fill their places in the layout.
 */
#include "samples/widgets/Payments.h"

namespace sample {

void PGAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    // The steps build on each other: version 103 gets the first three blocks and nothing from the
    // billing key on. A new block has to go after the last one, before the closing list.
    const int version = archive.version("__PGAtom");
    archive.text("market").text("order").text(price).text(consumerName).text(productName).text("type");
    archive.text(email).text(phone).text(hppMethod).text("image").int32(10).text("width").text("height");
    if (version >= 101)
        archive.text("database").text("table").text("gateway").text("order").int32(1);
    if (version >= 102)
        archive.text(merchant).text(signKey).int32(2);
    if (version >= 103)
        archive.text(payMethod);
    if (version >= 104)
        archive.int32(3).text(billingKey).text(apiKey).int32(4);
    if (version >= 105)
        archive.text(apiIv).text(cardNumber).text(cardExpiry).text(cardPassword).text(regNo);
    if (version >= 106)
        archive.text(billingMerchant).text(billingSignKey);
    // Written at every version, so it directly follows whichever block was the last.
    archive.texts({price}); // the widgets that it reads
}

void IamportAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    // A single pair, the name Body and its text, after the 1.
    archive.int32(1).value(QString("Body")).value(body);
}

void KakaoPayAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    // The amount goes out twice, as a field and again as the one entry of the closing list.
    archive.text(merchant).text(adminKey).text(productName).text(amount).text(buyer).texts({amount});
}

void InAppBillingAttrib::fields(Archive &archive) const
{
    // Only constants follow the base, so two of these records can differ in their label part
    // alone.
    LabelAttrib::fields(archive);
    archive.text("product").boolean(true).text("licence").int32(1).boolean(false);
    archive.text("RESULT").text("form").text("message").int32(0).int32(0).text("").text("");
}

void SoftBankAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    archive.text("merchant").text("service").text("hash").text("customer").text("item").text("SUM").texts({"SUM"});
}

WidgetList paymentWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<PGAtom>());
    all.push_back(std::make_shared<InAppBillingAtom>());
    all.push_back(std::make_shared<KakaoPayAtom>());
    all.push_back(std::make_shared<SoftBankAtom>());
    all.push_back(std::make_shared<IamportAtom>());
    return all;
}

} // namespace sample
