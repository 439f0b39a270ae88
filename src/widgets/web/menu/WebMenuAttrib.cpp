#include "widgets/web/menu/WebMenuAttrib.h"

#include "foundation/archive/CArchiveX.h"

void MenuBrush::serialize(CArchiveX &archive)
{
    m_backColor = Color(archive.toInt());
    m_borderColor = Color(archive.toInt());
    m_nBoderStyle = archive.toInt();
    m_nBoderWidth = archive.toInt();
    m_fontSelect = archive.toFont();
    m_fontColor = Color(archive.toInt());
    m_strMenuBarFile = archive.toStringX();
    m_strMenuHeadFile = archive.toStringX();
    m_strMenuArrowFile = archive.toStringX();
    m_dataImageMenuBar = archive.toImage();
    m_dataImageMenuHead = archive.toImage();
    m_dataImageMenuArrow = archive.toImage();
}

void MenuImageInfo::serialize(CArchiveX &archive)
{
    m_strMenuKey = archive.toStringX();
    m_strMenuPath = archive.toStringX();
    m_strDefaultFile = archive.toStringX();
    m_strRolloverFile = archive.toStringX();
    m_imageDefault = archive.toImage();
    m_imageRollover = archive.toImage();
    m_nDefaultWidth = archive.toInt();
    m_nDefaultHeight = archive.toInt();
    m_nRolloverWidth = archive.toInt();
    m_nRolloverHeight = archive.toInt();
}

void MenuParameter::serialize(CArchiveX &archive)
{
    m_strMenuKey = archive.toStringX();
    m_strMenuPath = archive.toStringX();
    m_strParameter = archive.toStringX();
    m_nLinkType = archive.toInt();
}

void WebMenuAttrib::serialize(CArchiveX &archive)
{
    WebAttrib::serialize(archive);
    const int version = archive.getVersion("__WebMenu");
    for (MenuBrush &brush : m_menubrushes)
        brush.serialize(archive);
    m_strMenuPath = archive.toStringX();
    m_oaMenuParameter.serialize(archive);
    if (version >= 100)
        m_oaBoundsStatus.serialize(archive);
    if (version >= 101)
        m_oaMenuImageInfo.serialize(archive);
}

void WebMenuAttrib::copyStruct(const Attrib *source)
{
    WebAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const WebMenuAttrib *>(source)) {
        m_menubrushes = other->m_menubrushes;
        m_strMenuPath = other->m_strMenuPath;
        m_oaMenuImageInfo = other->m_oaMenuImageInfo;
    }
}
