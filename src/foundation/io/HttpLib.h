#pragma once

#include "platform/io/Net.h"

#include <QDateTime>
#include <QElapsedTimer>
#include <QVariant>

#include <optional>

// Hears how a background request ended. A class overrides the calls that it needs.
class VxHttpRequestDelegate
{
public:
    virtual ~VxHttpRequestDelegate() = default;

    virtual void sendDidStart() {}
    virtual void didReceiveResponse(const QVariant & /*result*/, int /*key*/) {} // text, bytes or nothing
    // Bytes, for those who tell requests apart by their text key.
    virtual void didReceiveResponse(const QByteArray &bytes, int key, const QString & /*stringKey*/)
    {
        didReceiveResponse(QVariant(bytes), key);
    }
    virtual void didReceiveResponse(const QByteArray &bytes, int key, const QString &stringKey, bool /*blobType*/)
    {
        didReceiveResponse(bytes, key, stringKey);
    }
    virtual void didFailWithError(const QString & /*error*/, int /*key*/) {} // null: the server answered with an error
};

using HttpHeaders = QList<QPair<QString, QString>>;

// What a request says beside its address and text: `http.get(url, "", HttpLib::Text, {.timeoutInterval = 3})`
struct HttpOptions
{
    QString contentType = QStringLiteral("text/xml; charset=UTF-8"); // "": none
    HttpHeaders headerItems = {};
    int timeoutInterval = 0; // seconds; 0 or less: as the app is set
};

// Every request to an app server, the market or another web service. An address without scheme means "http://".
// One client serves one caller on the main thread; a background request ends with its client.
class HttpLib
{
public:
    enum ReturnType { Text = 0, Bytes = 1, Nothing = 2 };

    HttpLib() = default;
    Q_DISABLE_COPY(HttpLib)

    // Blocking calls. They answer a QString or a QByteArray, and an invalid value unless the status is 200 to 299.
    QVariant get(const QString &url, const QString &request, ReturnType returnType, const HttpOptions &options = {});
    QVariant post(const QString &url, const QString &request, ReturnType returnType, const HttpOptions &options = {});
    QVariant sendRequest(const QString &method, const QString &url, const QString &request, ReturnType returnType,
                         const HttpOptions &options = {});

    // Blocking calls that send forms with a text, with files or with both, and answer the reply's text, or "-1".
    QString sendRequestTransaction(const QString &url, const QString &request, const QString &name);
    QString upload(const QString &url, const QString &request, const QString &name, const QString &attachDataName,
                   const QByteArray &attachData);
    QString upload(const QString &url, const QString &name, const QString &fileName, const QByteArray &attachData,
                   const HttpHeaders &headerItems = {});
    QString upload(const QString &url, const QStringList &attachFileNames, const QByteArrayList &attachDatas);
    QString uploadTransaction(const QString &url, const QStringList &attachFileNames, const QByteArrayList &attachDatas,
                              const QString &request, const QString &name);
    // Blocks, and sends a text that describes a file before the file. The caller judges the reply; the user is told
    // nothing.
    static plat::Reply uploadDescribed(const QUrl &url, const QString &textName, const QString &text,
                                       const QString &name, const QString &fileName, const QByteArray &attachData);

    // Background calls: the delegate gets the answer. A client runs one at a time, and a new one ends the one before.
    void setDelegate(VxHttpRequestDelegate *delegate) { m_pDelegate = delegate; } // must live as long as the client
    void getAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                         const HttpOptions &options = {});
    void getAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                         const QString &stringKey);
    void postAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                          const HttpOptions &options = {});
    void postAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key,
                          const QString &stringKey);
    void getNewServerAsynchronous(const QString &url, const QString &request, ReturnType returnType, int key);
    void stopConnection() { m_connection.reset(); } // the delegate hears nothing more
    bool isRunning() const { return m_connection != nullptr; }

    QString jsessionid() const { return m_strJsessionid; } // of the last good reply; null when it had none
    // The last answer to get() and post(), good or not; nothing when there was none.
    const std::optional<plat::Reply> &urlResponse() const { return m_urlResponse; }
    // "" without a response or a name, null without that header.
    static QString getResponseHeader(const std::optional<plat::Reply> &response, const QString &name);
    bool isTimedOut() const { return m_bTimedOut; } // the last request that blocked; the user has been told

    static void setTimeoutInterval(const QVariant &seconds); // for requests without one of their own; stored
    static int getTimeoutInterval();
    static void setLastRequestTime(const QDateTime &time);
    static QDateTime getLastRequestTime();
    static void showTimeoutMessage();
    // Has the user logged in again after a long rest. Each blocking request calls this; who puts the session into the
    // address calls this before.
    static void checkSessionTimeOut();
    static bool isSessionOver();                      // after that rest
    static void askForLogin();                        // the server has ended the session
    static QString loggedAddress(const QString &url); // without what may be secret

private:
    plat::Reply send(const plat::Request &request);
    QString sendForm(const QString &url, const QByteArray &body, const HttpHeaders &headers);
    void start(const plat::Request &request, ReturnType returnType, int key);
    void finish(const plat::Reply &reply);
    void fail(const QString &error);

    VxHttpRequestDelegate *m_pDelegate = nullptr;
    QString m_strJsessionid = QStringLiteral("");
    std::optional<plat::Reply> m_urlResponse;
    bool m_bTimedOut = false;

    std::shared_ptr<void> m_connection; // of the background request
    ReturnType m_returnType = Text;
    int m_nKey = 0;
    QString m_stringKey;     // like m_blobType, stays for the requests that follow
    bool m_blobType = false; // a POST with a text key was sent
    QElapsedTimer m_started;
};
