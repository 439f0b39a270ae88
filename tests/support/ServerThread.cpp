/*
 * Runs a QTcpServer on a thread of its own, at a loopback port that a second socket keeps bound,
 * without listening, for the object's whole life. The server and its connections belong to that
 * thread, so die() and revive() reach them through invoke().
 */
#include "support/ServerThread.h"

#include <QSemaphore>
#include <QTcpServer>
#include <QTcpSocket>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

// A port for good: while the server is away, no other program may answer there, or be in its way when it comes back.
class ServerThread::Port
{
public:
    Port()
    {
        const int on = 1;
        setsockopt(m_nSocket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on); // the server listens there beside it
        m_place.sin_family = AF_INET;
        m_place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof m_place;
        auto *place = reinterpret_cast<sockaddr *>(&m_place);
        // The port in m_place is 0 at first, so the system picks a free one; getsockname() writes
        // its number back for number().
        if (bind(m_nSocket, place, size) != 0 || getsockname(m_nSocket, place, &size) != 0)
            qFatal("The test server gets no port");
    }
    ~Port() { close(m_nSocket); }
    Q_DISABLE_COPY(Port)
    int number() const { return ntohs(m_place.sin_port); }

private:
    const int m_nSocket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in m_place{};
};

ServerThread::ServerThread(const std::function<void(QTcpSocket &)> &greet)
    : m_pPort(std::make_unique<Port>()), m_pServer(std::make_unique<QTcpServer>())
{
    QObject::connect(m_pServer.get(), &QTcpServer::newConnection, m_pServer.get(), [this, greet] {
        QTcpSocket *socket = m_pServer->nextPendingConnection();
        sockets.append(socket);
        QObject::connect(socket, &QTcpSocket::disconnected, socket, [this, socket] {
            sockets.removeOne(socket);
            socket->deleteLater();
        });
        greet(*socket);
    });
    m_pServer->moveToThread(&m_thread);
    m_thread.start();
    revive();
}

int ServerThread::port() const
{
    return m_pPort->number();
}

ServerThread::~ServerThread()
{
    // Before quit(), since die() waits for work that only a running event loop does.
    die();
    m_thread.quit();
    m_thread.wait();
}

void ServerThread::invoke(const std::function<void()> &work)
{
    // The work may refer to the caller's locals, as the caller waits here until it is done.
    QSemaphore done;
    QMetaObject::invokeMethod(m_pServer.get(), [&] {
        work();
        done.release();
    });
    done.acquire();
}

void ServerThread::die()
{
    invoke([this] {
        m_pServer->close();
        // abort() sets off the disconnected handler, which removes the socket from the list; the
        // loop therefore walks a copy.
        for (QTcpSocket *socket : std::exchange(sockets, {}))
            socket->abort();
    });
}

void ServerThread::revive()
{
    invoke([this] {
        if (!m_pServer->listen(QHostAddress::LocalHost, quint16(port())))
            qFatal("The test server cannot listen: %s", qPrintable(m_pServer->errorString()));
    });
}
