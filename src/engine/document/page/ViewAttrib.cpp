#include "engine/document/page/ViewAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ViewAttrib::serialize(CArchiveX &archive)
{
    archive.toInt();
    const int size = archive.toInt();
    m_szFormSize = VxSize(int(quint32(size) >> 16), size & 0xffff);
    m_clViewColor = Color(archive.toInt());
    m_strImagePath = archive.toStringX();
    m_nImgDisplay = archive.toInt();
    m_uiViewAttrib = quint32(archive.toUInt());
    m_nImageKey = archive.toInt();
    if (archive.getVersion("__VA") >= 101) {
        m_TopMenuHeight = archive.toInt();
        m_BottomMenuHeight = archive.toInt();
    }
    m_pMenuList.serialize(archive);
}
