#include "widgets/container/ExpandViewAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ExpandViewAttrib::serialize(CArchiveX &archive)
{
    TabViewAttrib::serialize(archive);
    m_nExpandType = archive.toInt();
    m_nFixedViewHeight = archive.toInt();
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toInt();
    m_oaBoundsStatus.serialize(archive);
}
