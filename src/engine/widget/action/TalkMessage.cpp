#include "engine/widget/action/TalkMessage.h"

#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"
#include "platform/services/OtherApps.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

QString setting(const char *name)
{
    return plat::Bundle::property(QStringLiteral("widget.") + name).toString();
}

QString textOf(const QJsonValue &value)
{
    return QString::fromUtf8(QJsonDocument(value.toObject()).toJson(QJsonDocument::Compact));
}

QString feed(const TalkMessage &talk)
{
    const QString parameters = QStringLiteral("param1=value1&param2=value2");
    const QJsonObject content = {{"title", "제목"},
                                 {"description", talk.message},
                                 {"image_url", talk.imageUrl.isEmpty() ? setting("talkBlankImage") : talk.imageUrl},
                                 {"link", QJsonObject{{"mobile_web_url", talk.linkUrl}}}};
    const QJsonObject button = {
        {"title", "앱으로 보기"},
        {"link", QJsonObject{{"android_execution_params", parameters}, {"ios_execution_params", parameters}}}};
    return textOf(QJsonObject{{"object_type", "feed"}, {"content", content}, {"buttons", QJsonArray{button}}});
}

} // namespace

void TalkMessage::send() const
{
    VxLog::info(QStringLiteral("[Action] sendKakaotalkMessage : %1 linkUrl : %2 imageUrl : %3")
                    .arg(message.size())
                    .arg(HttpLib::loggedAddress(linkUrl), HttpLib::loggedAddress(imageUrl)));
    const QString key = setting("talkKey");
    const QString address =
        setting("talkService") + "?link_ver=4.0&template_object=" + URLEncoding::queryValue(feed(*this));
    const HttpOptions options = {.headerItems = {{"Authorization", "KakaoAK " + key}}, .timeoutInterval = 10};
    const QVariant reply = key.isEmpty() ? QVariant() : HttpLib().get(address, "", HttpLib::Text, options);
    const QJsonObject ready = QJsonDocument::fromJson(reply.toString().toUtf8()).object();
    if (ready.isEmpty()) {
        VxLog::error(QStringLiteral("error : %1").arg(key.isEmpty() ? "no key for the talk service" : "no answer"));
        return;
    }
    VxLog::info(QStringLiteral("warning message : %1").arg(textOf(ready["warning_msg"])));
    VxLog::info(QStringLiteral("argument message : %1").arg(textOf(ready["argument_msg"])));
    const QString query = QStringLiteral("linkver=4.0&appkey=%1&template_id=%2&template_args=%3&template_json=%4")
                              .arg(URLEncoding::queryValue(key), ready["template_id"].toVariant().toString(),
                                   URLEncoding::queryValue(textOf(ready["template_args"])),
                                   URLEncoding::queryValue(textOf(ready["template_msg"])));
    if (!plat::service<plat::OtherApps>().open("kakaolink://send?" + query))
        VxLog::error(QStringLiteral("error : the talk app is not installed"));
}
