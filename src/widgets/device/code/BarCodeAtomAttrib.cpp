#include "widgets/device/code/BarCodeAtomAttrib.h"

#include "foundation/archive/CArchiveX.h"

void BarCodeAtomAttrib::serialize(CArchiveX &archive)
{
    LumoCodeAttrib::serialize(archive);
    if (archive.isStored())
        return;
    m_strBarcodeType = archive.toStringX();
}
