#include "widgets/container/SlidingViewAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SlidingViewAttrib::serialize(CArchiveX &archive)
{
    TabViewAttrib::serialize(archive);
    m_nSlidingDirection = archive.toInt();
    m_nAnchorState = archive.toInt();
    m_nAnchorSize = archive.toInt();
    m_nShadowSize = archive.toInt();
    m_bVertScroll = archive.toBoolean();
    m_bHorzScroll = archive.toBoolean();
    m_bCoverTouchable = archive.toBoolean();
    for (int reserved = 0; reserved < 3; ++reserved)
        archive.toInt();
    m_oaBoundsStatus.serialize(archive);
}

void SlidingViewAttrib::copyStruct(const Attrib *source)
{
    TabViewAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const SlidingViewAttrib *>(source)) {
        m_bVertScroll = other->m_bVertScroll;
        m_bHorzScroll = other->m_bHorzScroll;
    }
}
