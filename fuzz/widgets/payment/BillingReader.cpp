#include "support/Reader.h"
#include "widgets/payment/BillingReply.h"

// Takes damaged replies of the card payment relay.
namespace {

QByteArrayList seeds()
{
    return {R"({"bSuccess":true,"billingKey":"key","price":30000,"timestamp":"20240515100000"})",
            R"({"bSuccess":false,"resultMsg":"No such card"})"};
}

void take(const QByteArray &bytes)
{
    BillingReply::read(bytes);
}

const Reader s_reader("billingReply", seeds, take);

} // namespace
