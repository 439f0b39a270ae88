#pragma once

#include "widgets/device/link/BluetoothRole.h"

// The role of a Bluetooth widget that others connect to. It offers one service: who watches its first value gets the
// widget's text as a message, and what is written to the second one is a text for the widget.
class BluetoothPeripheral : public BluetoothRole
{
public:
    using BluetoothRole::BluetoothRole;

    void startSend(const QString &uuid); // before it advertises, the text waits for somebody who watches
    void stopAdvertising();
    void close();
    const Id &receiveUUID() const { return m_reciveCharacteristic; } // "" unless it has been started

private:
    void initSend(const QString &uuid);
    void sendText();
    void sendData();
    bool sendMarker(); // false: the marker still waits

    bool m_bAdvertising = false;
    Id m_transferCharacteristic;
    Id m_reciveCharacteristic;
    QByteArray m_dataToSend;
    qsizetype m_nSendDataIndex = 0; // bytes that the radio has taken
    bool m_bMarkerPending = false;
};
