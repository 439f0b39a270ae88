#pragma once

#include <QByteArrayList>
#include <QThread>

#include <functional>
#include <memory>
#include <mutex>

// A server that speaks no HTTP. It answers the first bytes of each connection with the given pieces, one after the
// other, and keeps the connection open. A null piece closes it.
//
//     ByteServer server({"first half, ", "second half"});
//     ... something connects to server.address() and sends a request ...
//     QCOMPARE(server.received(), "the request");
//
// It has a thread of its own, since a request may block the test.
class ByteServer : public QThread
{
public:
    explicit ByteServer(const QByteArrayList &pieces = {});
    ~ByteServer() override;

    QString address() const { return QStringLiteral("127.0.0.1:%1").arg(m_nPort); }
    QByteArray received() const;        // by all connections
    void send(const QByteArray &bytes); // on the open connections
    void hangUp();                      // on everybody
    int connectionCount();

private:
    struct Network;
    void run() override;
    void inThread(const std::function<void()> &work);

    const QByteArrayList m_pieces;
    std::unique_ptr<Network> m_pNetwork; // lives in the thread
    int m_nPort = 0;
    mutable std::mutex m_mutex;
    QByteArray m_received;
};
