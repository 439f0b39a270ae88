/*
 * Reads the record of a tab view from an archive and copies it from another record. The order of
 * the reads is the stored format, and fields that older versions lack keep the values they had.
 */
#include "widgets/container/TabViewAttrib.h"

#include "foundation/archive/CArchiveX.h"

void TabViewAttrib::serialize(CArchiveX &archive)
{
    LandAttrib::serialize(archive);
    CObArray items;
    items.serialize(archive);
    m_poaTabPageItem.clear();
    for (int i = 0; i < items.getCount(); ++i) {
        const CTabPageItem *item = items.at<CTabPageItem>(i);
        m_poaTabPageItem.push_back(item ? *item : CTabPageItem()); // a missing item still has its page
    }
    const int version = archive.getVersion("__CAttrib");
    m_tabAlignment = archive.toInt();
    m_nTabWidth = archive.toInt();
    m_nTabHeight = archive.toInt();
    // Below 102 the first tab keeps its start, 10 in a new record.
    if (version >= 102)
        m_nTabStart = archive.toInt();
    // The value is dropped, but must be read so that the next reads begin at the right place.
    archive.toBoolean(); // of use to the designer alone
    if (version < 135)
        return;
    m_nPageStyle = archive.toInt();
    m_nSlidingStyle = archive.toInt();
    // Without a bar its tabs must take no room, whatever sizes were stored.
    if (m_nPageStyle == NoBar)
        m_nTabWidth = m_nTabHeight = 0;
}

void TabViewAttrib::copyStruct(const Attrib *source)
{
    LandAttrib::copyStruct(source);
    // A record of another kind shares only the base part. The group index isn't copied either, as
    // takePages() sets it when the form starts.
    const auto *other = dynamic_cast<const TabViewAttrib *>(source);
    if (!other)
        return;
    m_poaTabPageItem = other->m_poaTabPageItem;
    m_tabAlignment = other->m_tabAlignment;
    m_nTabWidth = other->m_nTabWidth;
    m_nTabHeight = other->m_nTabHeight;
    m_nTabStart = other->m_nTabStart;
    m_nPageStyle = other->m_nPageStyle;
    m_nSlidingStyle = other->m_nSlidingStyle;
}
