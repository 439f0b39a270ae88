/*
 * Answers the first bytes of each connection with fixed pieces and gathers all that comes in for
 * received(). The sockets belong to another thread, so send(), hangUp() and connectionCount() hand
 * their work over to it.
 */
#include "support/ByteServer.h"

#include <QTcpSocket>
#include <QTimer>

ByteServer::ByteServer(const QByteArrayList &pieces)
    : m_pieces(pieces), m_thread([this](QTcpSocket &socket) { greet(socket); })
{}

QByteArray ByteServer::received() const
{
    const std::lock_guard lock(m_mutex);
    return m_received;
}

void ByteServer::send(const QByteArray &bytes)
{
    m_thread.invoke([&] {
        for (QTcpSocket *socket : std::as_const(m_thread.sockets)) {
            socket->write(bytes);
            socket->flush();
        }
    });
}

void ByteServer::hangUp()
{
    m_thread.invoke([this] {
        // The list is emptied first, so a change to it during the loop does no harm.
        for (QTcpSocket *socket : std::exchange(m_thread.sockets, {}))
            socket->disconnectFromHost();
    });
}

int ByteServer::connectionCount()
{
    int count = 0;
    m_thread.invoke([&] { count = int(m_thread.sockets.size()); });
    return count;
}

void ByteServer::greet(QTcpSocket &socket)
{
    socket.setSocketOption(QAbstractSocket::LowDelayOption, 1);
    QObject::connect(&socket, &QTcpSocket::readyRead, &socket, [this, &socket, isAnswered = false]() mutable {
        {
            const std::lock_guard lock(m_mutex);
            m_received += socket.readAll();
        }
        // Each connection has its own flag; later bytes are only gathered.
        if (std::exchange(isAnswered, true))
            return;
        // Pieces leave at 0, 10, 20 milliseconds and so on. A null piece hangs up.
        for (qsizetype i = 0; i < m_pieces.size(); ++i)
            QTimer::singleShot(int(10 * i), &socket, [&socket, piece = m_pieces[i]] {
                if (piece.isNull())
                    socket.disconnectFromHost();
                else
                    socket.write(piece);
            });
    });
}
