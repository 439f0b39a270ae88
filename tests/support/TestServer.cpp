/*
 * Plays a web server on a loopback port, in a thread of its own. The bytes of a connection collect
 * until a request is whole; it is then recorded, matched with the registered answers, and its
 * reply is written in full, in part or not at all. Connections and open streams belong to the
 * server's thread, and calls from outside reach them through a blocking hand-over. Answers and
 * recorded requests are shared between threads under a mutex. The port stays reserved while the
 * object lives, so the server can go away and come back under one address.
 */
#include "support/TestServer.h"

#include "foundation/text/TextEncoding.h"

#include <QJsonDocument>
#include <QPointer>
#include <QSemaphore>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>
#include <QUrlQuery>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

QByteArray valueOf(const TestServer::Headers &headers, const QByteArray &name)
{
    for (const auto &[key, value] : headers)
        if (key.compare(name, Qt::CaseInsensitive) == 0)
            return value;
    return {};
}

// The lines "Name: value" up to the empty one.
TestServer::Headers headersIn(const QByteArray &lines)
{
    TestServer::Headers headers;
    for (const QByteArray &line : lines.split('\n')) {
        const qsizetype colon = line.indexOf(':');
        if (colon > 0)
            headers.append({line.left(colon).trimmed(), line.mid(colon + 1).trimmed()});
    }
    return headers;
}

// In `form-data; name="a"; filename=b` the value of a name, with or without quotes.
QString attributeOf(const QByteArray &header, const QByteArray &name)
{
    for (const QByteArray &piece : header.split(';')) {
        QByteArray value = piece.trimmed();
        // The piece must begin with the name and "=", so asking for "name" does not find
        // "filename=b".
        if (!value.startsWith(name + '='))
            continue;
        value = value.mid(name.size() + 1).trimmed();
        if (value.size() >= 2 && value.startsWith('"') && value.endsWith('"'))
            value = value.mid(1, value.size() - 2);
        return QString::fromUtf8(value);
    }
    return {};
}

// One request when the bytes hold it whole, which takes it out of them.
std::optional<TestServer::Request> takeRequest(QByteArray &bytes)
{
    const qsizetype end = bytes.indexOf("\r\n\r\n");
    // The bytes stay untouched until everything is there, so the caller can append what comes next
    // and ask again.
    if (end < 0)
        return std::nullopt;
    const qsizetype firstLine = bytes.indexOf("\r\n");
    TestServer::Request request;
    request.headers = headersIn(bytes.mid(firstLine, end - firstLine));
    // Without this header it is 0, and the request ends with its blank line. For "POST /a
    // HTTP/1.1" with just "Content-Length: 3" the headers end at 35, so 35 + 4 + 3 = 42 bytes are
    // needed.
    const qsizetype length = request.header("Content-Length").toLongLong();
    if (bytes.size() < end + 4 + length)
        return std::nullopt;
    const QByteArrayList words = bytes.left(firstLine).split(' ');
    request.method = words.value(0);
    request.address = words.value(1);
    // Cut before decoding, so that an escaped "?" or ";" stays part of the path.
    const QByteArray path = request.address.split('?').first().split(';').first();
    request.path = QString::fromUtf8(QByteArray::fromPercentEncoding(path));
    request.body = bytes.mid(end + 4, length);
    bytes.remove(0, end + 4 + length);
    return request;
}

// A piece of a reply that stays open; an empty one is its end.
QByteArray chunk(const QByteArray &bytes)
{
    // The size is hexadecimal: 26 bytes are announced as "1a".
    return QByteArray::number(bytes.size(), 16) + "\r\n" + bytes + "\r\n";
}

QByteArray bytesOf(const TestServer::Reply &reply, const QByteArray &method)
{
    QByteArray bytes = "HTTP/1.1 " + QByteArray::number(reply.status) + " Status\r\n";
    for (const auto &[name, value] : reply.headers)
        bytes += name + ": " + value + "\r\n";
    // An empty first piece is left out, since as a chunk it would end the reply at once.
    if (reply.staysOpen)
        return bytes + "Transfer-Encoding: chunked\r\n\r\n" + (reply.body.isEmpty() ? "" : chunk(reply.body));
    // The length is that of the whole body even when less follows: HEAD gets no body, and a Cut
    // reply of 32 bytes announces 32 but sends 16.
    bytes += "Content-Length: " + QByteArray::number(reply.body.size()) + "\r\n\r\n";
    if (method != "HEAD")
        bytes += reply.trouble == TestServer::Reply::Cut ? reply.body.left(reply.body.size() / 2) : reply.body;
    return bytes;
}

// Its own for good: while the server is away, no other program may answer there, or be in its way when it comes back.
class Port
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
        // The port asked for is 0, so the system picks a free one and getsockname() writes it back
        // for number(). This socket never listens itself, so connections are refused while the
        // server is away.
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

} // namespace

QByteArray TestServer::Request::header(const QByteArray &name) const
{
    return valueOf(headers, name);
}

// Looks in the query, then in a sent form, then in the path: for "/a;day=1?x=2" the day is "1".
// When query and form both have the name, the query wins because it stands in front.
QString TestServer::Request::value(const QString &name) const
{
    QByteArray query = address.mid(address.indexOf('?') + 1);
    if (!address.contains('?'))
        query.clear();
    if (header("Content-Type").startsWith("application/x-www-form-urlencoded"))
        query += '&' + body;
    // QUrlQuery does not read "+" as a space, though forms send it so. A real plus arrives as
    // "%2B" and is not affected.
    const QUrlQuery values(QString::fromUtf8(query.replace('+', "%20")));
    if (values.hasQueryItem(name))
        return values.queryItemValue(name, QUrl::FullyDecoded);
    return attributeOf(address.split('?').first(), name.toUtf8());
}

QList<TestServer::Part> TestServer::Request::parts() const
{
    const QByteArray line = "\r\n--" + attributeOf(header("Content-Type"), "boundary").toUtf8();
    const QByteArray form = "\r\n" + body; // the first line of it may lack its line break
    QList<Part> parts;
    qsizetype begin = form.indexOf(line);
    // A part lies between two boundary lines. The closing one, with "--" behind it, matches as
    // well and so ends the last part.
    for (qsizetype end; begin >= 0 && (end = form.indexOf(line, begin + line.size())) >= 0; begin = end) {
        const QByteArray part = form.mid(begin + line.size() + 2, end - begin - line.size() - 2);
        const qsizetype content = part.indexOf("\r\n\r\n");
        const Headers headers = headersIn(part.left(content));
        const QByteArray disposition = valueOf(headers, "Content-Disposition");
        parts.append({attributeOf(disposition, "name"), attributeOf(disposition, "filename"),
                      valueOf(headers, "Content-Type"), part.mid(content + 4)});
        // A form for several files begins with a line break, and has one more behind each file.
        if (body.startsWith("\r\n") && disposition.contains("filename="))
            parts.last().content.chop(2);
    }
    return parts;
}

QByteArray TestServer::Request::part(const QString &name) const
{
    for (const Part &part : parts())
        if (part.name == name)
            return part.content;
    return {};
}

TestServer::Reply::Reply(const QJsonObject &object)
    : Reply(QJsonDocument(object).toJson(QJsonDocument::Compact), "application/json; charset=UTF-8")
{}

TestServer::Reply TestServer::Reply::korean(const QString &text, const QByteArray &type)
{
    // When the text cannot be encoded, the body is a lone question mark.
    return {TextEncoding::encode(text, TextEncoding::EucKr).value_or("?"), type + "; charset=euc-kr"};
}

TestServer::Reply TestServer::Reply::failure(int status, const QByteArray &body)
{
    Reply reply(body);
    reply.status = status;
    return reply;
}

TestServer::Reply TestServer::Reply::fault(Fault fault)
{
    Reply reply("an answer that nobody sees whole");
    reply.trouble = fault;
    return reply;
}

TestServer::Reply TestServer::Reply::stream(const QByteArray &first, const QByteArray &type)
{
    Reply reply(first, type);
    reply.staysOpen = true;
    return reply;
}

TestServer::Reply &TestServer::Reply::with(const QByteArray &name, const QByteArray &value)
{
    // Adds without replacing: another Content-Type goes out beside the one from the constructor.
    headers.append({name, value});
    return *this;
}

TestServer::Reply &TestServer::Reply::late(double seconds)
{
    delay = seconds;
    return *this;
}

// Once the thread runs, server, sockets and streams are for that thread alone. The pointers turn
// null when a socket deletes itself after its connection has ended.
struct TestServer::Network
{
    const Port port;
    QTcpServer server;
    QList<QPointer<QTcpSocket>> sockets;
    QHash<QString, QList<QPointer<QTcpSocket>>> streams; // by path

    QList<QPointer<QTcpSocket>> &openStreams(const QString &path)
    {
        // Drops ended connections first, so that push() and endStreams() can write without a check
        // of their own.
        streams[path].removeIf([](const auto &one) { return !one || one->state() != QTcpSocket::ConnectedState; });
        return streams[path];
    }
};

TestServer::TestServer()
{
    m_pNetwork = std::make_unique<Network>();
    m_nPort = m_pNetwork->port.number();
    // inThread() sends work to the thread in which the server lives, so the move comes before
    // revive(). That call waits for the event loop, which starts after run() has connected its
    // handlers.
    m_pNetwork->server.moveToThread(this);
    start();
    revive();
}

TestServer::~TestServer()
{
    // Comes before quit(), since inThread() would wait for ever once the event loop has ended.
    die();
    quit();
    wait();
}

void TestServer::on(const QString &path, const Answer &answer)
{
    const std::lock_guard lock(m_mutex);
    m_answers.removeIf([&](const auto &before) { return before.first == path; });
    m_answers.prepend({path, answer});
}

void TestServer::on(const QString &path, const Reply &reply)
{
    on(path, [reply](const Request &) { return reply; });
}

QString TestServer::url(const QString &path) const
{
    // The path is filled in last, so that a "%20" in it is not taken for a place to fill.
    return QStringLiteral("http://127.0.0.1:%1%2").arg(m_nPort).arg(path);
}

QList<TestServer::Request> TestServer::requests(const QString &path) const
{
    const std::lock_guard lock(m_mutex);
    QList<Request> found = m_requests;
    if (!path.isEmpty())
        found.removeIf([&](const Request &request) { return request.path != path; });
    return found;
}

TestServer::Request TestServer::last() const
{
    // Takes no lock here, since requests() locks the same mutex and a thread cannot lock it twice.
    return requests().isEmpty() ? Request() : requests().last();
}

void TestServer::forget()
{
    const std::lock_guard lock(m_mutex);
    m_requests.clear();
}

int TestServer::streams(const QString &path)
{
    int count = 0;
    inThread([&] { count = int(m_pNetwork->openStreams(path).size()); });
    return count;
}

void TestServer::push(const QString &path, const QByteArray &bytes)
{
    // An empty chunk would end the streams.
    if (bytes.isEmpty())
        return;
    inThread([&] {
        for (const QPointer<QTcpSocket> &socket : m_pNetwork->openStreams(path))
            socket->write(chunk(bytes));
    });
}

void TestServer::endStreams(const QString &path)
{
    inThread([&] {
        // Forgets the streams while ending them, so that a later push() writes nothing behind the
        // last chunk.
        for (const QPointer<QTcpSocket> &socket : std::exchange(m_pNetwork->openStreams(path), {}))
            socket->write(chunk({}));
    });
}

void TestServer::die()
{
    inThread([this] {
        m_pNetwork->server.close();
        for (const QPointer<QTcpSocket> &socket : std::exchange(m_pNetwork->sockets, {}))
            if (socket)
                socket->abort();
    });
}

void TestServer::revive()
{
    inThread([this] {
        // listen() fails on a server that listens already, so a further revive() needs a die()
        // before it.
        if (!m_pNetwork->server.listen(QHostAddress::LocalHost, quint16(m_nPort)))
            qFatal("The test server cannot listen: %s", qPrintable(m_pNetwork->server.errorString()));
    });
}

void TestServer::run()
{
    QTcpServer &server = m_pNetwork->server;
    // With the server as context the handler runs in the server's thread, not in the one that
    // created this object.
    connect(&server, &QTcpServer::newConnection, &server, [this, &server] {
        QTcpSocket *socket = server.nextPendingConnection();
        m_pNetwork->sockets.removeAll(nullptr);
        m_pNetwork->sockets.append(socket);
        connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        // The buffer lives in the handler, one for each connection: a request may come in several
        // pieces, and one read may bring several requests.
        connect(socket, &QTcpSocket::readyRead, socket, [this, socket, bytes = QByteArray()]() mutable {
            bytes += socket->readAll();
            while (const std::optional<Request> request = takeRequest(bytes)) {
                const Reply reply = answerTo(*request);
                // The request is recorded by now; the connection stays open without an answer.
                if (reply.trouble == Reply::Silent)
                    return;
                if (reply.staysOpen && reply.delay == 0) // at once, so that it misses nothing that is pushed
                    send(socket, *request, reply);
                else
                    QTimer::singleShot(int(1000 * reply.delay), socket, [=, this] { send(socket, *request, reply); });
            }
        });
    });
    exec();
}

void TestServer::inThread(const std::function<void()> &work)
{
    QSemaphore done;
    // From the server's own thread the work runs at once, so an answer can push to streams without
    // blocking itself. From another thread it is queued, and the captured references stay valid
    // because acquire() waits.
    QMetaObject::invokeMethod(&m_pNetwork->server, [&] {
        work();
        done.release();
    });
    done.acquire();
}

void TestServer::send(QTcpSocket *socket, const Request &request, const Reply &reply)
{
    if (!socket->isOpen())
        return; // the server has died meanwhile
    if (reply.trouble != Reply::Dropped)
        socket->write(bytesOf(reply, request.method));
    // What has been written is still sent before the connection closes, so a Cut reply arrives up
    // to its middle.
    if (reply.trouble != Reply::None)
        socket->disconnectFromHost();
    if (reply.staysOpen)
        m_pNetwork->streams[request.path].append(socket);
}

TestServer::Reply TestServer::answerTo(const Request &request)
{
    Answer answer;
    {
        const std::lock_guard lock(m_mutex);
        m_requests.append(request);
        for (const auto &[path, candidate] : m_answers) {
            if (path == request.path || (path.endsWith(u'*') && request.path.startsWith(path.chopped(1)))) {
                answer = candidate;
                break;
            }
        }
    }
    // Runs after the lock is released, so an answer may itself call on() or requests().
    return answer ? answer(request) : Reply::failure(404, "not found");
}
