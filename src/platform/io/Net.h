#pragma once

#include <QByteArray>
#include <QList>
#include <QPair>
#include <QUrl>

#include <functional>
#include <memory>

namespace plat {

// One request to a web server: "http" and "https" alone.
struct Request
{
    QUrl url;
    QByteArray method = "GET", body;              // a GET may have a body too
    QList<QPair<QByteArray, QByteArray>> headers; // the same name twice: joined by ","
    double timeout = 60;                          // seconds without a sign of life; 0: the usual 60
    bool redirects = true;
    double longest = 300;  // seconds from the beginning to the end of an answer that is not heard in pieces
    qint64 mostBytes = 0;  // of the answer; 0: Net::mostInPieces, and 256 MB where its caller keeps all of it
    bool standing = false; // a stream without end: Clock::isBusy() only until its headers have come
};

struct Reply
{
    int status = 0; // 0: no whole answer, see error
    QList<QPair<QByteArray, QByteArray>> headers;
    QByteArray body;
    QString error;
    bool timedOut = false;
    bool isGood() const { return status >= 200 && status <= 299; }
    QByteArray header(const QByteArray &name) const; // in any letter case
};

// All requests run on one thread of their own. Cookies are kept while the program runs.
class Net
{
public:
    static constexpr qint64 mostInPieces = qint64(4) << 30; // bytes of a download: no archive may unpack to more

    // Whose cookies and logins count from now on, also for new web pages. No app has those of another.
    static void setApp(const QString &id);
    static QString app();
    // Requests and web pages that begin while this lives belong to that app, whichever is open; "" is the launcher.
    class AppScope
    {
    public:
        explicit AppScope(const QString &id) : m_strOpen(app()) { setApp(id); }
        ~AppScope() { setApp(m_strOpen); }
        Q_DISABLE_COPY_MOVE(AppScope)

    private:
        QString m_strOpen;
    };

    static Reply send(const Request &request);              // blocks; nothing of the app runs meanwhile
    static QList<QString> addressesOf(const QString &host); // IPv4 addresses, with dots; blocks too
    struct Hear
    {
        std::function<void(const Reply &, qint64 length)> begins; // status and headers are here; length -1: unknown
        std::function<void(const QByteArray &)> data;             // each piece; without it the body comes with `ends`
        std::function<void(const Reply &)> ends;
    };
    [[nodiscard]] static std::shared_ptr<void>
    start(const Request &request, const Hear &hear); // keep it: dropping it cancels, and no call comes after that
};

} // namespace plat
