#include "engine/script/builtins/InfoBankSMS.h"

#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "platform/io/Bundle.h"

#include <QFile>
#include <QFileInfo>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

QString service(const char *name)
{
    return plat::Bundle::property(QString("script.") + name).toString();
}

QJsonObject parsed(const QString &reply)
{
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(reply.toUtf8(), &error);
    if (error.error != QJsonParseError::NoError)
        VxLog::error("Error parsing JSON: " + error.errorString());
    return document.object();
}

// Mobile numbers go out with the country in front.
QString international(const QString &number)
{
    return number.startsWith("010") ? "+82" + number.mid(1) : number;
}

} // namespace

QString InfoBankSMS::sendSMSOpenAPI()
{
    if (!sendAutohorization())
        return "";
    const HttpOptions options{.contentType = "application/json",
                              .headerItems = {{"Authorization", m_strAuthorization}, {"Accept", "application/json"}}};
    const QVariant reply = HttpLib().post(service("smsSendService"), getMessageBody(), HttpLib::Text, options);
    QString result = "";
    for (const QJsonValue receiver : parsed(reply.toString())["destinations"].toArray())
        result += receiver["to"].toString() + ':' + receiver["errorText"].toString();
    return result;
}

QString InfoBankSMS::sendUploadMMSFile()
{
    QFile file(m_strFilePath);
    if (m_strFilePath.isEmpty() || !file.open(QIODevice::ReadOnly) || !sendAutohorization())
        return "";
    const QString reply =
        HttpLib().upload(service("smsFileService"), "File", QFileInfo(file).fileName(), file.readAll(),
                         {{"Authorization", m_strAuthorization}, {"Accept", "application/json"}});
    return parsed(reply)["fileKey"].toString("");
}

bool InfoBankSMS::sendAutohorization()
{
    const HttpOptions options{
        .contentType = "application/json",
        .headerItems = {{"X-IB-Client-Id", m_strClientID}, {"X-IB-Client-Passwd", m_strClientPW}}};
    const QVariant reply = HttpLib().post(service("smsTokenService"), "{}", HttpLib::Text, options);
    const QJsonObject answer = parsed(reply.toString());
    if (answer.contains("errorCode"))
        VxLog::error("SMS service: " + answer["errorText"].toString());
    m_strAuthorization = answer["schema"].toString() + ' ' + answer["accessToken"].toString();
    return answer.contains("accessToken") && !answer.contains("errorCode");
}

QString InfoBankSMS::getMessageBody() const
{
    QJsonArray receivers;
    for (const QString &number : m_strTo.split(',', Qt::SkipEmptyParts))
        receivers << QJsonObject{{"to", international(number.trimmed())}};
    const QJsonObject body{{"from", m_strFrom},
                           {"text", m_strMessage},
                           {"fileKey", m_strFileKey},
                           {"destinations", receivers},
                           {"ttl", "86400"}}; // seconds
    return QString::fromUtf8(QJsonDocument(body).toJson());
}
