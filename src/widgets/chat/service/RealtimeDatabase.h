#pragma once

#include "platform/core/Calls.h"
#include "widgets/chat/service/DatabaseStream.h"

#include <deque>
#include <memory>

namespace plat {
struct Reply;
}

// The client of the hosted database, a tree of JSON values. Reads and writes go out one after the other, and wait while
// the service cannot be reached. No call-back runs before the call that took it has returned.
class RealtimeDatabase
{
public:
    using Path = QStringList;
    using Owner = std::weak_ptr<void>; // a read is dropped when its owner is gone

    static RealtimeDatabase &instance();
    static bool isKey(const QString &text); // may be a part of a path

    void set(const Path &path, const QJsonValue &value);
    // `done` gets null when nothing is stored or the path is none, and is not called when the service refuses.
    void read(const Path &path, const Owner &owner, std::function<void(const QJsonValue &)> done);
    // Tells the stored children, also when there are none, and from then on the news. Ends when the answer is dropped.
    [[nodiscard]] std::shared_ptr<void> observe(const Path &path, DatabaseStream::Wanted wanted,
                                                std::function<void(const QJsonObject &children)> tell);
    QString newKey(); // sorts behind the keys made before

private:
    class Observer;
    struct Job
    {
        Path path;
        QByteArray body; // empty: a read
        Owner owner;
        std::function<void(const QJsonValue &)> done;
        bool hasNewToken = false;
    };

    void next();
    void send(const QString &token);
    void finish(const plat::Reply &reply);
    void logUnreachable();

    std::deque<Job> m_jobs; // the first one is under way
    bool m_bBusy = false;
    bool m_bUnreachable = false; // as the last answer has shown
    QList<std::weak_ptr<Observer>> m_observers;
    qint64 m_nKeyTime = 0;
    plat::Calls m_calls;
};
