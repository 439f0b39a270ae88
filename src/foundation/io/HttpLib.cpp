/*
 * Sends HTTP requests, either blocking with the answer as the result or in the background with a
 * delegate that hears of it. Blocking requests and forms go through send(), which logs them and
 * reports a timeout; background ones go through start() and end in finish() or fail(). The helpers
 * at the top build the requests, decode replies by their charset and assemble multipart bodies.
 * The session id, the key and the return type are fields of the client, so a later request
 * overwrites those of an earlier one. The time of the last request that checked the session is
 * shared by all clients.
 */
#include "foundation/io/HttpLib.h"

#include "foundation/device/SystemLib.h"
#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/text/TextEncoding.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/Kiss.h"
#include "platform/core/AppEvents.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/io/Defaults.h"
#include "platform/screen/Alert.h"

#include <QRegularExpression>

namespace {

constexpr int kLongestIdle = 600; // seconds; then the server has forgotten the session
const char *const g_timeoutKey = "HTTPTimeoutInterval";
const char *const g_lastRequestKey = "HTTPLastRequestTime";
QDateTime g_lastRequest; // that has blocked

plat::Request prepared(const QByteArray &method, const QUrl &url, const HttpHeaders &headers, int timeoutInterval)
{
    plat::Request request{.url = url, .method = method};
    for (const auto &[name, value] : headers)
        request.headers.append({name.toUtf8(), value.toUtf8()});
    // The caller's limit counts when it is above 0; otherwise the stored setting does, and a
    // negative setting becomes 0.
    request.timeout = timeoutInterval > 0 ? timeoutInterval : qMax(0, HttpLib::getTimeoutInterval());
    return request;
}

// Replaces a header that the caller has given under that name: both values would else stand in one header.
void setHeader(plat::Request &request, const QByteArray &name, const QByteArray &value)
{
    request.headers.removeIf([&](const auto &header) { return header.first.compare(name, Qt::CaseInsensitive) == 0; });
    request.headers.append({name, value});
}

plat::Request withText(plat::Request request, const QString &text, const QString &contentType)
{
    // The body comes first because the length below counts its UTF-8 bytes, not its characters:
    // "é" counts as 2.
    request.body = text.toUtf8();
    // An empty type adds no header, so one among the caller's own headers stays as it is.
    if (!contentType.isEmpty())
        request.headers.append({"Content-Type", contentType.toUtf8()});
    setHeader(request, "Content-length", QByteArray::number(request.body.size()));
    setHeader(request, "mac", SystemLib::getUUIDSubString().toUtf8());
    return request;
}

QUrl escapedUrl(const QString &text)
{
    // Strict mode makes a malformed address invalid instead of letting QUrl mend it.
    return QUrl(URLEncoding::escapedAddress(StringLib::httpString(text)), QUrl::StrictMode);
}

// Escapes the address first, which the blocking sendRequest() does not do.
plat::Request inBackground(const QByteArray &method, const QString &url, const QString &text,
                           const HttpOptions &options)
{
    return withText(prepared(method, escapedUrl(url), options.headerItems, options.timeoutInterval), text,
                    options.contentType);
}

// Logs a request without a whole answer.
void logFailure(const plat::Reply &reply)
{
    VxLog::debug(QStringLiteral("HttpLib : didFailWithError(%1)").arg(HttpLib::loggedAddress(reply.error)));
}

bool isKorean(const QString &contentType)
{
    QString charset;
    // From text/html; charset="euc-kr" this takes euc-kr, without quotes and blanks. If several
    // pieces name a charset, the last one counts.
    for (const QString &piece : contentType.split(u';'))
        if (piece.contains(QLatin1String("charset"), Qt::CaseInsensitive))
            charset = piece.section(u'=', 1, 1).remove(u'"').trimmed();
    return charset.compare(QLatin1String("EUC-KR"), Qt::CaseInsensitive) == 0;
}

// Any charset but EUC-KR, or none, is read as UTF-8. Null means that the bytes don't fit the
// encoding, which callers must keep apart from an empty text.
QString decodedBody(const plat::Reply &reply)
{
    const bool korean = isKorean(QString::fromLatin1(reply.header("Content-Type")));
    QString text = TextEncoding::decode(reply.body, korean ? TextEncoding::Korean949 : TextEncoding::Utf8);
    if (text.isNull())
        VxLog::error(
            QStringLiteral("HttpLib : The reply's %1 bytes are no text in its encoding").arg(reply.body.size()));
    return text;
}

QString replyText(const plat::Reply &reply)
{
    QString text = decodedBody(reply);
    // An XML declaration must stand at the very start, so whatever comes before it is cut off. At
    // 0 there is nothing to cut, and -1 means there is no declaration.
    const qsizetype start = text.indexOf(QLatin1String("<?xml"));
    if (start > 0)
        text.remove(0, start);
    // Left over from the page on which servers are tried out.
    static const QRegularExpression s_document(R"(<!DOCTYPE\s+VorOdeReduzoRaze\s[^>\[]*>)");
    text.remove(s_document);
    text.remove(
        QLatin1String("</textarea>  <input type=button value=\"Send Request\" onclick=\"bb()\"></form></body>"));
    return text;
}

// The body of a form with files. Its parts stand between lines with the text of `boundary`.
class FormBody
{
public:
    // The header names the boundary as it stands here; in the body each use gets two more dashes
    // in front, and the last one two behind as well.
    static constexpr const char *boundary = "---------------------------14737809831466499882746641449";

    // A form for several files begins with a line break, and has one more behind each file, which servers take off.
    enum Kind { Plain, SeveralFiles };
    explicit FormBody(Kind kind = Plain) : m_kind(kind) {}

    void addText(const QString &disposition, const QString &text)
    {
        begin(disposition);
        // begin() has ended the header line, so this line break makes the empty line that
        // separates headers from content.
        m_bytes += "\r\n" + text.toUtf8();
    }
    void addFile(const QString &name, const QString &fileName, const char *type, const QByteArray &bytes)
    {
        begin(QStringLiteral("name=\"%1\"; filename=\"%2\"").arg(escaped(name), escaped(fileName)));
        m_bytes += QByteArray("Content-Type: ") + type + "\r\n\r\n" + bytes;
    }
    void addFiles(const QStringList &names, const QByteArrayList &files)
    {
        // The parts are named "0", "1" and so on by position. A file without an entry in names
        // gets an empty file name.
        for (qsizetype i = 0; i < files.size(); ++i)
            addFile(QString::number(i), names.value(i), "image/jpg", files[i] + "\r\n");
    }
    // Returns a copy with the closing boundary and leaves the form itself open.
    QByteArray closed() const { return m_bytes + "\r\n--" + boundary + "--\r\n"; }

    // Keeps a name from ending its own line or quotes.
    static QString escaped(QString name)
    {
        return name.replace(u'"', QLatin1String("%22"))
            .replace(u'\r', QLatin1String("%0D"))
            .replace(u'\n', QLatin1String("%0A"));
    }

private:
    void begin(const QString &disposition)
    {
        // The line break before a boundary belongs to the boundary, not to the content before it.
        // Only the first part of a plain form goes without.
        m_bytes += QByteArray(m_bytes.isEmpty() && m_kind == Plain ? "--" : "\r\n--") + boundary + "\r\n";
        m_bytes += "Content-Disposition: form-data; " + disposition.toUtf8() + "\r\n";
    }

    Kind m_kind;
    QByteArray m_bytes;
};

// The caller chooses the spelling of the length header; setHeader() removes any other spelling of
// it, so that the length is sent once.
plat::Request withForm(plat::Request request, const QByteArray &body, const QByteArray &lengthHeader)
{
    request.headers.append({"Content-Type", QByteArray("multipart/form-data; boundary=") + FormBody::boundary});
    setHeader(request, lengthHeader, QByteArray::number(body.size()));
    request.body = body;
    return request;
}

} // namespace

QVariant HttpLib::get(const QString &url, const QString &request, ReturnType returnType, const HttpOptions &options)
{
    return sendRequest(QStringLiteral("GET"), url, request, returnType, options);
}

QVariant HttpLib::post(const QString &url, const QString &request, ReturnType returnType, const HttpOptions &options)
{
    return sendRequest(QStringLiteral("POST"), url, request, returnType, options);
}

// Checks the session, sends the request and waits. An invalid QVariant stands for a failed
// request, a text that can't be decoded or a return type other than Text and Bytes.
QVariant HttpLib::sendRequest(const QString &method, const QString &url, const QString &request, ReturnType returnType,
                              const HttpOptions &options)
{
    checkSessionTimeOut();
    const QUrl address(StringLib::httpString(url), QUrl::StrictMode);
    VxLog::info("HttpLib : Request URL: " + loggedAddress(StringLib::httpString(url)));
    const plat::Request sent =
        withText(prepared(method.toLatin1(), address, options.headerItems, options.timeoutInterval), request,
                 options.contentType);
    const plat::Reply reply = send(sent);
    // Set before the status is judged, so an error page's headers stay available; without any
    // answer it is emptied.
    m_urlResponse = reply.status ? std::optional(reply) : std::nullopt;
    if (!reply.isGood())
        return {};
    // Replaced after each good reply, by a null text if the header is missing.
    m_strJsessionid = getResponseHeader(reply, QStringLiteral("Jsessionid"));
    // An empty body gives empty bytes that aren't null, since the request itself succeeded.
    if (returnType == Bytes)
        return reply.body.isNull() ? QByteArray("") : reply.body;
    if (returnType != Text)
        return {};
    const QString text = replyText(reply);
    return text.isNull() ? QVariant() : text;
}

QString HttpLib::sendRequestTransaction(const QString &url, const QString &request, const QString &name)
{
    FormBody body;
    // The name goes without quotes here, unlike in the file parts.
    body.addText("name=" + FormBody::escaped(name), request);
    return sendForm(url, body.closed(), {{"mac", SystemLib::getUUIDSubString()}});
}

QString HttpLib::upload(const QString &url, const QString &request, const QString &name, const QString &attachDataName,
                        const QByteArray &attachData)
{
    FormBody body;
    body.addText(QStringLiteral("name= \"__FILE_UPLOAD_INFO\""), request);
    body.addFile(name, attachDataName, "image/jpg", attachData);
    return sendForm(url, body.closed(), {});
}

QString HttpLib::upload(const QString &url, const QString &name, const QString &fileName, const QByteArray &attachData,
                        const HttpHeaders &headerItems)
{
    FormBody body;
    body.addFile(name, fileName, "image/jpeg", attachData);
    return sendForm(url, body.closed(), headerItems);
}

QString HttpLib::upload(const QString &url, const QStringList &attachFileNames, const QByteArrayList &attachDatas)
{
    // This kind must fit addFiles(), which puts the additional line break behind each file.
    FormBody body(FormBody::SeveralFiles);
    body.addFiles(attachFileNames, attachDatas);
    return sendForm(url, body.closed(), {{"mac", SystemLib::getUUIDSubString()}});
}

QString HttpLib::uploadTransaction(const QString &url, const QStringList &attachFileNames,
                                   const QByteArrayList &attachDatas, const QString &request, const QString &name)
{
    FormBody body(FormBody::SeveralFiles);
    // The text must be added before the files, as parts are sent in the order of these calls.
    body.addText("name=" + FormBody::escaped(name), request);
    body.addFiles(attachFileNames, attachDatas);
    return sendForm(url, body.closed(), {{"mac", SystemLib::getUUIDSubString()}});
}

// Calls the network directly instead of send(), so a timeout shows no message, and the fields for
// session and timeout keep their values. The caller gets the whole reply and must judge its
// status.
plat::Reply HttpLib::uploadDescribed(const QUrl &url, const QString &textName, const QString &text, const QString &name,
                                     const QString &fileName, const QByteArray &attachData)
{
    FormBody body;
    body.addText(QStringLiteral("name= \"%1\"").arg(FormBody::escaped(textName)), text);
    body.addFile(name, fileName, "image/jpeg", attachData);
    return plat::Net::send(withForm(prepared("POST", url, {}, 0), body.closed(), "Content-length"));
}

void HttpLib::getAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                              const HttpOptions &options)
{
    start(inBackground("GET", url, request, options), returnType, key);
}

void HttpLib::getAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                              const QString &stringKey)
{
    // Kept in the client because the reply comes later; finish() hands it to the delegate along
    // with bytes, not with text.
    m_stringKey = stringKey;
    getAsynchronous(url, request, returnType, key);
}

void HttpLib::postAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                               const HttpOptions &options)
{
    start(inBackground("POST", url, request, options), returnType, key);
}

void HttpLib::postAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                               const QString &stringKey)
{
    m_stringKey = stringKey;
    // Makes finish() pass a further true to the delegate, if the return type is Bytes. Like the
    // key, it must be set before the request starts.
    m_blobType = true;
    postAsynchronous(url, request, returnType, key);
}

void HttpLib::getNewServerAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key)
{
    // Built without withText(), so this code adds no "mac", length or content type, just the
    // cookie.
    plat::Request prepare = prepared("GET", escapedUrl(url), {{"Cookie", "platform=IOS"}}, 0);
    prepare.body = request.toUtf8();
    start(prepare, returnType, key);
}

// Gives "" without a response or a name, but null when the response lacks the header. A value that
// isn't UTF-8 is read as Latin-1, which has a character for every byte.
QString HttpLib::getResponseHeader(const std::optional<plat::Reply> &response, const QString &name)
{
    if (!response || name.isEmpty())
        return "";
    const QByteArray value = response->header(name.toUtf8());
    const QString text = TextEncoding::decode(value, TextEncoding::Utf8);
    return value.isNull() ? QString() : text.isNull() ? QString::fromLatin1(value) : text;
}

void HttpLib::setTimeoutInterval(const QVariant &seconds)
{
    plat::Defaults::set(g_timeoutKey, seconds);
}

int HttpLib::getTimeoutInterval()
{
    return Kiss::toInt32(plat::Defaults::value(g_timeoutKey));
}

// Stores a time in the settings. The session check doesn't read it: isSessionOver() goes by
// g_lastRequest, which lives in memory.
void HttpLib::setLastRequestTime(const QDateTime &time)
{
    plat::Defaults::set(g_lastRequestKey, time);
}

QDateTime HttpLib::getLastRequestTime()
{
    return plat::Defaults::value(g_lastRequestKey).toDateTime();
}

void HttpLib::showTimeoutMessage()
{
    VxAlertView::showSimpleAlertViewWithTitle(plat::Bundle::text("Notice"), plat::Bundle::text("HTTPTimeout"),
                                              plat::Bundle::text("OK"));
}

// The server ends a session that rests: whoever looks after the login hears of it before the next request.
void HttpLib::checkSessionTimeOut()
{
    const bool isOver = isSessionOver();
    g_lastRequest = plat::Device::now(); // first, since those who hear the call for a login send requests
    if (isOver)
        askForLogin();
}

bool HttpLib::isSessionOver()
{
    const QDateTime now = plat::Device::now(); // goes on while the computer sleeps
    // Without an earlier request there is no session to end. A rest of exactly 600 seconds is
    // still allowed; 601 are too many.
    return g_lastRequest.isValid() && g_lastRequest.secsTo(now) > kLongestIdle;
}

void HttpLib::askForLogin()
{
    plat::AppEvents::send(QStringLiteral("needUserLogin"));
}

// Keeps passwords and values out of the log: "//me:word@host/a?id=7" becomes "//host/a".
QString HttpLib::loggedAddress(const QString &url)
{
    static const QRegularExpression s_values("[?;#].*$", QRegularExpression::DotMatchesEverythingOption);
    static const QRegularExpression s_login("//[^/]*@");
    // The values go first, or an "@" in a query right behind the host would make the second
    // pattern remove the host too.
    return QString(url).remove(s_values).replace(s_login, "//");
}

// Blocks until the reply is there or the request has failed. A status of 0 means that no answer
// came, and only then is the error logged; a timeout is also shown to the user before the caller
// goes on.
plat::Reply HttpLib::send(const plat::Request &request)
{
    QElapsedTimer timer;
    timer.start();
    const plat::Reply reply = plat::Net::send(request);
    VxLog::debug(QStringLiteral("HttpLib : Response Code: %1").arg(reply.status));
    VxLog::debug(QStringLiteral("HttpLib : Response: %1 bytes, %2 ms").arg(reply.body.size()).arg(timer.elapsed()));
    m_bTimedOut = reply.timedOut;
    if (!reply.status)
        logFailure(reply);
    if (reply.timedOut)
        showTimeoutMessage();
    return reply;
}

// Posts a finished form. A failure gives "-1" and not null, as null can come from decodedBody()
// for a reply that can't be decoded. The session's age isn't checked here, and m_urlResponse keeps
// its value.
QString HttpLib::sendForm(const QString &url, const QByteArray &body, const HttpHeaders &headers)
{
    const QUrl address(StringLib::httpString(url), QUrl::StrictMode);
    const plat::Reply reply = send(withForm(prepared("POST", address, headers, 0), body, "Content-Length"));
    if (!reply.isGood())
        return QStringLiteral("-1");
    m_strJsessionid = getResponseHeader(reply, QStringLiteral("JSESSIONID"));
    return decodedBody(reply);
}

void HttpLib::start(const plat::Request &request, ReturnType returnType, int key)
{
    VxLog::info("HttpLib : Request URL: " + loggedAddress(request.url.toString()));
    // These fields are set before the request starts, because the callbacks read them.
    m_returnType = returnType;
    m_nKey = key;
    m_started.start();
    // A status outside 200 to 299 ends the request at once: its page isn't wanted.
    const auto begins = [this](const plat::Reply &reply, qint64) {
        VxLog::debug(QStringLiteral("HttpLib : Response Code: %1").arg(reply.status));
        // A bad status reaches the delegate with a null error text, whereas a request without an
        // answer passes on reply.error in finish().
        if (reply.isGood())
            m_strJsessionid = getResponseHeader(reply, QStringLiteral("Jsessionid"));
        else
            fail({});
    };
    // Both callbacks hold a bare pointer to this client, so it must outlive the connection or stop
    // it.
    m_connection =
        plat::Net::start(request, {.begins = begins, .ends = [this](const plat::Reply &reply) { finish(reply); }});
    if (m_pDelegate)
        m_pDelegate->sendDidStart();
}

// The delegate may delete the client: nothing of it is touched after its call.
void HttpLib::finish(const plat::Reply &reply)
{
    if (!reply.status) {
        // Noted before the delegate is called, so that an alert which it opens can be told from
        // one that was already there.
        const plat::Alert *before = plat::shownAlert();
        logFailure(reply);
        fail(reply.error);
        if (reply.timedOut && plat::shownAlert() == before) // a new alert means that the delegate has told the user
            showTimeoutMessage();
        return;
    }
    VxLog::debug(QStringLiteral("HttpLib : connectionDidFinishLoading: %1 ms").arg(m_started.elapsed()));
    // Done before the delegate's call, since the client may be gone after it.
    stopConnection();
    if (!m_pDelegate)
        return;
    const QByteArray bytes = reply.body.isNull() ? QByteArray("") : reply.body;
    const QString stringKey = m_stringKey; // the delegate may start a request with another key
    if (m_returnType == Text) {
        VxLog::debug(QStringLiteral("HttpLib : Response string: %1 bytes").arg(bytes.size()));
        const QString text = decodedBody(reply);
        // Text that can't be decoded arrives as an invalid QVariant, and an empty body as an empty
        // text. The clean-up of replyText() isn't applied to background replies.
        m_pDelegate->didReceiveResponse(text.isNull() ? QVariant() : text, m_nKey);
    } else if (m_returnType != Bytes) {
        // A return type other than Text and Bytes still reports the end of the request, without a
        // value.
        m_pDelegate->didReceiveResponse(QVariant(), m_nKey);
    } else if (m_blobType) {
        m_pDelegate->didReceiveResponse(bytes, m_nKey, stringKey, true);
    } else {
        m_pDelegate->didReceiveResponse(bytes, m_nKey, stringKey);
    }
}

// Ends the request for start() and finish() alike. The delegate is called last, as it may delete
// the client, so callers must not use any field afterwards.
void HttpLib::fail(const QString &error)
{
    stopConnection();
    if (m_pDelegate)
        m_pDelegate->didFailWithError(error, m_nKey);
}
