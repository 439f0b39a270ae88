#include "widgets/chat/service/RealtimeDatabase.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/core/Device.h"
#include "platform/io/Net.h"
#include "widgets/chat/service/ChatAccount.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QRandomGenerator>

namespace {

constexpr double Pause = 3;          // seconds before the next try
constexpr double StreamSilence = 90; // the service sends a sign of life every 30 seconds
constexpr int Unauthorized = 401;
constexpr int TooManyRequests = 429;

bool isPath(const RealtimeDatabase::Path &path)
{
    return std::all_of(path.begin(), path.end(), RealtimeDatabase::isKey);
}

// True: the same request may succeed later.
bool isAway(int status)
{
    return status == 0 || status == TooManyRequests || status >= 500;
}

QUrl addressOf(const RealtimeDatabase::Path &path, const QString &token)
{
    QString address = ChatAccount::setting("database");
    for (const QString &key : path)
        address += '/' + URLEncoding::escaped(key, "-_");
    address += ".json";
    return QUrl(token.isEmpty() ? address : address + "?auth=" + URLEncoding::queryValue(token));
}

// Uses a repeating call, so that a service that stays away does not count as work under way.
void afterPause(plat::Calls &calls, const std::function<void()> &call)
{
    const auto once = [&calls, call] {
        const auto kept = call;
        calls.cancel("pause");
        kept();
    };
    calls.every(Pause, once, "pause");
}

} // namespace

// Follows one node through a stream, which it opens again when it breaks.
class RealtimeDatabase::Observer : public std::enable_shared_from_this<Observer>
{
public:
    Observer(const Path &path, DatabaseStream::Wanted wanted, std::function<void(const QJsonObject &)> tell)
        : m_path(path), m_stream(wanted), m_tell(std::move(tell))
    {}

    void begin(const QJsonValue &stored)
    {
        const auto stay = shared_from_this();
        m_bHasBegun = true;
        m_stream.put({}, stored);
        m_tell(m_stream.takeNews());
        open();
    }

    // What this device writes shows without the way through the service, but never ahead of what is stored.
    void written(const Path &path, const QJsonValue &value)
    {
        if (!m_bHasBegun || path.mid(0, m_path.size()) != m_path)
            return;
        m_stream.put(path.mid(m_path.size()), value);
        m_calls.after(0, [this] { tellNews(); });
    }

private:
    void open()
    {
        ChatAccount::instance().withToken([weak = weak_from_this()](const QString &token) {
            if (const auto observer = weak.lock())
                observer->connect(token);
        });
    }

    void connect(const QString &token)
    {
        m_stream.restart();
        m_request =
            plat::Net::start({.url = addressOf(m_path, token),
                              .headers = {{"Accept", "text/event-stream"}},
                              .timeout = StreamSilence,
                              .standing = true},
                             {.data = [this](const QByteArray &piece) { take(piece); },
                              .ends = [this](const plat::Reply &reply) { reopen(reply.status == Unauthorized); }});
    }

    void take(const QByteArray &piece)
    {
        const DatabaseStream::State state = m_stream.feed(piece);
        if (state == DatabaseStream::TokenRevoked) {
            reopen(true);
        } else if (state == DatabaseStream::Cancelled) {
            VxLog::error("Chat: the database no longer lets the device read " + m_path.first());
            m_request.reset();
        }
        tellNews();
    }

    void reopen(bool needsToken)
    {
        m_request.reset();
        if (needsToken)
            ChatAccount::instance().expire();
        afterPause(m_calls, [this] { open(); });
    }

    void tellNews()
    {
        const auto stay = shared_from_this();
        if (const QJsonObject news = m_stream.takeNews(); !news.isEmpty())
            m_tell(news);
    }

    Path m_path;
    DatabaseStream m_stream;
    std::function<void(const QJsonObject &)> m_tell;
    bool m_bHasBegun = false;
    std::shared_ptr<void> m_request;
    plat::Calls m_calls;
};

RealtimeDatabase &RealtimeDatabase::instance()
{
    static RealtimeDatabase database;
    return database;
}

bool RealtimeDatabase::isKey(const QString &text)
{
    const auto isForbidden = [](QChar letter) {
        return letter.unicode() < 32 || letter.unicode() == 127 || QStringView(u"/.#$[]").contains(letter);
    };
    return !text.isEmpty() && std::none_of(text.begin(), text.end(), isForbidden);
}

void RealtimeDatabase::set(const Path &path, const QJsonValue &value)
{
    if (!isPath(path)) {
        VxLog::error("Chat: an id or name is empty or holds one of / . # $ [ ], not written to " + path.first());
        return;
    }
    m_observers.removeIf([](const auto &observer) { return observer.expired(); });
    for (const auto &observer : std::as_const(m_observers))
        observer.lock()->written(path, value);
    const QByteArray inList = QJsonDocument(QJsonArray{value}).toJson(QJsonDocument::Compact);
    m_jobs.push_back({path, inList.mid(1).chopped(1), {}, {}});
    next();
}

void RealtimeDatabase::read(const Path &path, const Owner &owner, std::function<void(const QJsonValue &)> done)
{
    if (isPath(path)) {
        m_jobs.push_back({path, {}, owner, std::move(done)});
        next();
        return;
    }
    m_calls.after(0, [owner, done] {
        if (!owner.expired())
            done(QJsonValue::Null);
    });
}

std::shared_ptr<void> RealtimeDatabase::observe(const Path &path, DatabaseStream::Wanted wanted,
                                                std::function<void(const QJsonObject &)> tell)
{
    if (!isPath(path))
        return nullptr;
    const auto observer = std::make_shared<Observer>(path, wanted, std::move(tell));
    m_observers.append(observer);
    read(path, observer, [plain = observer.get()](const QJsonValue &stored) { plain->begin(stored); });
    return observer;
}

// Eight letters of time and twelve of chance, as the service's other clients make them.
QString RealtimeDatabase::newKey()
{
    static constexpr char letters[] = "-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz";
    m_nKeyTime = qMax(m_nKeyTime + 1, plat::Device::now().toMSecsSinceEpoch());
    QString key;
    for (int shift = 42; shift >= 0; shift -= 6)
        key += QLatin1Char(letters[(m_nKeyTime >> shift) & 63]);
    while (key.size() < 20)
        key += QLatin1Char(letters[QRandomGenerator::global()->bounded(64)]);
    return key;
}

void RealtimeDatabase::next()
{
    if (m_bBusy)
        return;
    while (!m_jobs.empty() && m_jobs.front().body.isEmpty() && m_jobs.front().owner.expired())
        m_jobs.pop_front();
    if (m_jobs.empty())
        return;
    if (ChatAccount::setting("database").isEmpty()) {
        m_jobs.clear();
        logUnreachable();
        return;
    }
    m_bBusy = true;
    ChatAccount::instance().withToken([this](const QString &token) { send(token); });
}

void RealtimeDatabase::send(const QString &token)
{
    const Job &job = m_jobs.front();
    plat::Request request{.url = addressOf(job.path, token)};
    if (!job.body.isEmpty()) {
        request.method = "PUT";
        request.body = job.body;
        request.headers = {{"Content-Type", "application/json"}};
    }
    ChatAccount::send(request, [this](const plat::Reply &reply) { finish(reply); });
}

void RealtimeDatabase::finish(const plat::Reply &reply)
{
    ChatAccount &account = ChatAccount::instance();
    const bool isRefused = reply.status == Unauthorized;
    if (isRefused && !std::exchange(m_jobs.front().hasNewToken, true)) {
        account.expire();
        if (m_bUnreachable && !account.isSignedIn()) // the service was out of reach for the sign-in, too
            plat::Calls::tell(ChatAccount::SignedOut, {});
        m_bBusy = false;
        next();
        return;
    }
    if (isAway(reply.status) || (isRefused && !account.hasValidToken())) {
        logUnreachable();
        afterPause(m_calls, [this] {
            m_bBusy = false;
            next();
        });
        return;
    }
    m_bUnreachable = false;
    const Job job = std::move(m_jobs.front());
    m_jobs.pop_front();
    m_bBusy = false;
    next();
    const QJsonValue value = DatabaseStream::parse(reply.body);
    if (reply.status != 200 || value.isUndefined())
        VxLog::error(QString("Chat: a request for %1 failed, status %2").arg(job.path.first()).arg(reply.status));
    else if (!job.owner.expired())
        job.done(value);
}

void RealtimeDatabase::logUnreachable()
{
    if (!std::exchange(m_bUnreachable, true))
        VxLog::error("Chat: the database of the setting chat.database cannot be reached");
}
