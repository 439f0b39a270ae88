#include "support/FileServer.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QMap>

using Request = TestServer::Request;
using Reply = TestServer::Reply;

struct FileServer::Store
{
    static QString key(const QString &name) { return name.split(u'/', Qt::SkipEmptyParts).join(u'/'); }

    void put(const QString &name, const QByteArray &bytes)
    {
        const std::lock_guard lock(mutex);
        files[key(name)] = bytes.isNull() ? QByteArray("") : bytes;
    }
    QByteArray file(const QString &name)
    {
        const std::lock_guard lock(mutex);
        return files.value(key(name));
    }
    Reply download(const QString &name)
    {
        const QByteArray bytes = file(name);
        return bytes.isNull() ? Reply::failure(404, "<html>No such file</html>")
                              : Reply(bytes, "application/octet-stream");
    }
    Reply uploadJson(const Request &request)
    {
        const QJsonObject info = QJsonDocument::fromJson(request.part("fileInfo")).object();
        const auto first = [&](const char *member) { return info[member].toArray().at(0).toString(); };
        const QByteArray bytes = request.part(first("FileKey"));
        if (bytes.isNull() || first("FileName").isEmpty())
            return QJsonObject{{"RESULT_MSG", "FAIL"}};
        put(first("Paths") + '/' + first("FileName"), bytes);
        return QJsonObject{{"RESULT_MSG", "SUCCESS"}};
    }
    Reply uploadSimple(const Request &request)
    {
        const QList<TestServer::Part> parts = request.parts();
        if (parts.isEmpty() || request.value("fileName").isEmpty())
            return Reply::failure(400);
        put(request.value("Directory") + '/' + request.value("fileName"), parts.last().content);
        return "OK";
    }

    std::mutex mutex;
    QMap<QString, QByteArray> files;
};

FileServer::FileServer(TestServer &server) : m_pStore(std::make_shared<Store>())
{
    const std::shared_ptr<Store> store = m_pStore;
    const auto offer = [&](const QString &path, const QString &nameKey) {
        server.on(path, [store, nameKey](const Request &request) { return store->download(request.value(nameKey)); });
    };
    server.on("/Upload.do", [store](const Request &request) { return store->uploadJson(request); });
    offer("/Download.do", "fileInfo");
    server.on("/view/*", [store](const Request &request) { return store->download(request.path.section('/', 2)); });
    server.on("/ups/UploadSimple.do", [store](const Request &request) { return store->uploadSimple(request); });
    offer("/ups/Download.do", "FileName");
    offer("/ups/DownloadSimple.do", "filename");
}

void FileServer::put(const QString &name, const QByteArray &bytes)
{
    m_pStore->put(name, bytes);
}

QByteArray FileServer::file(const QString &name) const
{
    return m_pStore->file(name);
}

QStringList FileServer::names() const
{
    const std::lock_guard lock(m_pStore->mutex);
    return m_pStore->files.keys();
}
