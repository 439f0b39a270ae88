#include "widgets/device/link/BluetoothCentral.h"

#include "foundation/io/VxLog.h"
#include "widgets/device/link/LumoBluetooth.h"

void BluetoothCentral::initRecive(const QString &uuid, bool isDeviceClient)
{
    close();
    m_viewdata.clear();
    m_bDeviceClient = isDeviceClient;
    m_service = serviceId(uuid, !isDeviceClient);
    if (m_service.isEmpty())
        return;
    VxLog::debug((isDeviceClient ? "LumoBluetooth LE - SERVICE UUID : " : "LumoBluetooth initRecive - UUID : ") + uuid);
    m_pRadio = plat::Bluetooth::make();
    m_pRadio->onState = std::bind_front(&BluetoothCentral::stateChanged, this);
    m_pRadio->onFound = std::bind_front(&BluetoothCentral::discovered, this);
    m_pRadio->onLink = std::bind_front(&BluetoothCentral::linkChanged, this);
    const auto fromChosen = [this](auto handler) {
        return [this, handler](const Id &device, const auto &...details) {
            if (device == m_discoverPeripheral)
                (this->*handler)(details...);
        };
    };
    m_pRadio->onContent = fromChosen(&BluetoothCentral::explored);
    m_pRadio->onWatch = fromChosen(&BluetoothCentral::watchChanged);
    m_pRadio->onValue = fromChosen(&BluetoothCentral::valueUpdated);
    m_bWantsScan = true;
    scan();
}

void BluetoothCentral::stopScan()
{
    if (std::exchange(m_bWantsScan, false))
        m_pRadio->scan(false);
}

QStringList BluetoothCentral::deviceNames() const
{
    QStringList names;
    for (const Device &device : m_viewdata)
        names << device.name;
    return names;
}

void BluetoothCentral::connectTo(int row)
{
    if (!m_pRadio || row < 0 || row >= m_viewdata.size() || m_viewdata[row].id == m_discoverPeripheral)
        return;
    cancelConnection();
    m_discoverPeripheral = m_viewdata[row].id;
    VxLog::debug("Connect to peripheral " + m_discoverPeripheral);
    m_pRadio->link(m_discoverPeripheral, true);
}

void BluetoothCentral::cancelConnection()
{
    if (m_discoverPeripheral.isEmpty())
        return;
    m_pRadio->link(std::exchange(m_discoverPeripheral, {}), false);
    m_characteristics.clear();
    m_rwCharacteristic.clear();
    if (std::exchange(m_bLinked, false))
        m_widget.setConnection(false);
}

void BluetoothCentral::close()
{
    cancelConnection();
    stopScan();
    dropRadio();
    m_bOn.reset();
}

void BluetoothCentral::writeData(const QString &uuid)
{
    if (m_rwCharacteristic.isEmpty() || longForm(uuid) != m_rwCharacteristic)
        return;
    const bool withResponse = m_pRadio->uses(m_discoverPeripheral, m_rwCharacteristic) & plat::Bluetooth::Writes;
    m_pRadio->write(m_discoverPeripheral, m_rwCharacteristic, m_widget.getObject().toUtf8(), withResponse);
    m_pRadio->read(m_discoverPeripheral, m_rwCharacteristic);
    m_widget.doProcessMangerForSendEnd();
}

void BluetoothCentral::bluetoothNotifyEnable(const QString &uuid, bool enable)
{
    if (m_characteristics.contains(longForm(uuid)))
        m_pRadio->watch(m_discoverPeripheral, longForm(uuid), enable);
}

void BluetoothCentral::stateChanged(bool on)
{
    const bool wasOff = std::exchange(m_bOn, on) == false;
    if (!on && m_bWantsScan) {
        VxLog::error("LumoBluetooth: Bluetooth is off");
        m_widget.radioIsOff();
    }
    if (!isScanning())
        return;
    if (wasOff)
        scan();
    else
        VxLog::debug("Scanning Strated");
}

void BluetoothCentral::scan()
{
    m_pRadio->scan(true, m_bDeviceClient ? QStringList() : QStringList{m_service});
}

void BluetoothCentral::discovered(const Id &device, const QString &name, int signal)
{
    VxLog::debug(QStringLiteral("Discovered %1 at %2").arg(name, QString::number(signal)));
    if (std::any_of(m_viewdata.cbegin(), m_viewdata.cend(), [&](const Device &known) { return known.id == device; }))
        return;
    m_viewdata.append({device, name});
    m_widget.reloadDevices();
}

void BluetoothCentral::linkChanged(const Id &device, bool isLinked)
{
    if (device != m_discoverPeripheral)
        return;
    if (isLinked) {
        connected();
        return;
    }
    const bool hasFailed = !m_bLinked;
    VxLog::debug(hasFailed ? "Fail to connect" : "disconnect");
    cancelConnection();
    m_widget.setConnection(false);
    if (hasFailed)
        m_widget.doProcessMangerForConnectEnd();
}

void BluetoothCentral::connected()
{
    VxLog::debug("Success to Connect");
    m_bLinked = true;
    m_widget.setConnection(true);
    m_widget.doProcessMangerForConnectEnd();
    if (!m_bLinked) // the script has ended the connection
        return;
    VxLog::debug("Scanning Stop");
    stopScan();
    m_data.clear();
    m_bHasMessage = false;
    m_pRadio->explore(m_discoverPeripheral, {m_service}, m_bDeviceClient ? QStringList() : QStringList{m_service});
}

void BluetoothCentral::explored(const QStringList &services, const QStringList &values)
{
    for (const Id &service : services)
        VxLog::debug("discoverd service: " + service);
    if (m_bDeviceClient)
        m_characteristics = values;
    for (const Id &value : values) {
        VxLog::debug((m_bDeviceClient ? "discovered Characteristic: " : "discovered Characteristic : ") + value);
        m_pRadio->watch(m_discoverPeripheral, value, !m_bDeviceClient);
        if (!m_bDeviceClient && value == m_widget.receiveUUID())
            m_pRadio->write(m_discoverPeripheral, value, m_widget.getObject().toUtf8(), true);
    }
}

void BluetoothCentral::watchChanged(const Id &value, bool on)
{
    if (value == m_service) {
        VxLog::debug("is update");
    } else if (on) {
        VxLog::debug("Notification began on " + value);
    } else if (m_bDeviceClient) {
        VxLog::debug("Notification finish on " + value);
        if (isWritable(value))
            m_rwCharacteristic = value;
    }
}

void BluetoothCentral::valueUpdated(const Id &value, const QByteArray &bytes)
{
    if (m_bDeviceClient) {
        if (isWritable(value)) // read back after a write
            VxLog::debug("didUpdateValueForCharacteristic - R/W: " + value);
        else
            m_widget.setNotifyObject(textOf(bytes));
    } else if (m_bHasMessage) {
        return; // the value was under way when the watching ended
    } else if (bytes == EndMarker) {
        m_bHasMessage = true;
        m_pRadio->watch(m_discoverPeripheral, value, false);
        m_widget.setObject(textOf(m_data));
    } else {
        m_data += bytes;
    }
}

bool BluetoothCentral::isWritable(const Id &value) const
{
    return m_pRadio->uses(m_discoverPeripheral, value) & (plat::Bluetooth::Writes | plat::Bluetooth::WritesQuietly);
}
