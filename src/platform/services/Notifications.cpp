#include "platform/services/Notifications.h"

#include "platform/core/CallLog.h"
#include "platform/core/Calls.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/io/MapFile.h"
#include "platform/io/Net.h"
#include "platform/screen/Banner.h"
#include "platform/services/Sounds.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUuid>

namespace plat {

namespace {

using Alarm = Notifications::Alarm;

constexpr int kSound = 1007;         // the usual one of a message
constexpr double kLookForPush = 0.5; // seconds between two looks at the file
constexpr double kLongestWait = 60;  // seconds; while the computer sleeps the date goes on, but no wait does

QVariantMap packed(const Alarm &alarm)
{
    return {{"title", alarm.title}, {"text", alarm.text},   {"at", alarm.at.toMSecsSinceEpoch()},
            {"data", alarm.data},   {"sound", alarm.sound}, {"app", Net::app()}};
}

Alarm unpacked(const QString &id, const QVariantMap &map)
{
    return {id,
            map["title"].toString(),
            map["text"].toString(),
            QDateTime::fromMSecsSinceEpoch(map["at"].toLongLong()),
            map["data"].toMap(),
            map.value("sound", true).toBool()};
}

// Shows what is due as banners. Push messages come from push.json in the device folder:
// {"token": "…", "messages": [{"title": "…", "text": "…", "data": {…}, "tapped": true}]}. The file is read
// again when it changes, and messages that were added to its end arrive.
class BannerNotifications : public Notifications
{
public:
    BannerNotifications();
    void ask() override;
    void set(const Alarm &alarm) override;
    void cancel(const QString &id) override;
    void forget(const QString &app) override;
    void setBadge(int number) override { CallLog::add("badge", QString::number(number)); }

private:
    void wait(const Alarm &alarm);
    void arrive(const Alarm &alarm, bool tapped = false);
    void readPush();

    MapFile m_file{Device::library() + "/notifications"};
    QVariantMap m_waiting; // by id, as in the file
    QByteArray m_baPush;   // push.json as it was read last
    QByteArray m_baToken;
    qsizetype m_nArrived = 0; // messages of push.json
    Calls m_calls;            // calls of an alarm have its id as name
    Calls m_pushCalls;
};

BannerNotifications::BannerNotifications() : m_waiting(m_file.read())
{
    for (auto it = m_waiting.cbegin(); it != m_waiting.cend(); ++it)
        wait(unpacked(it.key(), it.value().toMap()));
}

void BannerNotifications::ask()
{
    m_pushCalls.cancelAll();
    if (Device::folder().isEmpty())
        return;
    m_pushCalls.after(0, [this] { readPush(); });
    m_pushCalls.every(kLookForPush, [this] { readPush(); });
}

void BannerNotifications::set(const Alarm &wanted)
{
    Alarm alarm = wanted;
    if (alarm.id.isEmpty())
        alarm.id = QUuid::createUuid().toString();
    cancel(alarm.id);
    if (alarm.at.isValid()) {
        m_waiting.insert(alarm.id, packed(alarm));
        if (!m_file.write(m_waiting))
            qWarning("The notification %s won't outlast the app: %s cannot be written", qPrintable(alarm.id),
                     qPrintable(m_file.path()));
    }
    wait(alarm);
}

void BannerNotifications::cancel(const QString &id)
{
    m_calls.cancel(id);
    if (m_waiting.remove(id) && !m_file.write(m_waiting))
        qWarning("The notification %s may come back: %s cannot be written", qPrintable(id), qPrintable(m_file.path()));
}

void BannerNotifications::forget(const QString &app)
{
    const QVariantMap waiting = m_waiting;
    for (auto it = waiting.cbegin(); it != waiting.cend(); ++it) {
        if (it.value().toMap()["app"] == app)
            cancel(it.key());
    }
}

void BannerNotifications::wait(const Alarm &alarm)
{
    const double seconds = alarm.at.isValid() ? Device::now().msecsTo(alarm.at) / 1000. : 0;
    if (seconds > kLongestWait) {
        m_calls.after(
            kLongestWait, [this, alarm] { wait(alarm); }, alarm.id);
        return;
    }
    const auto due = [this, alarm] {
        cancel(alarm.id);
        arrive(alarm);
    };
    m_calls.after(seconds, due, alarm.id);
}

void BannerNotifications::arrive(const Alarm &alarm, bool tapped)
{
    if (!tapped) {
        Banner::show(alarm.title, alarm.text, [this, alarm] { arrive(alarm, true); });
        if (alarm.sound)
            service<Sounds>().signal(kSound);
    }
    notify(onArrival, alarm, tapped);
}

void BannerNotifications::readPush()
{
    QFile file(Device::folder() + "/push.json");
    const QByteArray bytes = file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    if (bytes == m_baPush)
        return;
    m_baPush = bytes;
    const QJsonDocument push = QJsonDocument::fromJson(bytes);
    if (!push.isObject())
        return; // half written: it will change again
    const QByteArray token = push["token"].toString().toUtf8();
    if (token != m_baToken && !token.isEmpty())
        notify(onToken, token);
    m_baToken = token;
    const QJsonArray messages = push["messages"].toArray();
    if (messages.size() < m_nArrived)
        m_nArrived = 0; // a new list
    while (m_nArrived < messages.size()) {
        const QVariantMap message = messages[m_nArrived++].toObject().toVariantMap();
        arrive(unpacked(message["id"].toString(), message), message["tapped"].toBool());
    }
}

} // namespace

std::unique_ptr<Notifications> Notifications::make()
{
    return std::make_unique<BannerNotifications>();
}

} // namespace plat
