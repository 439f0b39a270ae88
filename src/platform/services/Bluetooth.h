#pragma once

#include "platform/core/Service.h"

#include <QByteArray>
#include <QStringList>

#include <functional>

namespace plat {

// Bluetooth LE in both roles: it finds peers and reads, writes and watches their values; it also offers values itself.
struct Bluetooth : Service
{
    using Id = QString; // of services and values an upper-case UUID; of peers what onFound tells
    enum Use { Reads = 2, WritesQuietly = 4, Writes = 8, Notifies = 16 };

    std::function<void(bool on)> onState; // the answer to scan(true) and advertise(true), and each change

    // Peers. Nothing is answered inside a call.
    std::function<void(const Id &peer, const QString &name, int signal)> onFound; // may come again
    std::function<void(const Id &peer, bool connected)> onLink; // false: it failed, or the connection ended
    std::function<void(const Id &peer, const QStringList &services, const QStringList &values)> onContent;
    std::function<void(const Id &peer, const Id &value, bool on)> onWatch;                 // the answer to watch()
    std::function<void(const Id &peer, const Id &value, const QByteArray &bytes)> onValue; // read or notified
    virtual void scan(bool on, const QStringList &services = {}) = 0;
    virtual void link(const Id &peer, bool on) = 0;
    virtual void explore(const Id &peer, const QStringList &services, const QStringList &values) = 0; // empty: all
    virtual int uses(const Id &peer, const Id &value) = 0; // of an explored value, as in `Use`
    virtual void watch(const Id &peer, const Id &value, bool on) = 0;
    virtual void read(const Id &peer, const Id &value) = 0;
    virtual void write(const Id &peer, const Id &value, const QByteArray &bytes, bool confirmed) = 0;

    // What this device offers.
    std::function<void(const Id &value)> onWatched; // a peer began to watch the value
    std::function<void(const Id &value, const QByteArray &bytes)> onWritten;
    std::function<void()> onReady; // after a refused send()
    // Of the values the first notifies, the others can be written.
    virtual void advertise(bool on, const Id &service = {}, const QStringList &values = {},
                           const QString &name = {}) = 0;
    virtual bool send(const Id &value, const QByteArray &bytes) = 0; // to those who watch; false: the queue is full

    static std::unique_ptr<Bluetooth> make();
};

} // namespace plat
