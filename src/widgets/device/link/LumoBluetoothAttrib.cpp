/*
 * Reads the stored record of a Bluetooth link in the fixed order of its fields. Values that go
 * unused are still read, because each read moves the archive on to the next field.
 */
#include "widgets/device/link/LumoBluetoothAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LumoBluetoothAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    archive.toInt();     // connectType, unused
    archive.toBoolean(); // simpleConnect, unused
    m_nProtocolType = archive.toInt();
    archive.toInt(); // pairingType, unused
    m_strBluetoothUUID = archive.toStringX();
    archive.toStringX(); // strBluetoothMAC, unused
    archive.toInt();     // inputMethod, unused
    archive.toInt();     // outputMethod, unused
    m_strInputValue = archive.toStringX();
    m_strOutputValue = archive.toStringX();
    // Files below version 100 end before this field, so the name stays empty.
    if (archive.getVersion("__BluetoothAttrib") >= 100)
        m_strBluetoothNotify = archive.toStringX();
}
