#include "foundation/io/JsonServerImage.h"

#include "foundation/io/HttpLib.h"
#include "foundation/text/URLEncoding.h"
#include "platform/core/Handler.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

const QString g_fileKey = QStringLiteral("0"); // names the part with the file

QString jsonRequestUpload(const QString &folder, const QString &fileName)
{
    const QJsonObject info{
        {"FileKey", QJsonArray{g_fileKey}}, {"Paths", QJsonArray{folder}}, {"FileName", QJsonArray{fileName}}};
    return QString::fromUtf8(QJsonDocument(info).toJson(QJsonDocument::Compact));
}

} // namespace

bool JsonServerImage::fileUpload(const QString &server, const QString &serverFolder, const QString &serverFileName,
                                 const QString &realFileName)
{
    QFile file(realFileName);
    if (!file.open(QIODevice::ReadOnly)) // an empty file would take the place of the one that the server has
        return false;
    const QByteArray bytes = file.readAll();
    return file.error() == QFile::NoError && fileUpload(server, serverFolder, serverFileName, realFileName, bytes);
}

bool JsonServerImage::fileUpload(const QString &server, const QString &serverFolder, const QString &serverFileName,
                                 const QString &realFileName, const QByteArray &imageData)
{
    const QString info = jsonRequestUpload(serverFolder, serverFileName.section(u'/', -1));
    const plat::Reply reply = HttpLib::uploadDescribed(QUrl(server + "/Upload.do", QUrl::StrictMode), "fileInfo", info,
                                                       g_fileKey, realFileName, imageData);
    return reply.status == 200 && QJsonDocument::fromJson(reply.body).object().value("RESULT_MSG") == "SUCCESS";
}

QString JsonServerImage::getFileDownLoadUrl(const QString &server, const QString &fileName)
{
    return server + "/Download.do?fileInfo=" + URLEncoding::queryValue(fileName);
}

void JsonServerImage::stop()
{
    m_connection.reset();
    m_address.clear();
}

void JsonServerImage::imageDownloadToUri(const QString &server, const QString &fileName)
{
    const QUrl address(server + "/view/" + URLEncoding::escaped(fileName, "-._~!$&'()*+,;=:@/%"));
    if (std::exchange(m_address, address) == address)
        return;
    const auto ends = [this, fileName](const plat::Reply &reply) {
        m_address.clear();
        if (reply.isGood() && !reply.body.isEmpty())
            plat::notify(setPictureData, reply.body, fileName);
    };
    m_connection = plat::Net::start({.url = address}, {.ends = ends});
}
