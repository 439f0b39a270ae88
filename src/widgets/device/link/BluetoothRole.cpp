#include "widgets/device/link/BluetoothRole.h"

#include "foundation/io/VxLog.h"
#include "platform/core/Turn.h"

#include <QRegularExpression>
#include <QStringDecoder>

BluetoothRole::Id BluetoothRole::serviceId(const QString &text, bool mayBeShort)
{
    static const QRegularExpression uuid(R"(\A[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}\z)");
    Id id = mayBeShort ? longForm(text.toUpper()) : text.toUpper();
    if (uuid.match(id).hasMatch())
        return id;
    VxLog::error(QStringLiteral("LumoBluetooth: \"%1\" is no UUID of a service").arg(text));
    return "";
}

QString BluetoothRole::longForm(const QString &text)
{
    return text.size() == 4 || text.size() == 8 ? text.rightJustified(8, u'0') + "-0000-1000-8000-00805F9B34FB" : text;
}

QString BluetoothRole::textOf(const QByteArray &bytes)
{
    QStringDecoder decoder(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString text = decoder(bytes);
    return decoder.hasError() ? "" : text;
}

void BluetoothRole::dropRadio()
{
    if (!m_pRadio)
        return;
    plat::Bluetooth &radio = *m_pRadio;
    radio.onState = {};
    radio.onFound = {};
    radio.onLink = {};
    radio.onContent = {};
    radio.onWatch = {};
    radio.onValue = {};
    radio.onWatched = {};
    radio.onWritten = {};
    radio.onReady = {};
    plat::Turn::discard(std::exchange(m_pRadio, {}));
}
