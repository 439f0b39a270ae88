/*
 * Turns the relay's JSON text into a BillingReply.
 */
#include "widgets/payment/BillingReply.h"

#include "foundation/io/VxLog.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QVariant>

std::optional<BillingReply> BillingReply::read(const QByteArray &json)
{
    QJsonParseError error;
    // JSON that is valid but no object, such as a list, gives an empty object and so a reply
    // without success.
    const QJsonObject members = QJsonDocument::fromJson(json, &error).object();
    if (error.error != QJsonParseError::NoError) {
        VxLog::error("Error parsing JSON: " + error.errorString());
        return std::nullopt;
    }
    // Numbers and booleans become text too: true reads as "true", 1000 as "1000".
    const auto text = [&](const char *name) { return members.value(QLatin1String(name)).toVariant().toString(); };
    const QString success = text("bSuccess").toLower();
    return BillingReply{success == "true" || success == "1", text("billingKey"), text("price"), text("timestamp"),
                        text("resultMsg")};
}
