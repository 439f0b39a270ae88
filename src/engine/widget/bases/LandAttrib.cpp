/*
 * Reads the font, colours and border of a record from a form archive, copies them between records
 * and answers for the font among the kinds of graphics keys. Other kinds go on to Attrib, so each
 * class handles just the kind it stores.
 */
#include "engine/widget/bases/LandAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LandAttrib::serialize(CArchiveX &archive)
{
    Attrib::serialize(archive);
    m_nFontKey = archive.toInt();
    m_colorFore = Color(archive.toInt());
    m_colorBack = Color(archive.toInt());
    m_nEffectStyle = archive.toInt();
    m_nBorderStyle = archive.toInt();
    m_bRightToLeft = archive.toBoolean();
    // Older records have no border colour. The member then stays empty in a new record, and
    // borderOrGrey() supplies one.
    if (archive.getVersion("__CAttrib") >= 142)
        m_colorBorder = Color(archive.toInt());
}

void LandAttrib::copyStruct(const Attrib *source)
{
    Attrib::copyStruct(source);
    const auto *other = dynamic_cast<const LandAttrib *>(source);
    if (!other)
        return;
    m_nEffectStyle = other->m_nEffectStyle;
    m_nBorderStyle = other->m_nBorderStyle;
    m_colorFore = other->m_colorFore;
    m_colorBack = other->m_colorBack;
    m_colorBorder = other->m_colorBorder;
    m_nFontKey = copyGDIKey(*other, FontKind);
}

int LandAttrib::getGDIKey(int kind) const
{
    return kind == FontKind ? m_nFontKey : Attrib::getGDIKey(kind);
}

bool LandAttrib::setGDIKeyWithKind(int kind, int key)
{
    if (kind != FontKind)
        return Attrib::setGDIKeyWithKind(kind, key);
    m_nFontKey = key;
    return true;
}
