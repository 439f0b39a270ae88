#include "platform/io/Exchange.h"

#include "platform/core/Device.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QThread>

namespace plat {

namespace {

constexpr int kMostRedirects = 20;
constexpr qint64 kMostBuffered = 1 << 20;       // bytes that may wait for us; then the server has to
constexpr qint64 kMostKept = qint64(256) << 20; // of an answer whose caller keeps all of it

// The thread of all requests. It ends with the application.
class Network
{
public:
    static Network &instance()
    {
        static Network *network = nullptr;
        if (!network) {
            network = new Network;
            qAddPostRoutine([] {
                delete network; // the last requests still ask for it meanwhile
                network = nullptr;
            });
        }
        return *network;
    }

    ~Network()
    {
        m_thread.quit();
        m_thread.wait();
    }

    QThread &thread() { return m_thread; }

    // The manager with the cookies and logins of that app. For the network thread alone.
    QNetworkAccessManager &manager(const QString &app)
    {
        QNetworkAccessManager *&manager = m_managers[app];
        if (!manager) {
            manager = new QNetworkAccessManager;
            QObject::connect(&m_thread, &QThread::finished, manager, &QObject::deleteLater);
        }
        return *manager;
    }

private:
    Network()
    {
        m_thread.setObjectName("network");
        m_thread.start();
    }

    QThread m_thread;
    QHash<QString, QNetworkAccessManager *> m_managers;
};

int milliseconds(double seconds)
{
    return int(1000 * std::min(seconds, 1e6));
}

// Of an address that is not valid, Qt would send the host an empty path.
bool isWebAddress(const QUrl &url)
{
    return url.isValid() && (url.scheme() == "http" || url.scheme() == "https") && !url.host().isEmpty();
}

// A server may also lead its callers on to https, whose port nobody knows.
bool isSameServer(const QUrl &before, const QUrl &next)
{
    const bool isSecured = before.scheme() == "http" && next.scheme() == "https";
    return before.host() == next.host() &&
           (isSecured || (before.scheme() == next.scheme() && before.port() == next.port()));
}

// Says nothing about the user or the app. Any other header may be a key that an app's service defines.
bool isNeutral(const QByteArray &header)
{
    static const QByteArrayList names{"accept",          "accept-charset", "accept-encoding",
                                      "accept-language", "content-length", "content-type",
                                      "range",           "soapaction",     "user-agent"};
    return names.contains(header.toLower());
}

void removeHeaders(Request &request, const QByteArrayList &names)
{
    request.headers.removeIf([&](const auto &header) { return names.contains(header.first.toLower()); });
}

// A request that we break off may take the next one along: Qt gives that to the connection which is being closed.
QDeadlineTimer g_closing; // the time until that connection is closed

void breakOff(QNetworkReply &reply)
{
    if (reply.isRunning())
        g_closing.setRemainingTime(10000);
    reply.abort();
}

// A body that cannot start anew. Qt would send it again after a broken connection, and the server might save it twice.
// A GET has an empty one, since a service may order or send by GET as well.
class OnceBody : public QIODevice
{
public:
    explicit OnceBody(const QByteArray &bytes) : m_bytes(bytes) { open(ReadOnly); }
    qint64 size() const override { return m_bytes.size(); }
    bool reset() override { return false; }

protected:
    qint64 readData(char *data, qint64 most) override
    {
        const qint64 count = qMin(most, size() - pos());
        std::copy_n(m_bytes.constData() + pos(), count, data);
        return count;
    }
    qint64 writeData(const char *, qint64) override { return -1; }

private:
    QByteArray m_bytes;
};

// Qt also wants to send a request again after a redirect, and when it meets the answer and the end of the connection at
// once. An answer that names no length is whole then.
QNetworkReply::NetworkError errorOf(const QNetworkReply &reply, int status)
{
    const bool endsByClosing = !reply.hasRawHeader("Content-Length") && !reply.hasRawHeader("Transfer-Encoding");
    const bool isWhole = status / 100 == 3 || (status && endsByClosing);
    return reply.error() == QNetworkReply::ContentReSendError && isWhole ? QNetworkReply::NoError : reply.error();
}

QNetworkRequest prepared(const Request &request)
{
    QNetworkRequest result(request.url);
    result.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
    result.setAttribute(QNetworkRequest::CacheLoadControlAttribute, QNetworkRequest::AlwaysNetwork);
    for (const auto &[name, value] : request.headers) {
        const QByteArray line = QByteArray(value).replace('\r', ' ').replace('\n', ' '); // one header stays one
        const QByteArray before = result.rawHeader(name);
        result.setRawHeader(name, before.isEmpty() ? line : before + ',' + line);
    }
    if (result.hasRawHeader("Cookie")) // the caller's own cookies replace the kept ones
        result.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
    if (!request.body.isEmpty() && !result.hasRawHeader("Content-Type"))
        result.setRawHeader("Content-Type", "application/x-www-form-urlencoded");
    return result;
}

} // namespace

std::shared_ptr<Exchange> Exchange::start(const Request &request, const Net::Hear &hear)
{
    QThread &thread = Network::instance().thread();
    const QPointer<Exchange> exchange = new Exchange(request, hear);
    exchange->moveToThread(&thread);
    connect(&thread, &QThread::finished, exchange, &Exchange::deleteLater); // an exchange may be kept longer
    QMetaObject::invokeMethod(
        exchange, [e = exchange.get()] { e->send(); }, Qt::QueuedConnection);
    return {exchange.get(), [exchange](Exchange *) {
                if (exchange)
                    exchange->deleteLater();
            }};
}

Exchange::Exchange(const Request &request, const Net::Hear &hear)
    : m_request(request),
      m_hear(hear),
      m_strApp(Net::app()),
      m_bOffline(Device::current().network == 0),
      m_silence(this),
      m_limit(this)
{
    if (!m_request.mostBytes)
        m_request.mostBytes = hear.data ? Net::mostInPieces : kMostKept;
    m_silence.setInterval(milliseconds(request.timeout > 0 ? request.timeout : 60));
    m_limit.setInterval(milliseconds(request.longest));
    for (QTimer *timer : {&m_silence, &m_limit}) {
        timer->setSingleShot(true);
        timer->callOnTimeout(this, &Exchange::timeOut);
    }
}

Exchange::~Exchange()
{
    if (!m_pReply)
        return;
    m_pReply->disconnect(this);
    breakOff(*m_pReply);
    m_pReply->deleteLater();
}

void Exchange::send()
{
    if (m_bOffline) {
        fail("No network");
        return;
    }
    if (!isWebAddress(m_request.url)) {
        fail("No web address: " + m_request.url.toDisplayString(QUrl::RemoveQuery | QUrl::RemoveUserInfo));
        return;
    }
    QNetworkAccessManager &manager = Network::instance().manager(m_strApp);
    const QNetworkRequest request = prepared(m_request);
    const QByteArray method = m_request.method.toUpper();
    auto *body = new OnceBody(m_request.body);
    if (method == "HEAD")
        m_pReply = manager.head(request);
    else if (method == "GET" && m_request.body.isEmpty() && !m_request.url.userInfo().isEmpty())
        m_pReply = manager.get(request); // goes a second time, when the server has asked for the login
    else if (method == "GET")
        m_pReply = manager.sendCustomRequest(request, method, body);
    else if (method == "POST")
        m_pReply = manager.post(request, body);
    else
        m_pReply = manager.sendCustomRequest(request, method, m_request.body);
    body->setParent(m_pReply); // the reply may still start when this exchange has gone
    m_bSent = false;
    connect(m_pReply, &QNetworkReply::requestSent, this, [this] { m_bSent = true; });
    const auto bound = [this] { m_pReply->setReadBufferSize(kMostBuffered); }; // has no effect before a connection
    connect(m_pReply, &QNetworkReply::socketStartedConnecting, this, bound);
    connect(m_pReply, &QNetworkReply::requestSent, this, bound); // a connection that was open already
    const auto alive = [this] {
        if (!m_bUnheard)
            m_silence.start();
    };
    connect(m_pReply, &QNetworkReply::uploadProgress, this, alive);
    connect(m_pReply, &QNetworkReply::downloadProgress, this, alive);
    connect(m_pReply, &QNetworkReply::metaDataChanged, this, &Exchange::takeHeaders);
    connect(m_pReply, &QNetworkReply::readyRead, this, &Exchange::takeData);
    connect(m_pReply, &QNetworkReply::finished, this, &Exchange::finish);
    m_silence.start();
}

void Exchange::timeOut()
{
    m_answer.timedOut = true;
    breakOff(*m_pReply);
}

void Exchange::takeHeaders()
{
    const int status = m_pReply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    if (m_answer.status || !status)
        return;
    m_answer.status = status;
    if (!m_hear.data && !m_limit.isActive()) // a chain of redirects has one limit
        m_limit.start();
    for (const auto &[name, value] : m_pReply->rawHeaderPairs())
        for (const QByteArray &line : value.split('\n')) // several cookies stand below each other
            m_answer.headers.append({name, line});
    if (m_request.redirects && QList<int>{301, 302, 303, 307, 308}.contains(status))
        m_next = m_request.url.resolved(QUrl::fromEncoded(m_answer.header("Location")));
    if (m_hear.begins && m_next.isEmpty()) {
        const QVariant length = m_pReply->header(QNetworkRequest::ContentLengthHeader);
        m_hear.begins(m_answer, length.isValid() ? length.toLongLong() : -1);
    }
}

void Exchange::takeData()
{
    if (m_bUnheard)
        return;
    const QByteArray piece = m_pReply->readAll();
    if (piece.isEmpty() || !m_next.isEmpty())
        return;
    m_nBytes += piece.size();
    if (m_nBytes > m_request.mostBytes && !m_request.standing) {
        m_answer.error = "The answer is too long";
        breakOff(*m_pReply);
    } else if (m_hear.data) {
        m_bUnheard = true;
        m_silence.stop(); // the server waits for us
        m_hear.data(piece);
    } else {
        m_answer.body += piece;
    }
}

void Exchange::heard()
{
    const auto goOn = [this] {
        m_bUnheard = false;
        if (!m_pReply || !m_pReply->isRunning())
            return;
        m_silence.start();
        takeData();
    };
    QMetaObject::invokeMethod(this, goOn, Qt::QueuedConnection);
}

void Exchange::finish()
{
    m_silence.stop();
    takeHeaders();
    m_bUnheard = false; // what is left is little
    if (m_pReply->isOpen())
        takeData();
    m_pReply->deleteLater();
    const bool isLost = m_pReply->error() == QNetworkReply::ContentReSendError && !m_bSent && !m_answer.status;
    if (isLost && !g_closing.hasExpired()) {
        send(); // the request never went out
        return;
    }
    if (m_answer.status)
        g_closing = {}; // the server has taken a request again
    // The errors of the server's own answers, from 201 on, are told by the status.
    const auto error = errorOf(*m_pReply, m_answer.status);
    if (m_answer.timedOut)
        fail("The request timed out");
    else if (!m_answer.error.isEmpty())
        fail(m_answer.error);
    else if (!m_answer.status ||
             (error && m_next.isEmpty() && (error < QNetworkReply::ContentAccessDenied || m_answer.status < 400)))
        fail(m_pReply->errorString());
    else if (!m_next.isEmpty())
        follow();
    else
        end();
}

void Exchange::follow()
{
    if (++m_nRedirects > kMostRedirects) {
        fail("Too many redirects");
        return;
    }
    const QByteArray method = m_request.method.toUpper();
    if (m_answer.status == 303 ? method != "HEAD" : m_answer.status < 303 && method == "POST") {
        m_request.method = "GET";
        m_request.body.clear();
        removeHeaders(m_request, {"content-type", "content-length"});
    }
    if (!m_request.body.isEmpty() && m_request.url.scheme() == "https" && m_next.scheme() != "https") {
        fail("The server sends the body on to where others can read it");
        return;
    }
    if (!isSameServer(m_request.url, m_next))
        m_request.headers.removeIf([](const auto &header) { return !isNeutral(header.first); });
    m_request.url = std::exchange(m_next, {});
    m_answer = {};
    send();
}

void Exchange::fail(const QString &error)
{
    m_answer.status = 0;
    m_answer.body.clear();
    m_answer.error = error;
    end();
}

void Exchange::end()
{
    m_limit.stop();
    if (m_hear.ends)
        std::exchange(m_hear, {}).ends(m_answer);
}

} // namespace plat
