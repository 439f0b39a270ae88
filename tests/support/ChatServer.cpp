#include "support/ChatServer.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

const QString g_objects = "/v0/b/pictures/o";

QByteArray json(const QJsonValue &value)
{
    return QJsonDocument(QJsonArray{value}).toJson(QJsonDocument::Compact).mid(1).chopped(1);
}

QByteArray putEvent(const QString &path, const QJsonValue &value)
{
    return "event: put\ndata: " + json(QJsonObject{{"path", path}, {"data", value}}) + "\n\n";
}

QJsonObject changed(QJsonObject node, const QStringList &path, const QJsonValue &value)
{
    node[path.first()] = path.size() == 1 ? value : changed(node.value(path.first()).toObject(), path.mid(1), value);
    return node;
}

QString nodeOf(const TestServer::Request &request)
{
    return request.path.mid(qstrlen("/db/")).chopped(qstrlen(".json"));
}

} // namespace

ChatServer::ChatServer()
{
    on("/firebaseauth.do", Reply("secret-custom"));
    on("/v1/accounts:signInWithCustomToken", [this](const Request &request) -> Reply {
        if (QJsonDocument::fromJson(request.body)["token"] != "secret-custom" || request.value("key") != "secret-key")
            return Reply::failure(400);
        return QJsonObject{{"idToken", idToken()}, {"refreshToken", "secret-refresh"}, {"expiresIn", "3600"}};
    });
    on("/v1/token", [this](const Request &request) -> Reply {
        if (request.value("refresh_token") != "secret-refresh")
            return Reply::failure(400);
        return QJsonObject{{"id_token", idToken()}, {"refresh_token", "secret-refresh"}, {"expires_in", "3600"}};
    });
    on("/db/*", [this](const Request &request) { return database(request); });
    on(g_objects, [this](const Request &request) -> Reply {
        if (request.header("Authorization") != "Firebase " + idToken().toUtf8())
            return Reply::failure(403);
        m_files[request.value("name")] = request.body;
        return QJsonObject{{"downloadTokens", "t-1"}};
    });
    on(g_objects + "/*", [this](const Request &request) {
        const QByteArray file = m_files.value(request.path.mid(g_objects.size() + 1));
        return file.isEmpty() || request.value("token") != "t-1" ? Reply::failure(404) : Reply(file, "image/png");
    });
}

QMap<QString, QString> ChatServer::settings() const
{
    return {{"chat.database", url("/db")}, {"chat.relay", url("/firebaseauth.do")},
            {"chat.apiKey", "secret-key"}, {"chat.bucket", "pictures"},
            {"chat.signInServer", url()},  {"chat.tokenServer", url()},
            {"chat.storageServer", url()}};
}

QJsonValue ChatServer::at(const QString &path)
{
    QJsonValue value;
    inThread([&] { value = find(path); });
    return value;
}

void ChatServer::put(const QString &path, const QJsonValue &value)
{
    inThread([&] { store(path, value); });
}

void ChatServer::revokeToken()
{
    inThread([this] { ++m_nTokenAge; });
}

QStringList ChatServer::written() const
{
    QStringList paths;
    for (const Request &request : requests()) {
        if (request.method == "PUT")
            paths << nodeOf(request);
    }
    return paths;
}

TestServer::Reply ChatServer::database(const Request &request)
{
    if (request.value("auth") != idToken())
        return Reply::failure(401, R"({"error":"Permission denied"})");
    const QString node = nodeOf(request);
    if (request.method == "PUT")
        store(node, QJsonDocument::fromJson('[' + request.body + ']').array().at(0));
    if (request.header("Accept") != "text/event-stream")
        return Reply(json(find(node)), "application/json");
    m_followed << node;
    return Reply::stream(putEvent("/", find(node)));
}

QJsonValue ChatServer::find(const QString &path) const
{
    QJsonValue value = m_tree;
    for (const QString &key : path.split(u'/'))
        value = value.toObject().value(key);
    return value.isUndefined() ? QJsonValue() : value;
}

void ChatServer::store(const QString &path, const QJsonValue &value)
{
    m_tree = changed(m_tree, path.split(u'/'), value);
    for (const QString &node : std::as_const(m_followed)) {
        if (path.startsWith(node + '/'))
            push("/db/" + node + ".json", putEvent(path.mid(node.size()), value));
    }
}
