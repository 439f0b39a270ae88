#include "support/ServerThread.h"

#include <QSemaphore>
#include <QTcpServer>
#include <QTcpSocket>

ServerThread::ServerThread(const std::function<void(QTcpSocket &)> &greet) : m_pServer(std::make_unique<QTcpServer>())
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

ServerThread::~ServerThread()
{
    die();
    m_thread.quit();
    m_thread.wait();
}

void ServerThread::invoke(const std::function<void()> &work)
{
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
        for (QTcpSocket *socket : std::exchange(sockets, {}))
            socket->abort();
    });
}

void ServerThread::revive()
{
    invoke([this] {
        if (!m_pServer->listen(QHostAddress::LocalHost, quint16(m_nPort)))
            qFatal("The test server cannot listen: %s", qPrintable(m_pServer->errorString()));
        m_nPort = m_pServer->serverPort();
    });
}
