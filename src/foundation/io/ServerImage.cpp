#include "foundation/io/ServerImage.h"

#include "foundation/io/HttpLib.h"
#include "foundation/text/URLEncoding.h"

QString ServerImage::downloadServerImageUrl(const QString &server, const QString &fileName)
{
    return address(server, "Download.do", {{"ServiceName", "WebPictureAtom"}, {"FileName", fileName}});
}

std::optional<QString> ServerImage::uploadServerImage(const QString &server, const QString &fileName,
                                                      const QByteArray &fileData)
{
    return uploadSimple(server, {{"fileName", fileName}, {"Kind", "1"}}, "__FILE_PICTURE", fileName, fileData);
}

std::optional<QString> ServerImage::uploadSimple(const QString &server, const Query &query, const QString &partName,
                                                 const QString &fileName, const QByteArray &fileData)
{
    const QString reply = HttpLib().upload(address(server, "UploadSimple.do", query), partName, fileName, fileData);
    return reply == QLatin1String("-1") ? std::nullopt : std::optional(reply);
}

QString ServerImage::address(const QString &server, const QString &service, const Query &query)
{
    QStringList pairs;
    for (const auto &[name, value] : query)
        pairs << name + u'=' + URLEncoding::queryValue(value);
    return server + "/ups/" + service + u'?' + pairs.join(u'&');
}
