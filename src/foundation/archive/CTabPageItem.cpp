#include "foundation/archive/CTabPageItem.h"

#include "foundation/archive/CArchiveX.h"

void CTabPageItem::serialize(CArchiveX &archive)
{
    m_strTabName = archive.toStringX();
    m_strFieldInfo = archive.toStringX();
    m_colorFore = Color(archive.toInt());
    m_colorBack = Color(archive.toInt());
    m_selectFont = archive.toFont();
}
