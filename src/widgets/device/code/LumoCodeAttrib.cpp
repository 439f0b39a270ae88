#include "widgets/device/code/LumoCodeAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LumoCodeAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nFunctionKind = archive.toInt();
    m_strInputValue = archive.toStringX();
    m_strOutputValue = archive.toStringX();
}
