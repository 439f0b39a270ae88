#include "widgets/social/ServiceRequest.h"

#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"

#include <QJsonDocument>
#include <QJsonObject>

namespace {

QString unreachableText()
{
    return plat::Bundle::text("social.unreachable");
}

} // namespace

QString ServiceRequest::setting(const QString &name)
{
    return plat::Bundle::property("social." + name).toString();
}

void ServiceRequest::tellUnreachable()
{
    plat::toast(unreachableText(), 3);
}

ServiceRequest ServiceRequest::send(const QString &method, const QString &address, const QString &body,
                                    const HttpOptions &options)
{
    HttpLib http;
    if (!address.isEmpty()) {
        const QVariant reply = method == "POST" ? http.post(address, body, HttpLib::Text, options)
                                                : http.get(address, body, HttpLib::Text, options);
        if (reply.isValid())
            return {reply.toString(), {}};
    }
    if (const auto &response = http.urlResponse(); response && response->status != 0) {
        const QJsonValue error = QJsonDocument::fromJson(response->body).object().value("error");
        return {{}, error["message"].toString(QStringLiteral("HTTP %1").arg(response->status))};
    }
    if (!http.isTimedOut()) // a time-out has its own message
        tellUnreachable();
    return {{}, unreachableText()};
}
