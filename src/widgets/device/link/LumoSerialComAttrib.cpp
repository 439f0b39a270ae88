/*
 * Steps over the stored fields of a serial link and keeps none. The reads must match the stored
 * types and order, or whatever follows in the archive would be misread.
 */
#include "widgets/device/link/LumoSerialComAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LumoSerialComAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    archive.toStringX(); // strPortName
    archive.toInt();     // BaudRate
    archive.toInt();     // Parity
    archive.toInt();     // DataBits
    archive.toInt();     // StopBits
    archive.toInt();     // inputMethod
    archive.toInt();     // outputMethod
    archive.toStringX(); // strInputValue
    archive.toStringX(); // strOutputValue
}
