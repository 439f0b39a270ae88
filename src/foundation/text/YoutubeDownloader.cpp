/*
 * Finds a video's stream address in three steps that getVideoURL() runs in order: take the id from
 * the link, ask the service about it, read the address from the reply. The hosts and the service
 * come from the bundle's properties, and nothing is looked up while the service is not set. A step
 * that finds nothing answers "".
 */
#include "foundation/text/YoutubeDownloader.h"

#include "foundation/io/HttpLib.h"
#include "foundation/text/StringLib.h"
#include "platform/io/Bundle.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

QString setting(const QString &name)
{
    return plat::Bundle::property("foundation." + name).toString();
}

bool names(const QString &link, const QString &host, const QString &path = {})
{
    // Every text contains the empty one, so without the first check an unset short host would
    // match any link.
    return !host.isEmpty() && link.contains(host + path);
}

} // namespace

QString YoutubeDownloader::getVideoURL(const QString &link)
{
    const QString id = getVideoID(link), service = setting("videoInfoService");
    if (id.isEmpty() || service.isEmpty())
        return "";
    // "&" and "=" are not among the characters kept, so an id cannot add parameters of its own:
    // "a&b" goes out as "a%26b".
    const QString address = service + "/get_video_info?video_id=" + QUrl::toPercentEncoding(id, "!$'()*,/:?@") +
                            "&cpn=" + setting("videoPlayback") + "&eurl&el=adunit";
    return getStreamURL(HttpLib().get(address, "", HttpLib::Text).toString());
}

QString YoutubeDownloader::getVideoID(const QString &link)
{
    const QString host = setting("videoPageHost");
    if (names(link, host, "/watch"))
        return StringLib::queryDictionary(link.section('?', 1, 1)).value("v", "");
    if (names(link, host, "/embed") || names(link, setting("videoShortHost")))
        return link.section('/', -1);
    return "";
}

QString YoutubeDownloader::getStreamURL(const QString &reply)
{
    const QString response = StringLib::queryDictionary(reply).value("player_response");
    const QJsonDocument info = QJsonDocument::fromJson(StringLib::stringByRemovingPercentEncoding(response).toUtf8());
    // Missing members give undefined values and in the end an empty array, so a reply without
    // formats leads to "" with no further check.
    const QJsonArray formats = info["streamingData"]["formats"].toArray();
    QString url = "";
    for (const QJsonValue format : formats) {
        if (format["mimeType"].toString().contains("video/mp4"))
            url = format["url"].toString("");
    }
    return url;
}
