#include "widgets/value/ToggleSwitchAttrib.h"

#include "foundation/archive/CArchiveX.h"

ToggleSwitchAttrib::ToggleSwitchAttrib()
{
    setForeColor(Color(0, 0, 0));
    setBackColor(Color(70, 130, 180));
}

void ToggleSwitchAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_strOnValue = archive.toStringX();
    m_strOffValue = archive.toStringX();
}
