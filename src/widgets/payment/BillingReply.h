#pragma once

#include <QString>
#include <optional>

// What the relay answers when it is asked for a billing key, or to charge one.
struct BillingReply
{
    static std::optional<BillingReply> read(const QByteArray &json); // nothing: not JSON

    bool isSuccess = false;
    QString billingKey, price, timestamp;
    QString resultMsg; // why the relay has refused
};
