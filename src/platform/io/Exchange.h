#pragma once

#include "platform/io/Net.h"

#include <QObject>
#include <QPointer>
#include <QTimer>

class QNetworkReply;

namespace plat {

// One request until its answer is complete, with all redirects on the way. It lives and calls on the network thread.
class Exchange : public QObject
{
public:
    // Dropping the answer, or the end of the application, ends the request.
    static std::shared_ptr<Exchange> start(const Request &request, const Net::Hear &hear);
    void heard(); // from any thread: the next piece may come
    ~Exchange() override;

private:
    Exchange(const Request &request, const Net::Hear &hear);
    void send();
    void timeOut();
    void takeHeaders();
    void takeData();
    void finish();
    void follow();
    void fail(const QString &error);
    void end();

    Request m_request;
    Net::Hear m_hear;
    QString m_strApp; // the app whose cookies go along
    bool m_bOffline;
    Reply m_answer;
    QUrl m_next; // where the present answer sends us; empty: it is the last one
    QPointer<QNetworkReply> m_pReply;
    QTimer m_silence, m_limit;
    int m_nRedirects = 0;
    bool m_bSent = false;    // the present request
    bool m_bUnheard = false; // a piece waits for its listener
    qint64 m_nBytes = 0;     // of the answer
};

} // namespace plat
