#pragma once

#include "widgets/device/link/BluetoothRole.h"

#include <optional>

// The role of a Bluetooth widget that finds devices and connects to one. With any device it writes and watches the values
// of one service; from another form it takes one message for each connection.
class BluetoothCentral : public BluetoothRole
{
public:
    using BluetoothRole::BluetoothRole;

    void initRecive(const QString &uuid, bool isDeviceClient); // begins anew, and scans once Bluetooth is on
    bool isScanning() const { return m_bWantsScan && m_bOn == true; }
    void stopScan();
    QStringList deviceNames() const; // in the order in which they were found
    void connectTo(int row);
    void cancelConnection();
    void close();

    // For the values of a device. The UUID must be in capitals.
    void writeData(const QString &uuid);
    void bluetoothNotifyEnable(const QString &uuid, bool enable);

private:
    struct Device
    {
        Id id;
        QString name;
    };
    void stateChanged(bool on);
    void scan();
    void discovered(const Id &device, const QString &name, int signal);
    void linkChanged(const Id &device, bool isLinked);
    void connected();
    void explored(const QStringList &services, const QStringList &values);
    void watchChanged(const Id &value, bool on);
    void valueUpdated(const Id &value, const QByteArray &bytes);
    bool isWritable(const Id &value) const;

    bool m_bDeviceClient = false;
    Id m_service;
    bool m_bWantsScan = false;
    std::optional<bool> m_bOn; // whether the radio is on; nothing: not known yet
    QList<Device> m_viewdata;

    Id m_discoverPeripheral; // the chosen device; "": none
    bool m_bLinked = false;
    QStringList m_characteristics; // of the device's service
    Id m_rwCharacteristic;
    QByteArray m_data; // the message so far
    bool m_bHasMessage = false;
};
