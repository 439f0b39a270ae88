#include "widgets/device/link/LumoBluetooth.h"

#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/Events.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Toast.h"
#include "widgets/device/link/BTPeripheralViewController.h"
#include "widgets/device/link/LumoBluetoothAttrib.h"

void LumoBluetooth::setConnection(bool isConnected)
{
    if (std::exchange(m_bConnection, isConnected) != isConnected)
        refresh();
}

QString LumoBluetooth::getObject() const
{
    const CAtom *input = atomNamed(record().strInputValue());
    return input ? input->getContentString(true) : "";
}

void LumoBluetooth::setObject(const QString &text)
{
    giveText(record().strOutputValue(), text);
}

void LumoBluetooth::setNotifyObject(const QString &text)
{
    giveText(record().strBluetoothNotify(), text);
}

void LumoBluetooth::doProcessMangerForConnectEnd()
{
    raiseNestedEvent(WidgetEvent::ConnectEnded, CVarArrayX::arguments({m_bConnection}));
}

// The event comes later, since its handler may send the next text.
void LumoBluetooth::doProcessMangerForSendEnd()
{
    m_calls.after(0, [this] {
        if (!hasClosed())
            raiseEvent(WidgetEvent::SendEnded);
    });
}

void LumoBluetooth::reloadDevices()
{
    if (const auto list = m_pDeviceList.lock())
        list->reloadTableView(m_central.deviceNames());
}

void LumoBluetooth::radioIsOff()
{
    if (m_bTapped)
        plat::toast(plat::Bundle::text("No Bluetooth"), 2, plat::Spot::Middle);
}

void LumoBluetooth::initControl()
{
    makeControl<plat::ImageView>();
}

void LumoBluetooth::drawItem()
{
    Look::drawItem();
    auto *icon = control<plat::ImageView>();
    if (!icon)
        return;
    const QRectF rect = getRectangle().getRect().normalized();
    const double side = std::min(rect.height(), 72.0);
    icon->setFrame({rect.left(), rect.top() + (rect.height() - side) / 2, side, side});
    icon->setPicture(plat::Bundle::image(m_bConnection ? "bluetooth_connected" : "bluetooth_notconnect"));
}

void LumoBluetooth::closeAtom()
{
    if (const auto list = m_pDeviceList.lock(); list && list->presenter())
        list->dismiss(false);
    m_central.close();
    m_peripheral.close();
    setConnection(false);
}

bool LumoBluetooth::hitTestEnded(const plat::Fingers &touches)
{
    const bool isHit = !isControlHidden() && isTouched(touches);
    Look::hitTestEnded(touches);
    if (isHit && m_bConnection)
        endConnection();
    else if (isHit)
        checkScanning(true);
    return isHit;
}

const ScriptAction<LumoBluetooth> LumoBluetooth::s_actions[] = {
    {2, 2025, &LumoBluetooth::raw_Connect},
    {3, 2026, &LumoBluetooth::raw_End},
    {4, 2027, &LumoBluetooth::raw_Send},
    {5, 2028, &LumoBluetooth::raw_Notify},
};

ScriptResult LumoBluetooth::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

const LumoBluetoothAttrib &LumoBluetooth::record() const
{
    static const LumoBluetoothAttrib none;
    const auto *attrib = getAttrib<LumoBluetoothAttrib>();
    return attrib ? *attrib : none;
}

CAtom *LumoBluetooth::atomNamed(const QString &name) const
{
    return m_objDoc && !name.isEmpty() ? m_objDoc->getAtomByVaName(name) : nullptr;
}

void LumoBluetooth::giveText(const QString &name, const QString &text)
{
    if (CAtom *target = atomNamed(name))
        target->setContentString(text, true);
    raiseEvent(WidgetEvent::ReceiveEnded);
}

void LumoBluetooth::checkScanning(bool isTapped)
{
    if (m_central.isScanning()) {
        showBTPViewController();
    } else if (!hasClosed()) {
        m_bTapped = isTapped;
        m_central.initRecive(record().strBluetoothUUID(), record().isDeviceClient());
        reloadDevices();
        setConnection(false);
    }
}

void LumoBluetooth::showBTPViewController()
{
    const auto shown = m_pDeviceList.lock();
    if (!screen() || (shown && shown->presenter()))
        return;
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    const auto list = std::make_shared<BTPeripheralViewController>(frame && frame->isHorizonalView());
    list->selectTableViewRow = [self = WeakPointer(this)](int row) {
        if (self)
            self->m_central.connectTo(row);
    };
    m_pDeviceList = list;
    reloadDevices();
    screen()->present(list, true);
}

void LumoBluetooth::startSend()
{
    if (!hasClosed())
        m_peripheral.startSend(record().strBluetoothUUID());
}

void LumoBluetooth::endConnection()
{
    m_central.cancelConnection();
    m_central.stopScan();
    m_peripheral.stopAdvertising();
    setConnection(false);
}

ScriptResult LumoBluetooth::raw_Connect(const CVarArrayX &, VariantX &)
{
    if (!record().isDeviceClient()) {
        m_central.cancelConnection();
        startSend();
    }
    checkScanning(false);
    return ScriptResult::Done;
}

ScriptResult LumoBluetooth::raw_End(const CVarArrayX &, VariantX &)
{
    endConnection();
    return ScriptResult::Done;
}

ScriptResult LumoBluetooth::raw_Send(const CVarArrayX &args, VariantX &)
{
    if (!args.isEmpty() && args.argCount() < 1) // a call without any array sends
        return ScriptResult::BadArguments;
    if (!args.isEmpty() && record().isDeviceClient())
        m_central.writeData(args[1].toStringX());
    else
        startSend();
    return ScriptResult::Done;
}

ScriptResult LumoBluetooth::raw_Notify(const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    m_central.bluetoothNotifyEnable(args[1].toStringX(), args[2].toBool());
    return ScriptResult::Done;
}
