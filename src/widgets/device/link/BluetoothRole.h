#pragma once

#include "platform/services/Bluetooth.h"

class LumoBluetooth;

// What the two roles of a Bluetooth widget share: each has a radio of its own, and both speak the same framing. A message
// is the UTF-8 bytes of a text in values of at most 20 bytes, and then one value "EOM".
class BluetoothRole
{
public:
    explicit BluetoothRole(LumoBluetooth &widget) : m_widget(widget) {}
    Q_DISABLE_COPY(BluetoothRole)

protected:
    using Id = plat::Bluetooth::Id;
    static constexpr int ChunkSize = 20;
    static constexpr char EndMarker[] = "EOM";

    // The UUID in capitals and of full length. "": the text is no UUID, which is logged.
    static Id serviceId(const QString &text, bool mayBeShort);
    static QString longForm(const QString &text);   // of a UUID with 4 or 8 digits; other texts stay
    static QString textOf(const QByteArray &bytes); // "" unless they are UTF-8
    void dropRadio();                               // also from inside one of the radio's calls; no other follows

    LumoBluetooth &m_widget;
    std::shared_ptr<plat::Bluetooth> m_pRadio;
};
