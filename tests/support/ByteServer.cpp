#include "support/ByteServer.h"

#include <QSemaphore>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

struct ByteServer::Network
{
    QTcpServer server;
    QList<QTcpSocket *> sockets; // open ones
};

ByteServer::ByteServer(const QByteArrayList &pieces) : m_pieces(pieces), m_pNetwork(std::make_unique<Network>())
{
    m_pNetwork->server.moveToThread(this);
    start();
    inThread([this] {
        if (!m_pNetwork->server.listen(QHostAddress::LocalHost))
            qFatal("The test server cannot listen: %s", qPrintable(m_pNetwork->server.errorString()));
        m_nPort = m_pNetwork->server.serverPort();
    });
}

ByteServer::~ByteServer()
{
    hangUp();
    inThread([this] { m_pNetwork->server.close(); });
    quit();
    wait();
}

QByteArray ByteServer::received() const
{
    const std::lock_guard lock(m_mutex);
    return m_received;
}

void ByteServer::send(const QByteArray &bytes)
{
    inThread([&] {
        for (QTcpSocket *socket : std::as_const(m_pNetwork->sockets)) {
            socket->write(bytes);
            socket->flush();
        }
    });
}

void ByteServer::hangUp()
{
    inThread([this] {
        for (QTcpSocket *socket : std::exchange(m_pNetwork->sockets, {}))
            socket->disconnectFromHost();
    });
}

int ByteServer::connectionCount()
{
    int count = 0;
    inThread([&] { count = int(m_pNetwork->sockets.size()); });
    return count;
}

void ByteServer::run()
{
    QTcpServer &server = m_pNetwork->server;
    connect(&server, &QTcpServer::newConnection, &server, [this, &server] {
        QTcpSocket *socket = server.nextPendingConnection();
        socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
        m_pNetwork->sockets.append(socket);
        connect(socket, &QTcpSocket::disconnected, socket, [this, socket] {
            m_pNetwork->sockets.removeOne(socket);
            socket->deleteLater();
        });
        connect(socket, &QTcpSocket::readyRead, socket, [this, socket, isAnswered = false]() mutable {
            {
                const std::lock_guard lock(m_mutex);
                m_received += socket->readAll();
            }
            if (std::exchange(isAnswered, true))
                return;
            for (qsizetype i = 0; i < m_pieces.size(); ++i)
                QTimer::singleShot(int(10 * i), socket, [socket, piece = m_pieces[i]] {
                    if (piece.isNull())
                        socket->disconnectFromHost();
                    else
                        socket->write(piece);
                });
        });
    });
    exec();
}

void ByteServer::inThread(const std::function<void()> &work)
{
    QSemaphore done;
    QMetaObject::invokeMethod(&m_pNetwork->server, [&] {
        work();
        done.release();
    });
    done.acquire();
}
