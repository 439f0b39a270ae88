#include "widgets/container/ScrollViewAtomAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ScrollViewAtomAttrib::serialize(CArchiveX &archive)
{
    TabViewAttrib::serialize(archive);
    m_bVertScroll = archive.toBoolean();
    m_bHorzScroll = archive.toBoolean();
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toInt();
}

void ScrollViewAtomAttrib::copyStruct(const Attrib *source)
{
    TabViewAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const ScrollViewAtomAttrib *>(source)) {
        m_bVertScroll = other->m_bVertScroll;
        m_bHorzScroll = other->m_bHorzScroll;
    }
}
