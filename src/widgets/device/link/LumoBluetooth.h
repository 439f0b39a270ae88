#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "widgets/device/link/BluetoothCentral.h"
#include "widgets/device/link/BluetoothPeripheral.h"

class BTPeripheralViewController;
class LumoBluetoothAttrib;

// An icon that links its form to a Bluetooth LE device, or to the same form on another phone. The first tap scans, the
// second one lists what was found, and a tap on the connected icon ends the connection.
class LumoBluetooth : public Look
{
    STORED_CLASS(LumoBluetooth, Look)
public:
    bool connection() const { return m_bConnection; }

    // For the two roles
    void setConnection(bool isConnected);
    QString getObject() const;                 // the text to send
    void setObject(const QString &text);       // a message
    void setNotifyObject(const QString &text); // a value of the device
    void doProcessMangerForConnectEnd();
    void doProcessMangerForSendEnd();
    void reloadDevices();
    void stopScan() { m_central.stopScan(); }
    void radioIsOff();
    const QString &receiveUUID() const { return m_peripheral.receiveUUID(); }

    void initControl() override;
    void drawItem() override;
    void closeAtom() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    const LumoBluetoothAttrib &record() const; // an empty record for a widget without one
    CAtom *atomNamed(const QString &name) const;
    void giveText(const QString &name, const QString &text);
    void checkScanning(bool isTapped);
    void showBTPViewController();
    void startSend();
    void endConnection();

    ScriptResult raw_Connect(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_End(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Send(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Notify(const CVarArrayX &args, VariantX &value);

    static const ScriptAction<LumoBluetooth> s_actions[];
    BluetoothCentral m_central{*this};
    BluetoothPeripheral m_peripheral{*this};
    std::weak_ptr<BTPeripheralViewController> m_pDeviceList;
    bool m_bConnection = false;
    bool m_bTapped = false; // true: the user has begun the scan; false: a script
};
