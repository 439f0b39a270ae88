#pragma once

#include <QByteArray>
#include <QString>

#include <functional>

namespace plat {

// A letter that the app hands to a mail server itself, with an account of its own. The connection is always encrypted.
struct Mail
{
    QString server;
    int port = 0;              // 0: the usual one
    bool isSecureFirst = true; // encrypted from the first byte; else once the server has offered it
    QString user, password;
    QString from, to;   // addresses alone
    QByteArray message; // with its headers; lines end with CR LF

    static void send(const Mail &mail, std::function<void(const QString &error)> done); // "": the server has taken it
};

} // namespace plat
