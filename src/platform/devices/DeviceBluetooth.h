/*
 * Declares the Bluetooth service that works with a real adapter, as the side that looks for
 * devices and as the side that offers one service. A peer has to be found by a scan, then linked,
 * then explored before its values can be used. Requests return at once, and results come later
 * through the handlers of the base class by way of m_calls.
 */
#pragma once

#include "platform/core/Calls.h"
#include "platform/services/Bluetooth.h"

#include <QBluetoothDeviceDiscoveryAgent>
#include <QBluetoothLocalDevice>
#include <QLowEnergyController>

#include <map>
#include <vector>

namespace plat {

// The Bluetooth adapter of this computer. Without one, or while it is off, scan() and advertise() are answered by "off".
class DeviceBluetooth : public Bluetooth
{
public:
    DeviceBluetooth();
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
    // Disconnecting comes first, so that an object that still waits for its deletion cannot report
    // on behalf of the one that has replaced it.
    struct Quiet // what it deletes may be telling something just now
    {
        void operator()(QObject *object) const
        {
            object->disconnect();
            object->deleteLater();
        }
    };
    // Made when a scan finds the device, and kept when the link ends. The services stand after the
    // controller that made them and are therefore destroyed before it.
    struct Peer
    {
        QBluetoothDeviceInfo info;
        std::unique_ptr<QLowEnergyController, Quiet> controller{};
        std::vector<std::unique_ptr<QLowEnergyService, Quiet>> services{};
        QStringList wantedServices{}, wantedValues{};
        bool isLinked = false;
    };
    // Found by placeOf(); the service is null if there is no such value.
    struct Place // of a value
    {
        QLowEnergyService *service = nullptr;
        QLowEnergyCharacteristic value;
    };
    template <class Handler, class... Values> void tellLater(const Handler &handler, Values... values);
    bool isOn() const;
    void hostChanged();
    void tellState();
    void found(const QBluetoothDeviceInfo &info);
    void linkChanged(const Id &peer, bool on);
    void exploreServices(const Id &peer);
    void tellContent(const Id &peer);
    Place placeOf(const Id &peer, const Id &value) const;
    void offer();

    QBluetoothLocalDevice m_adapter;
    QBluetoothDeviceDiscoveryAgent m_agent;
    QStringList m_wanted; // services
    std::map<Id, Peer> m_peers;

    bool m_bOffering = false;
    Id m_service;
    // The first one notifies, the others are written by peers.
    QStringList m_values;
    QString m_strName;
    std::unique_ptr<QLowEnergyController, Quiet> m_pOfferer;
    QLowEnergyService *m_pOffered = nullptr; // belongs to m_pOfferer
    Calls m_calls;
};

} // namespace plat
