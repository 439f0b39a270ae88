#include "engine/widget/bases/DecorAttrib.h"

#include "foundation/archive/CArchiveX.h"

void DecorAttrib::serialize(CArchiveX &archive)
{
    Attrib::serialize(archive);
    m_nPenKey = archive.toInt();
    m_nShadowWidth = archive.toInt();
    m_bPenFill = archive.toBoolean();
}

void DecorAttrib::copyStruct(const Attrib *source)
{
    Attrib::copyStruct(source);
    const auto *other = dynamic_cast<const DecorAttrib *>(source);
    if (!other)
        return;
    m_bPenFill = other->m_bPenFill;
    m_nShadowWidth = other->m_nShadowWidth;
    m_nPenKey = copyGDIKey(*other, PenKind);
}

int DecorAttrib::getGDIKey(int kind) const
{
    return kind == PenKind ? m_nPenKey : Attrib::getGDIKey(kind);
}

bool DecorAttrib::setGDIKeyWithKind(int kind, int key)
{
    if (kind != PenKind)
        return Attrib::setGDIKeyWithKind(kind, key);
    m_nPenKey = key;
    return true;
}
