#include "widgets/container/AccordionViewAttrib.h"

#include "foundation/archive/CArchiveX.h"

void AccordionViewAttrib::serialize(CArchiveX &archive)
{
    TabViewAttrib::serialize(archive);
    m_nTabMargin = archive.toInt();
    archive.toBoolean(); // autoSize: pages always have the height of their widgets
    archive.toBoolean(); // autoCollapsed: no page ever closes another
    m_bArrowVisiility = archive.toBoolean();
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toInt();
    m_oaBoundsStatus.serialize(archive);
}
