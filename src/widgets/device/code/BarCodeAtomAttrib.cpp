/*
 * Reads the bar-code type, which is stored after the fields of the common code record.
 */
#include "widgets/device/code/BarCodeAtomAttrib.h"

#include "foundation/archive/CArchiveX.h"

void BarCodeAtomAttrib::serialize(CArchiveX &archive)
{
    LumoCodeAttrib::serialize(archive);
    m_strBarcodeType = archive.toStringX();
}
