#pragma once

#include "support/TestServer.h"

// Both file services of an app server, the classic one and that of JSON, with one store of files.
//
//     TestServer server; // or an AppServer
//     FileServer files(server);
//     files.put("photos/1.jpg", bytes);
//     ... the form loads and saves ...
//     QCOMPARE(files.names().size(), 2);
//
// To make a service fail, give its path another answer: `server.on("/Upload.do", TestServer::Reply::failure(500))`.
class FileServer
{
public:
    explicit FileServer(TestServer &server);

    // A name is a path; "/" at its start and doubled ones don't count.
    void put(const QString &name, const QByteArray &bytes);
    QByteArray file(const QString &name) const; // null: there is none
    QStringList names() const;                  // sorted

private:
    struct Store;
    std::shared_ptr<Store> m_pStore; // the server's thread has it too
};
