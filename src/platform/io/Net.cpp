#include "platform/io/Net.h"

#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "platform/io/Exchange.h"

#include <QHostInfo>

#include <future>
#include <optional>

namespace plat {

namespace {

QString g_app;

// What the caller of start() keeps: as long as it lives, the calls go to `hear`.
struct Running
{
    Net::Hear hear;
    std::shared_ptr<Exchange> exchange;
};

// Hands a call from the network thread to the main one, unless the request was dropped meanwhile.
template <class Call> void tell(const std::weak_ptr<Running> &wanted, Call call)
{
    Clock::post([wanted, call] {
        if (const auto running = wanted.lock())
            call(running->hear);
    });
}

} // namespace

QByteArray Reply::header(const QByteArray &name) const
{
    for (const auto &[key, value] : headers)
        if (key.compare(name, Qt::CaseInsensitive) == 0)
            return value;
    return {};
}

void Net::setApp(const QString &id)
{
    g_app = id;
}

QString Net::app()
{
    return g_app;
}

Reply Net::send(const Request &request)
{
    const auto answer = std::make_shared<std::promise<Reply>>();
    const auto exchange =
        Exchange::start(request, {.ends = [answer](const Reply &reply) { answer->set_value(reply); }});
    return answer->get_future().get();
}

std::shared_ptr<void> Net::start(const Request &request, const Hear &hear)
{
    const auto running = std::make_shared<Running>(Running{hear, nullptr});
    const std::weak_ptr<Running> wanted = running;
    const auto work = std::make_shared<std::optional<Clock::Work>>(std::in_place);
    Hear inside;
    inside.begins = [wanted, work, standing = request.standing](const Reply &reply, qint64 length) {
        tell(wanted, [=](const Hear &hear) {
            if (hear.begins)
                hear.begins(reply, length);
        });
        if (standing)
            work->reset();
    };
    if (hear.data)
        inside.data = [wanted](const QByteArray &piece) {
            Clock::post([=] {
                if (const auto running = wanted.lock()) {
                    running->hear.data(piece);
                    running->exchange->heard();
                }
            });
        };
    inside.ends = [wanted, work](const Reply &reply) {
        tell(wanted, [=](const Hear &hear) {
            if (hear.ends)
                hear.ends(reply);
        });
    };
    running->exchange = Exchange::start(request, inside);
    return running;
}

QList<QString> Net::addressesOf(const QString &host)
{
    QList<QString> found;
    if (Device::current().network == 0)
        return found;
    if (host == "localhost")
        return {"127.0.0.1"}; // also where the system has no list of hosts
    for (const QHostAddress &address : QHostInfo::fromName(host).addresses()) {
        if (address.protocol() == QAbstractSocket::IPv4Protocol)
            found << address.toString();
    }
    return found;
}

} // namespace plat
