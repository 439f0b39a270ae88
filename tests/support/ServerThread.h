#pragma once

#include <QList>
#include <QThread>

#include <functional>
#include <memory>

class QTcpServer;
class QTcpSocket;

// What the servers of tests stand on: a port of 127.0.0.1 with a thread of its own, since requests may block the test.
// Who has one declares it last: as long as it lives, connections may come in.
class ServerThread
{
public:
    explicit ServerThread(const std::function<void(QTcpSocket &socket)> &greet); // runs there for each connection
    ~ServerThread();
    Q_DISABLE_COPY(ServerThread)

    int port() const;
    void invoke(const std::function<void()> &work); // runs there; waits for it
    void die();                                     // ends every connection; nobody answers before revive()
    void revive();                                  // answers again at the same port

    QList<QTcpSocket *> sockets; // the open ones, for invoke() alone

private:
    class Port;
    std::unique_ptr<const Port> m_pPort;
    std::unique_ptr<QTcpServer> m_pServer;
    QThread m_thread;
};
