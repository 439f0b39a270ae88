#pragma once

#include "support/ServerThread.h"

#include <QByteArrayList>

#include <mutex>

// A server that speaks no HTTP. It answers the first bytes of each connection with the given pieces, one after the
// other, and keeps the connection open. A null piece closes it.
//
//     ByteServer server({"first half, ", "second half"});
//     ... something connects to server.address() and sends a request ...
//     QCOMPARE(server.received(), "the request");
class ByteServer
{
public:
    explicit ByteServer(const QByteArrayList &pieces = {});

    QString address() const { return QStringLiteral("127.0.0.1:%1").arg(m_thread.port()); }
    QByteArray received() const;        // by all connections
    void send(const QByteArray &bytes); // on the open connections
    void hangUp();                      // on everybody
    int connectionCount();

private:
    void greet(QTcpSocket &socket);

    const QByteArrayList m_pieces;
    mutable std::mutex m_mutex;
    QByteArray m_received;
    ServerThread m_thread;
};
