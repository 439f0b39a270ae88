#include "widgets/device/link/BluetoothPeripheral.h"

#include "foundation/io/VxLog.h"
#include "platform/core/Device.h"
#include "widgets/device/link/LumoBluetooth.h"

void BluetoothPeripheral::startSend(const QString &uuid)
{
    if (m_bAdvertising)
        sendText();
    else
        initSend(uuid);
}

void BluetoothPeripheral::stopAdvertising()
{
    m_bAdvertising = false;
    m_reciveCharacteristic.clear();
    if (!m_pRadio)
        return;
    m_pRadio->onState = {};
    m_pRadio->advertise(false);
}

void BluetoothPeripheral::close()
{
    stopAdvertising();
    dropRadio();
    m_bMarkerPending = false;
}

void BluetoothPeripheral::initSend(const QString &uuid)
{
    close();
    VxLog::debug("LumoBluetooth initSend - UUID : " + uuid);
    const Id service = serviceId(uuid, false);
    if (service.isEmpty())
        return;
    m_transferCharacteristic = service;
    m_reciveCharacteristic = QString(service).replace(u'0', u'1');

    m_pRadio = plat::Bluetooth::make();
    m_pRadio->onState = [this](bool on) {
        m_bAdvertising = on;
        VxLog::debug(on ? "Power On" : "Power Off");
    };
    m_pRadio->onWatched = [this](const Id &) { sendText(); };
    m_pRadio->onReady = [this] {
        VxLog::debug("is Ready");
        m_widget.setConnection(true);
        m_widget.stopScan();
        sendData();
    };
    m_pRadio->onWritten = [this](const Id &value, const QByteArray &bytes) {
        VxLog::debug(value);
        m_widget.setConnection(true);
        m_widget.setObject(textOf(bytes));
    };
    m_pRadio->advertise(true, service, {m_transferCharacteristic, m_reciveCharacteristic},
                        plat::Device::current().name);
}

void BluetoothPeripheral::sendText()
{
    m_dataToSend = m_widget.getObject().toUtf8();
    m_nSendDataIndex = 0;
    sendData();
}

// What the radio refuses is offered again when it is ready.
void BluetoothPeripheral::sendData()
{
    if ((m_bMarkerPending && !sendMarker()) || m_nSendDataIndex >= m_dataToSend.size())
        return;
    while (m_nSendDataIndex < m_dataToSend.size()) {
        const QByteArray chunk = m_dataToSend.mid(m_nSendDataIndex, ChunkSize);
        VxLog::debug(QStringLiteral("Send : %1 bytes").arg(chunk.size()));
        if (!m_pRadio->send(m_transferCharacteristic, chunk))
            return;
        m_nSendDataIndex += chunk.size();
    }
    sendMarker();
}

bool BluetoothPeripheral::sendMarker()
{
    m_bMarkerPending = !m_pRadio->send(m_transferCharacteristic, EndMarker);
    if (m_bMarkerPending)
        return false;
    VxLog::debug("Sent:EOM");
    m_widget.doProcessMangerForSendEnd();
    return true;
}
