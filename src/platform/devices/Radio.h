#pragma once

#include "platform/core/Calls.h"
#include "platform/services/Bluetooth.h"

#include <deque>
#include <vector>

namespace plat {

// Bluetooth without an adapter: all radios of the process hear each other and themselves.
// A file can add peers: a list of {"name", "signal", "service": UUID, "values": [{"id": UUID, "uses": ["read", "write",
// "writeQuietly", "notify"], "says": ["text", …]}]}. A value says its texts, one a second, to whoever watches it, and its
// first one to whoever reads it.
class Radio : public Bluetooth
{
public:
    explicit Radio(const QString &peers = {});
    ~Radio() override;
    void scan(bool on, const QStringList &services) override;
    void link(const Id &peer, bool on) override;
    void explore(const Id &peer, const QStringList &services, const QStringList &values) override;
    int uses(const Id &peer, const Id &value) override;
    void watch(const Id &peer, const Id &value, bool on) override;
    void read(const Id &peer, const Id &value) override;
    void write(const Id &peer, const Id &value, const QByteArray &bytes, bool confirmed) override;
    void advertise(bool on, const Id &service, const QStringList &values, const QString &name) override;
    bool send(const Id &value, const QByteArray &bytes) override;

private:
    struct Value
    {
        Id id;
        int uses = 0;
        QByteArray bytes; // as they were sent or written last
        QList<Id> watchers;
    };
    struct Parcel
    {
        Id value;
        QByteArray bytes;
    };
    static std::vector<Radio *> &all();
    static Radio *at(const Id &id); // nullptr: gone
    Radio *linked(const Id &peer) const;
    Value *offered(const Id &value);
    void offer(const QString &name, const Id &service, const QList<Value> &values);
    void find();
    void deliver();
    void addPeers(const QString &file);

    Id m_id;
    std::vector<std::unique_ptr<Radio>> m_peers; // of the file
    bool m_bScanning = false;
    QStringList m_wanted, m_links;
    bool m_bOffering = false, m_bRefused = false;
    QString m_strName;
    int m_nSignal = -50;
    Id m_service;
    QList<Value> m_values;
    std::deque<Parcel> m_queue;
    Calls m_calls;
};

} // namespace plat
