#pragma once

#include <QByteArray>
#include <QList>
#include <QPair>
#include <QUrl>

#include <functional>
#include <memory>

namespace plat {

struct Request
{
    QUrl url;
    QByteArray method = "GET", body;              // a GET may have a body too
    QList<QPair<QByteArray, QByteArray>> headers; // the same name twice: joined by ","
    double timeout = 60;
    bool redirects = true;
};

struct Reply
{
    int status = 0; // 0: no answer, see error
    QList<QPair<QByteArray, QByteArray>> headers;
    QByteArray body;
    QString error;
    QByteArray header(const QByteArray &name) const; // in any letter case
};

class Net
{
public:
    static Reply send(const Request &request); // blocks; nothing of the app runs meanwhile
    struct Hear
    {
        std::function<void(const Reply &, qint64 length)> begins;
        std::function<void(const QByteArray &)> data;
        std::function<void(const Reply &)> ends;
    };
    [[nodiscard]] static std::shared_ptr<void>
    start(const Request &request, const Hear &hear); // keep it: dropping it cancels, and no call comes after that
};

} // namespace plat
