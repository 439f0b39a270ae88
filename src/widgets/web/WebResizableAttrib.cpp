#include "widgets/web/WebResizableAttrib.h"

#include "foundation/archive/CArchiveX.h"

void WebResizableAttrib::serialize(CArchiveX &archive)
{
    WebAttrib::serialize(archive);
    m_bScrollBars = archive.toBoolean();
    m_bAutoSizable = archive.toBoolean();
    m_bShowBorders = archive.toBoolean();
    m_oaBoundStatus.serialize(archive);
}
