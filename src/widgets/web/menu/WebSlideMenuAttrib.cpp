#include "widgets/web/menu/WebSlideMenuAttrib.h"

#include "foundation/archive/CArchiveX.h"

void WebSlideMenuAttrib::serialize(CArchiveX &archive)
{
    WebMenuAttrib::serialize(archive);
    m_nItemHeight = archive.toInt();
    m_nSubItemHeight = archive.toInt();
}

void WebSlideMenuAttrib::copyStruct(const Attrib *source)
{
    WebMenuAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const WebSlideMenuAttrib *>(source))
        m_nItemHeight = other->m_nItemHeight;
}
