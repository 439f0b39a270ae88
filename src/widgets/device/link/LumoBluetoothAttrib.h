#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a Bluetooth link.
class LumoBluetoothAttrib : public LookAttrib
{
    STORED_CLASS(LumoBluetoothAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;

    bool isDeviceClient() const { return m_nProtocolType == DeviceClient; } // false: links two forms
    const QString &strBluetoothUUID() const { return m_strBluetoothUUID; }  // of the service

    // Variable names: the widget whose text is sent, the one for messages, and the one for a device's values.
    const QString &strInputValue() const { return m_strInputValue; }
    const QString &strOutputValue() const { return m_strOutputValue; }
    const QString &strBluetoothNotify() const { return m_strBluetoothNotify; }

private:
    static constexpr int DeviceClient = 3;

    int m_nProtocolType = 0;
    QString m_strBluetoothUUID = "";
    QString m_strInputValue = "";
    QString m_strOutputValue = "";
    QString m_strBluetoothNotify = "";
};
