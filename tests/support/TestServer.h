#pragma once

#include "support/ServerThread.h"

#include <QHash>
#include <QJsonObject>
#include <QPointer>
#include <QUrl>

#include <mutex>

// The web server of all tests, on 127.0.0.1: it plays app servers, the market and the services of others. Small
// functions answer by path; other paths get 404. It keeps what it received.
//
//     TestServer server;
//     server.on("/rate", [](const TestServer::Request &request) { return "rate of " + request.value("day"); });
//     HttpLib().get(server.url("/rate?day=1"), "", HttpLib::Text);
//     QCOMPARE(server.requests("/rate").size(), 1);
//
// The functions run in a thread of their own, since requests may block the test.
class TestServer
{
public:
    using Headers = QList<QPair<QByteArray, QByteArray>>;

    struct Part // of a form with files
    {
        QString name;
        QString fileName;
        QByteArray type;
        QByteArray content;
    };

    struct Request
    {
        QByteArray method;
        QByteArray address; // as it came, with its query
        QString path;       // decoded, without what follows "?" or ";"
        Headers headers;
        QByteArray body;

        QByteArray header(const QByteArray &name) const; // in any letter case
        QString value(const QString &name) const;        // of the query, the path ("…;name=value") or a sent form
        QList<Part> parts() const;
        QByteArray part(const QString &name) const; // its content; null: absent
    };

    struct Reply
    {
        enum Fault { None, Silent, Cut, Dropped }; // no answer; one that ends half-way; a closed connection

        Reply(const QByteArray &body = {}, const QByteArray &type = "text/html; charset=UTF-8")
            : body(body), headers{{"Content-Type", type}}
        {}
        Reply(const char *body) : Reply(QByteArray(body)) {}
        Reply(const QString &body) : Reply(body.toUtf8()) {}
        Reply(const QJsonObject &object);
        static Reply korean(const QString &text, const QByteArray &type = "text/xml"); // in EUC-KR
        static Reply failure(int status, const QByteArray &body = "failed");
        static Reply fault(Fault fault);
        static Reply stream(const QByteArray &first = {}, const QByteArray &type = "text/event-stream"); // stays open
        Reply &with(const QByteArray &name, const QByteArray &value);
        Reply &late(double seconds);

        int status = 200;
        QByteArray body;
        Headers headers;
        double delay = 0;
        Fault trouble = None;
        bool staysOpen = false;
    };

    using Answer = std::function<Reply(const Request &)>;

    TestServer();
    virtual ~TestServer() = default;
    Q_DISABLE_COPY(TestServer)

    void on(const QString &path, const Answer &answer); // "/files/*": all that begins so; the last one counts
    void on(const QString &path, const Reply &reply);
    QString url(const QString &path = {}) const;             // "http://127.0.0.1:…" and the path
    QList<Request> requests(const QString &path = {}) const; // all, or those for one path
    Request last() const;
    void forget(); // the requests so far

    // The replies for that path that stay open. The functions that answer may call these too.
    int streams(const QString &path);
    void push(const QString &path, const QByteArray &bytes);
    void endStreams(const QString &path); // in good order; die() breaks them

    void die() { m_thread.die(); }       // ends every connection; nobody answers before revive()
    void revive() { m_thread.revive(); } // answers again under the same address

protected:
    void inThread(const std::function<void()> &work) { m_thread.invoke(work); } // waits for it

private:
    void greet(QTcpSocket &socket);
    void send(QTcpSocket *socket, const Request &request, const Reply &reply);
    Reply answerTo(const Request &request);
    QList<QPointer<QTcpSocket>> &openStreams(const QString &path);

    mutable std::mutex m_mutex; // for the two below
    QList<QPair<QString, Answer>> m_answers;
    QList<Request> m_requests;
    QHash<QString, QList<QPointer<QTcpSocket>>> m_streams; // by path; for the thread alone
    ServerThread m_thread;
};
