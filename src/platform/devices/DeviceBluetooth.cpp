/*
 * Drives the Bluetooth Low Energy classes of Qt in both roles. As the central side it goes from
 * scan() through found() to link(), explore() and then the values, with all that is known of a
 * device kept in m_peers under its id. As the offering side it remembers what advertise() asked
 * for and lets offer() build it anew whenever the adapter or a leaving peer has ended it. Signals
 * of Qt are turned into ids and bytes and passed on through tellLater(), so no handler runs inside
 * a signal.
 */
#include "platform/devices/DeviceBluetooth.h"

#include "platform/core/Device.h"
#include "platform/core/DeviceFolder.h"
#include "platform/core/Handler.h"
#include "platform/devices/Radio.h"

#include <QLowEnergyAdvertisingData>
#include <QLowEnergyAdvertisingParameters>
#include <QLowEnergyCharacteristicData>
#include <QLowEnergyDescriptorData>
#include <QLowEnergyServiceData>

namespace plat {

namespace {

const QByteArray kWatched("\x01\x00", 2), kNotWatched("\x00\x00", 2); // as the standard writes it

// Ids are compared as plain strings, so lists from callers must have this very form: upper case,
// no braces, all 128 bits. The short id 0x180D, for one, becomes
// 0000180D-0000-1000-8000-00805F9B34FB.
Bluetooth::Id idOf(const QBluetoothUuid &uuid)
{
    return uuid.toString(QUuid::WithoutBraces).toUpper();
}

// Where the system hides addresses, as macOS does, the device's UUID takes their place. The result
// is the key of m_peers, which callers hand back to link() and the rest.
Bluetooth::Id idOf(const QBluetoothDeviceInfo &info)
{
    return info.address().isNull() ? idOf(QBluetoothUuid(info.deviceUuid())) : info.address().toString();
}

} // namespace

// Signals of the adapter may come at any time; the handler that is set in the next pass hears of them.
template <class Handler, class... Values> void DeviceBluetooth::tellLater(const Handler &handler, Values... values)
{
    // The handler is held by reference until the call runs, so only a member of this object may be
    // passed; the values are copied.
    m_calls.after(0, [&handler, values...] { notify(handler, values...); });
}

DeviceBluetooth::DeviceBluetooth()
{
    QObject::connect(&m_adapter, &QBluetoothLocalDevice::hostModeStateChanged, &m_adapter, [this] { hostChanged(); });
    m_agent.setLowEnergyDiscoveryTimeout(0); // until it is stopped
    const auto find = [this](const QBluetoothDeviceInfo &info) { found(info); };
    QObject::connect(&m_agent, &QBluetoothDeviceDiscoveryAgent::deviceDiscovered, &m_agent, find);
    // An update goes the same way as a first find, so onFound comes again for a known device, with
    // its present name and signal strength.
    QObject::connect(&m_agent, &QBluetoothDeviceDiscoveryAgent::deviceUpdated, &m_agent, find);
}

bool DeviceBluetooth::isOn() const
{
    return m_adapter.isValid() && m_adapter.hostMode() != QBluetoothLocalDevice::HostPoweredOff;
}

// What was offered goes with the adapter's power, and comes back with it.
void DeviceBluetooth::hostChanged()
{
    // A change between two modes that are both on, such as connectable and discoverable, leaves a
    // running offer alone. Power off gets into offer() to clear it, and power on to build it.
    if (!isOn() || !m_pOfferer)
        offer();
    tellState();
}

void DeviceBluetooth::tellState()
{
    tellLater(onState, isOn());
}

void DeviceBluetooth::scan(bool on, const QStringList &services)
{
    // Set before the agent starts, because found() filters by it. Peers of earlier scans stay in
    // m_peers and can still be linked.
    m_wanted = services;
    if (!on)
        return m_agent.stop();
    if (isOn())
        m_agent.start(QBluetoothDeviceDiscoveryAgent::LowEnergyMethod);
    // Told even if the adapter is off and nothing was started: this is the caller's answer then.
    tellState();
}

void DeviceBluetooth::found(const QBluetoothDeviceInfo &info)
{
    const QList<QBluetoothUuid> services = info.serviceUuids();
    const auto isWanted = [this](const QBluetoothUuid &service) { return m_wanted.contains(idOf(service)); };
    // One match among the advertised services is enough. With a filter set, a device that
    // advertises no services is passed over.
    if (!m_wanted.isEmpty() && std::none_of(services.begin(), services.end(), isWanted))
        return;
    // Only the info is replaced, so a peer that is found again while linked keeps its controller
    // and services.
    m_peers[idOf(info)].info = info;
    tellLater(onFound, idOf(info), info.name(), info.rssi());
}

void DeviceBluetooth::link(const Id &id, bool on)
{
    const auto found = m_peers.find(id);
    // Without a device info from a scan there is nothing to connect to, so the caller hears "not
    // linked" at once. linkChanged() makes no entry for an unknown id.
    if (found == m_peers.end()) {
        linkChanged(id, false);
        return;
    }
    Peer &peer = found->second;
    if (!on) {
        if (peer.controller)
            peer.controller->disconnectFromDevice();
        return;
    }
    // The services were made by the old controller, so they go before it is replaced.
    peer.services.clear();
    peer.controller.reset(QLowEnergyController::createCentral(peer.info));
    QLowEnergyController *controller = peer.controller.get();
    QObject::connect(controller, &QLowEnergyController::connected, controller, [this, id] { linkChanged(id, true); });
    QObject::connect(controller, &QLowEnergyController::disconnected, controller,
                     [this, id] { linkChanged(id, false); });
    // A failed attempt may end with an error alone, so it is told as "not linked". Once the link
    // stands, its end is left to the disconnected signal, lest it be told twice.
    QObject::connect(controller, &QLowEnergyController::errorOccurred, controller, [this, id] {
        if (!m_peers[id].isLinked)
            linkChanged(id, false);
    });
    QObject::connect(controller, &QLowEnergyController::discoveryFinished, controller,
                     [this, id] { exploreServices(id); });
    controller->connectToDevice();
}

void DeviceBluetooth::linkChanged(const Id &peer, bool on)
{
    if (const auto found = m_peers.find(peer); found != m_peers.end())
        found->second.isLinked = on;
    tellLater(onLink, peer, on);
}

void DeviceBluetooth::explore(const Id &id, const QStringList &services, const QStringList &values)
{
    const auto found = m_peers.find(id);
    if (found == m_peers.end() || !found->second.isLinked)
        return;
    Peer &peer = found->second;
    peer.wantedServices = services;
    peer.wantedValues = values;
    // The controller keeps the list of services after the first discovery. Later calls on the same
    // link skip it and go on with the new wishes.
    if (peer.controller->state() == QLowEnergyController::DiscoveredState)
        exploreServices(id);
    else
        peer.controller->discoverServices();
}

void DeviceBluetooth::exploreServices(const Id &id)
{
    Peer &peer = m_peers[id];
    peer.services.clear();
    const QList<QBluetoothUuid> services = peer.controller->services();
    for (const QBluetoothUuid &uuid : services) {
        if (!peer.wantedServices.isEmpty() && !peer.wantedServices.contains(idOf(uuid)))
            continue;
        // The controller gives null for a service it cannot make; such a service is left out of
        // the content.
        QLowEnergyService *service = peer.controller->createServiceObject(uuid);
        if (!service)
            continue;
        peer.services.emplace_back(service);
        const auto tell = [this, id](const QLowEnergyCharacteristic &value, const QByteArray &bytes) {
            tellLater(onValue, id, idOf(value.uuid()), bytes);
        };
        QObject::connect(service, &QLowEnergyService::characteristicRead, service, tell);
        QObject::connect(service, &QLowEnergyService::characteristicChanged, service, tell);
        QObject::connect(service, &QLowEnergyService::descriptorWritten, service,
                         [this, id, service](const QLowEnergyDescriptor &descriptor, const QByteArray &bytes) {
                             // The signal names only the descriptor, while onWatch speaks of
                             // values, so the value that owns the descriptor is looked up. Any
                             // bytes but kNotWatched count as watched.
                             const QList<QLowEnergyCharacteristic> values = service->characteristics();
                             for (const QLowEnergyCharacteristic &value : values)
                                 if (value.clientCharacteristicConfiguration() == descriptor)
                                     tellLater(onWatch, id, idOf(value.uuid()), bytes != kNotWatched);
                         });
        QObject::connect(service, &QLowEnergyService::stateChanged, service, [this, id] { tellContent(id); });
    }
    // Begins only after all services are listed and connected, so that tellContent() sees the
    // complete list at the first change of state. Values are not fetched along with the details;
    // read() does that.
    for (const auto &service : peer.services)
        service->discoverDetails(QLowEnergyService::SkipValueDiscovery);
    // No service means no change of state, so the empty content has to be told here.
    if (peer.services.empty())
        tellContent(id);
}

// Runs at each change of state of each service, and returns as long as one of them still waits for
// its details. With two services, the one that is ready first tells nothing, and the second tells
// the content of both.
void DeviceBluetooth::tellContent(const Id &id)
{
    const Peer &peer = m_peers[id];
    QStringList services, values;
    for (const auto &service : peer.services) {
        if (service->state() == QLowEnergyService::RemoteService ||
            service->state() == QLowEnergyService::RemoteServiceDiscovering)
            return; // the end of that service's discovery follows
        services << idOf(service->serviceUuid());
        const QList<QLowEnergyCharacteristic> all = service->characteristics();
        for (const QLowEnergyCharacteristic &value : all)
            if (peer.wantedValues.isEmpty() || peer.wantedValues.contains(idOf(value.uuid())))
                values << idOf(value.uuid());
    }
    tellLater(onContent, id, services, values);
}

// The first explored service that has the value wins. A null service stands for an unknown peer or
// value, and callers test for it. The pointer belongs to the peer's list, which the next explore()
// or link() clears, so it must not be kept.
DeviceBluetooth::Place DeviceBluetooth::placeOf(const Id &peer, const Id &value) const
{
    const auto found = m_peers.find(peer);
    if (found != m_peers.end())
        for (const auto &service : found->second.services)
            if (const auto one = service->characteristic(QBluetoothUuid(QUuid(value))); one.isValid())
                return {service.get(), one};
    return {};
}

int DeviceBluetooth::uses(const Id &peer, const Id &value)
{
    const Place place = placeOf(peer, value);
    // The bits are those of QLowEnergyCharacteristic::PropertyTypes; 0 also stands for a value
    // that has not been explored.
    return place.service ? int(place.value.properties()) : 0;
}

void DeviceBluetooth::watch(const Id &peer, const Id &value, bool on)
{
    const Place place = placeOf(peer, value);
    // An empty Place holds a default characteristic, whose descriptor is not valid, so an unknown
    // value ends in the answer below as well. A successful write is answered by descriptorWritten,
    // which exploreServices() has connected.
    const QLowEnergyDescriptor descriptor = place.value.clientCharacteristicConfiguration();
    if (place.service && descriptor.isValid())
        return place.service->writeDescriptor(descriptor, on ? kWatched : kNotWatched);
    tellLater(onWatch, peer, value, false); // the value notifies nobody
}

void DeviceBluetooth::read(const Id &peer, const Id &value)
{
    if (const Place place = placeOf(peer, value); place.service)
        place.service->readCharacteristic(place.value);
}

void DeviceBluetooth::write(const Id &peer, const Id &value, const QByteArray &bytes, bool confirmed)
{
    if (const Place place = placeOf(peer, value); place.service)
        place.service->writeCharacteristic(place.value, bytes,
                                           confirmed ? QLowEnergyService::WriteWithResponse
                                                     : QLowEnergyService::WriteWithoutResponse);
}

void DeviceBluetooth::advertise(bool on, const Id &service, const QStringList &values, const QString &name)
{
    // The whole request is kept, because offer() runs again without the caller when the power
    // returns or a peer has left.
    m_bOffering = on;
    m_service = service;
    m_values = values;
    m_strName = name;
    if (on)
        tellState();
    offer();
}

void DeviceBluetooth::offer()
{
    // The service is a child of the controller, so the pointer to it is cleared before the
    // controller goes; send() tests it.
    m_pOffered = nullptr;
    m_pOfferer.reset();
    if (!m_bOffering || !isOn())
        return;
    m_pOfferer.reset(QLowEnergyController::createPeripheral());
    QLowEnergyController *controller = m_pOfferer.get();
    // A peer that goes takes the offer with it.
    QObject::connect(controller, &QLowEnergyController::disconnected, controller, [this] {
        // Put off to a later call, because offer() replaces the very controller whose signal this
        // is.
        m_calls.after(
            0, [this] { offer(); }, "offer");
    });

    const QBluetoothUuid service{QUuid(m_service)};
    QLowEnergyServiceData content;
    content.setType(QLowEnergyServiceData::ServiceTypePrimary);
    content.setUuid(service);
    for (const Id &id : std::as_const(m_values)) {
        QLowEnergyCharacteristicData value;
        value.setUuid(QBluetoothUuid(QUuid(id)));
        // The first value is the one that peers watch, all others are for them to write. Of the
        // values A, B and C, A gets Notify, and B and C get Write. The descriptor below and
        // onWatched rely on the same order.
        value.setProperties(id == m_values[0] ? QLowEnergyCharacteristic::Notify : QLowEnergyCharacteristic::Write);
        if (id == m_values[0]) {
            QLowEnergyDescriptorData watched(QBluetoothUuid::DescriptorType::ClientCharacteristicConfiguration,
                                             kNotWatched);
            watched.setWritePermissions(true, QBluetooth::AttAccessConstraint::AttEncryptionRequired);
            value.addDescriptor(watched);
        }
        content.addCharacteristic(value);
    }
    m_pOffered = controller->addService(content, controller);
    if (!m_pOffered) {
        qWarning("The Bluetooth service %s cannot be offered", qPrintable(m_service));
        return;
    }
    QObject::connect(m_pOffered, &QLowEnergyService::characteristicChanged, m_pOffered,
                     [this](const QLowEnergyCharacteristic &value, const QByteArray &bytes) {
                         tellLater(onWritten, idOf(value.uuid()), bytes);
                     });
    QObject::connect(m_pOffered, &QLowEnergyService::descriptorWritten, m_pOffered,
                     [this](const QLowEnergyDescriptor &, const QByteArray &bytes) {
                         // Only the beginning of a watch is told. The value needs no search, since
                         // the first alone has such a descriptor.
                         if (bytes != kNotWatched)
                             tellLater(onWatched, m_values.value(0));
                     });
    // A classic advertising packet holds 31 bytes. The flags take 3 and a 128-bit service id takes
    // 18, which would leave 8 letters for a name after its own 2 bytes of header. So the name
    // travels in the scan response.
    QLowEnergyAdvertisingData advertised, answered; // together they would be too long
    advertised.setDiscoverability(QLowEnergyAdvertisingData::DiscoverabilityGeneral);
    advertised.setServices({service});
    answered.setLocalName(m_strName);
    controller->startAdvertising(QLowEnergyAdvertisingParameters(), advertised, answered);
}

bool DeviceBluetooth::send(const Id &value, const QByteArray &bytes)
{
    // Writing a value of the offered service is what notifies the peers that watch it. While
    // nothing is offered, or for a value that is not in the offer, nothing is written.
    const auto one = m_pOffered ? m_pOffered->characteristic(QBluetoothUuid(QUuid(value))) : QLowEnergyCharacteristic();
    if (one.isValid())
        m_pOffered->writeCharacteristic(one, bytes);
    return true; // the adapter's queue takes all
}

extern "C" Bluetooth *makeBluetooth()
{
    // If the device folder feeds bluetooth.json, a Radio that gets its path stands in for the
    // adapter.
    if (!DeviceFolder::feeds("bluetooth.json"))
        return new DeviceBluetooth;
    return new Radio(Device::folder() + "/bluetooth.json");
}

} // namespace plat
