#pragma once

#include "support/TestServer.h"

#include <QMap>
#include <QSet>

// Plays the chat's services: the relay, the sign-in, the database with its streams, and the bucket for pictures.
class ChatServer : public TestServer
{
public:
    ChatServer();

    QMap<QString, QString> settings() const;                // that lead the program here
    QJsonValue at(const QString &path);                     // "rooms/7/lastDate"; null when nothing is stored
    void put(const QString &path, const QJsonValue &value); // as another device would
    void revokeToken();                                     // the device must renew its sign-in
    QStringList written() const;                            // the paths that devices have put, in their order

private:
    Reply database(const Request &request);
    QJsonValue find(const QString &path) const;
    void store(const QString &path, const QJsonValue &value);
    QString idToken() const { return "secret-id-" + QString::number(m_nTokenAge); }

    // Only the server's thread touches these.
    QJsonObject m_tree;
    QSet<QString> m_followed;
    QMap<QString, QByteArray> m_files;
    int m_nTokenAge = 0;
};
