#pragma once

#include "platform/Service.h"

#include <QByteArray>
#include <QDateTime>
#include <QStringList>

#include <functional>

namespace plat {

struct Bluetooth : Service // Bluetooth LE, both roles
{
    using Id = QString; // upper-case UUID
    std::function<void(bool on)> onState;
    std::function<void(const Id &peer, const QString &name, int signal)> onFound;
    std::function<void(const Id &peer, bool connected)> onLink;
    std::function<void(const Id &peer, const QStringList &services, const QStringList &values)> onContent;
    std::function<void(const Id &peer, const Id &value, const QByteArray &bytes)>
        onValue;                   // read, notified or written by the peer
    std::function<void()> onReady; // after a refused send()
    virtual void scan(bool on, const QStringList &services = {}) = 0;
    virtual void link(const Id &peer, bool on) = 0;
    virtual void explore(const Id &peer, const QStringList &services, const QStringList &values) = 0;
    virtual void watch(const Id &peer, const Id &value, bool on) = 0;
    virtual void read(const Id &peer, const Id &value) = 0;
    virtual void write(const Id &peer, const Id &value, const QByteArray &bytes, bool confirmed) = 0;
    virtual void advertise(bool on, const Id &service = {}, const QStringList &values = {},
                           const QString &name = {}) = 0;
    virtual bool send(const Id &value, const QByteArray &bytes) = 0; // to those who watch; false: the queue is full
};

} // namespace plat
