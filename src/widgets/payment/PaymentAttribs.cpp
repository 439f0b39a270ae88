#include "widgets/payment/PaymentAttribs.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CMapX.h"
#include "foundation/containers/CStringArray.h"

void PGAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    const int version = archive.getVersion("__PGAtom");
    archive.toStringX(); // martketKey
    archive.toStringX(); // orderNum
    price = archive.toStringX();
    consumerName = archive.toStringX();
    productName = archive.toStringX();
    archive.toStringX(); // payType
    email = archive.toStringX();
    phone = archive.toStringX();
    hppMethod = archive.toStringX();
    archive.toStringX(); // productImage
    archive.toInt();     // tax
    archive.toStringX(); // width
    archive.toStringX(); // height
    if (version >= 101) {
        archive.toStringX(); // dbName
        archive.toStringX(); // tableName
        archive.toStringX(); // pgInformation
        archive.toStringX(); // orderInformation
        archive.toInt();     // dbIndex
    }
    if (version >= 102) {
        SID = archive.toStringX();
        signKey = archive.toStringX();
        archive.toInt(); // PGPaymentType
    }
    if (version >= 103)
        PGPayment = archive.toStringX();
    if (version >= 104) {
        archive.toInt(); // regularType
        billingKey = archive.toStringX();
        apiKey = archive.toStringX();
        archive.toInt(); // regularCycle
    }
    if (version >= 105) {
        apiIv = archive.toStringX();
        cardNumber = archive.toStringX();
        cardExprieDate = archive.toStringX();
        cardPassword = archive.toStringX();
        regNo = archive.toStringX();
    }
    if (version >= 106) {
        SID_R = archive.toStringX();
        signKey_R = archive.toStringX();
    }
    CStringArray().serialize(archive); // connectedAtomList
}

void PGAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const PGAttrib *>(source))
        PGTexts::operator=(*other);
}

void IamportAtomAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    CMapX texts;
    texts.serialize(archive);
    body = texts.lookup(QString("Body")).toString();
}

void IamportAtomAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const IamportAtomAttrib *>(source))
        body = other->body;
}

void KakaoPayAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    CID = archive.toStringX();
    ADMINKEY = archive.toStringX();
    KakaoProName = archive.toStringX();
    KakaoMoney = archive.toStringX();
    KakaoUID = archive.toStringX();
    CStringArray().serialize(archive); // connectedAtomList
}

void KakaoPayAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const KakaoPayAttrib *>(source))
        KakaoPayTexts::operator=(*other);
}

void InAppBillingAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    archive.toStringX(); // ProductId
    archive.toBoolean(); // IsContinuity
    archive.toStringX(); // LicenceKey
    archive.toInt();     // AfterEvent
    archive.toBoolean(); // IsBasicTemplate
    archive.toStringX(); // ResultAtomVar
    archive.toStringX(); // SuccessFrom
    archive.toStringX(); // SuccessMessage
    archive.toInt();     // TempVar1
    archive.toInt();     // TempVar2
    archive.toStringX(); // TempVar3
    archive.toStringX(); // TempVar4
}

void SoftBankAtrrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    archive.toStringX();               // MerchantID
    archive.toStringX();               // ServiceID
    archive.toStringX();               // HashCode
    archive.toStringX();               // CustCode
    archive.toStringX();               // ItemID
    archive.toStringX();               // Amount
    CStringArray().serialize(archive); // connectedAtomList
}
